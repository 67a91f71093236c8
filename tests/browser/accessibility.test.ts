import { AxeBuilder } from '@axe-core/playwright'
import type { CDPSession, Page } from '@playwright/test'
import type { Router, RouteRecord } from 'vue-router'
import { idOf } from '../../local-service/demo'
import type * as toasts from '../../src/shell/toasts/useToast'
import { chatOf } from './chat/chatSteps'
import { expect, test } from './fixtures'
import { signInAdmin } from './signInAdmin'
import { layoutFlaws } from './layoutFlaws'
import { askForHelp, offerHelp, take } from './requestSteps'
import type { TestService } from './service'

declare const __appRouter: Router

// Toasts can be called up there.
test.use({ client: 'parts' })

/** New screens join by themselves; only those with something variable in their address need an example. */
async function examples(service: TestService) {
  await service.reset('demo')
  const { requests, responses, groupChats } = await service.state()
  const own = await askForHelp(service, 'igor')
  await offerHelp(service, 'anna', own)
  const helped = requests.find(({ helper_id }) => helper_id === idOf('igor'))!
  const offered = responses.find(
    ({ helper_id, status }) => helper_id === idOf('igor') && status === 'pending',
  )!
  const question = { category: 'general', subject: 'Не приходит код', message: 'Жду уже час' }
  const ticket = await take(service, 'igor', '/support/tickets', question)
  const [towing] = (await service.state()).assistanceCases.filter(({ user_id }) => user_id === idOf('igor'))
  return {
    params: {
      responses: { requestId: own },
      chat: { requestId: helped.id },
      'direct-chat': { chatId: await chatOf(service, 'anna', 'igor') },
      'public-profile': { id: idOf('anna') },
      'not-found': { pathMatch: ['nowhere'] },
    } as Record<string, object>,
    /** What opens beside a list or over a screen. */
    chosen: [
      `/my-requests?request=${own}`,
      `/my-responses?response=${offered.id}`,
      `/city-chats?chat=${groupChats.find(({ kind }) => kind === 'city')!.id}`,
      `/support?ticket=${ticket.data.id}`,
      '/support?ticket=new',
      `/cases?case=${towing!.id}`,
      '/cases?edit=new',
      '/dashboard?guide=help-others',
      '/dashboard?guide=features',
      '/dashboard?article=1',
    ],
  }
}

type Access = 'requiresAuth' | 'requiresAdmin'

/** The addresses of all screens for somebody. Those that are still to come look all the same: one stands for them. */
const screensFor = (page: Page, access: Access | undefined, params: Record<string, object>) =>
  page.evaluate(
    ({ access, params }) => {
      const isOpen = ({ meta }: RouteRecord) =>
        access ? meta[access] : !meta.requiresAuth && !meta.requiresAdmin
      const looksLike = (one: RouteRecord) => (other: RouteRecord) =>
        one.components!.default === other.components!.default &&
        JSON.stringify(one.props) === JSON.stringify(other.props)
      return __appRouter
        .getRoutes()
        .filter(route => route.name && route.components && isOpen(route))
        .filter((route, index, all) => all.findIndex(looksLike(route)) === index)
        .map(({ name }) => __appRouter.resolve({ name, params: params[String(name)] } as never).fullPath)
    },
    { access, params },
  )

/** Says offline or online without cutting the line, so that screens still load. */
const sayOnline = (page: Page, isOnline: boolean) =>
  page.evaluate(isOnline => {
    Object.defineProperty(navigator, 'onLine', { value: isOnline, configurable: true })
    dispatchEvent(new Event(isOnline ? 'online' : 'offline'))
  }, isOnline)

const showToast = (page: Page) =>
  page.evaluate(async module => {
    const { useToast } = (await import(module)) as typeof toasts
    useToast().addToast({ message: 'Отклик отправлен', duration: 0 })
  }, '/src/shell/toasts/useToast.js')

/** With text as people have set it on their device, and twice as large. */
async function expectRoom(page: Page, device: CDPSession) {
  for (const standard of [32, 16]) {
    await device.send('Page.setFontSizes', { fontSizes: { standard } })
    expect.soft(await page.evaluate(layoutFlaws), `with text of ${standard}`).toEqual([])
  }
}

async function expectNoBarrier(page: Page) {
  // Dialogs make a long text reachable for whoever uses keys.
  await page.keyboard.press('Tab')
  for (const colorScheme of ['light', 'dark'] as const) {
    await page.emulateMedia({ colorScheme })
    const check = new AxeBuilder({ page }).setLegacyMode()
    // Nothing but colours changes with the theme.
    if (colorScheme === 'dark') check.withRules('color-contrast')
    const { violations } = await check.analyze()
    const found = violations.map(({ id, nodes }) => [id, ...nodes.map(({ html }) => html)])
    expect.soft(found, `in ${colorScheme} colours`).toEqual([])
  }
}

for (const [who, access] of [
  ['visitors', undefined],
  ['people', 'requiresAuth'],
  ['administrators', 'requiresAdmin'],
] as const) {
  test(`everybody can read and use the screens for ${who}`, async ({ page, service, signIn }) => {
    test.slow()
    const { params, chosen } = await examples(service)
    if (access === 'requiresAuth') await signIn(page, 'igor')
    if (access === 'requiresAdmin') await signInAdmin(page, service)
    await page.emulateMedia({ reducedMotion: 'reduce' })
    await page.goto('/legal')
    await page.getByRole('button', { name: 'Без аналитики' }).click()
    await showToast(page)
    const device = await page.context().newCDPSession(page)

    const screens = await screensFor(page, access, params)
    if (access === 'requiresAuth') screens.push(...chosen)
    for (const screen of screens) {
      await page.evaluate(path => __appRouter.push(path), screen)
      await expect(page.locator('[aria-busy=true]')).toHaveCount(0)
      await expect(page.getByRole('heading', { level: 1 }).last()).toBeVisible()
      await sayOnline(page, false)
      await expect(page.getByRole('alert').first()).toBeVisible()
      for (const [width, height] of [
        [320, 568],
        [390, 844],
        [1280, 800],
      ] as const) {
        await test.step(`${screen}, ${width} wide`, async () => {
          await page.setViewportSize({ width, height })
          await expectRoom(page, device)
          if (width > 320) await expectNoBarrier(page)
        })
      }
      await sayOnline(page, true)
    }
  })
}
