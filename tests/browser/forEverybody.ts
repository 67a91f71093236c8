import { AxeBuilder } from '@axe-core/playwright'
import type { CDPSession, Page } from '@playwright/test'
import type * as checker from 'axe-core'
import type { Router, RouteRecord } from 'vue-router'
import type * as toasts from '../../src/shell/toasts/useToast'
import { expect, test } from './fixtures'
import { layoutFlaws } from './layoutFlaws'

declare const __appRouter: Router
declare const axe: typeof checker

type Access = 'requiresAuth' | 'requiresAdmin'

/** The addresses of all screens for somebody. Of several that show the same one is enough. */
export const screensFor = (
  page: Page,
  access: Access | undefined,
  params: Record<string, object> = {},
): Promise<string[]> =>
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

/** To read the checker takes a page longer than to be checked: it does so once. */
const readChecker = (page: Page) =>
  new AxeBuilder({ page }).setLegacyMode().withRules('document-title').analyze()

async function expectNoBarrier(page: Page) {
  // Dialogs make a long text reachable for whoever uses keys.
  await page.keyboard.press('Tab')
  for (const colorScheme of ['light', 'dark'] as const) {
    await page.emulateMedia({ colorScheme })
    const options: checker.RunOptions = { resultTypes: ['violations'] }
    // Nothing but colours changes with the theme.
    if (colorScheme === 'dark') options.runOnly = ['color-contrast']
    const found = await page.evaluate(async options => {
      const { violations } = await axe.run(document, options)
      return violations.map(({ id, nodes }) => [id, ...nodes.map(({ html }) => html)])
    }, options)
    expect.soft(found, `in ${colorScheme} colours`).toEqual([])
  }
}

/** An address, perhaps with the name of a button that opens something there. */
type Place = string | readonly [address: string, button: string]

const sizes = [
  { width: 320, height: 568 },
  { width: 390, height: 844 },
  { width: 1280, height: 800 },
]

/**
 * Opens one screen after the other, each with a toast and without a connection, and sees to it that everybody can read
 * and use it: on small and large windows, with large text, in both themes. The page has to belong to the parts.
 */
export async function expectForEverybody(page: Page, places: readonly Place[]) {
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await showToast(page)
  await readChecker(page)
  const device = await page.context().newCDPSession(page)
  for (const place of places) {
    const [address, button] = typeof place === 'string' ? [place] : place
    await page.evaluate(path => __appRouter.push(path), address)
    await expect(page.locator('[aria-busy=true]')).toHaveCount(0)
    await expect(page.getByRole('heading', { level: 1 }).last()).toBeVisible()
    await expect(page.locator('body :focus'), `where keys go on in ${address}`).toHaveCount(1)
    if (button) {
      await page.setViewportSize(sizes[1]!)
      await page.getByRole('button', { name: button }).first().click()
      await expect(page.locator('[aria-modal=true], [role=menu], [aria-expanded=true]').last()).toBeVisible()
    }
    await sayOnline(page, false)
    await expect(page.getByRole('alert').first()).toBeAttached()
    // Dialogs have the same shape on all wide windows.
    for (const size of button ? sizes.slice(0, 2) : sizes) {
      await test.step(`${address} ${button ?? ''}, ${size.width} wide`, async () => {
        await page.setViewportSize(size)
        await expectRoom(page, device)
        if (size.width > 320) await expectNoBarrier(page)
      })
    }
    await sayOnline(page, true)
    if (button) await page.keyboard.press('Escape')
  }
}

/** Many screens are shared out among tests, which run side by side: the screens of one of them. */
export const share = <Item>(items: readonly Item[], part: number, parts: number) =>
  items.filter((_, index) => index % parts === part)
