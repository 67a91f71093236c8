import { AxeBuilder } from '@axe-core/playwright'
import type { Page } from '@playwright/test'
import type * as checker from 'axe-core'
import type { Router, RouteRecord } from 'vue-router'
import type * as toasts from '../../src/shell/toasts/useToast'
import { expect } from './fixtures'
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

/** To read the checker takes a page longer than to be checked: it does so once. */
const readChecker = (page: Page) =>
  new AxeBuilder({ page }).setLegacyMode().withRules('document-title').analyze()

const looks = {
  light: { colorScheme: 'light', forcedColors: 'none' },
  dark: { colorScheme: 'dark', forcedColors: 'none' },
  'their own few': { colorScheme: 'dark', forcedColors: 'active' },
} as const

async function expectNoBarrier(page: Page, where: string) {
  // Dialogs make a long text reachable for whoever uses keys.
  await page.keyboard.press('Tab')
  for (const [colours, media] of Object.entries(looks)) {
    await page.emulateMedia(media)
    const options: checker.RunOptions = { resultTypes: ['violations'] }
    // Nothing but colours changes with the theme.
    if (colours !== 'light') options.runOnly = ['color-contrast']
    const found = await page.evaluate(async options => {
      const { violations } = await axe.run(document, options)
      return violations.map(({ id, nodes }) => [id, ...nodes.map(({ html }) => html)])
    }, options)
    expect.soft(found, `${where}, in ${colours} colours`).toEqual([])
  }
}

/** An address, perhaps with the name of a button that opens something there. */
type Place = string | readonly [address: string, button: string]

const sizes = [
  { width: 320, height: 568 },
  { width: 390, height: 844 },
  { width: 1280, height: 800 },
]

/** Makes a page ready to be checked, with a toast and without a connection; it has to belong to the parts. */
export async function checkForEverybody(page: Page) {
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await showToast(page)
  await readChecker(page)
  const device = await page.context().newCDPSession(page)

  /** Everybody can read and use what is open: on small and large windows, with large text, in both themes. */
  return async (name: string, windows = sizes) => {
    await sayOnline(page, false)
    await expect(page.getByRole('alert').first()).toBeAttached()
    // Pages hear of another size of text only once their window changes, too.
    for (const standard of [32, 16]) {
      await device.send('Page.setFontSizes', { fontSizes: { standard } })
      for (const size of windows) {
        await page.setViewportSize(size)
        const where = `${name}, ${size.width} wide, with text of ${standard}`
        expect.soft(await page.evaluate(layoutFlaws), where).toEqual([])
        if (standard === 16 && size.width > 320) await expectNoBarrier(page, where)
      }
    }
    await sayOnline(page, true)
  }
}

/** Opens one screen after the other and sees to it that everybody can read and use it. */
export async function expectForEverybody(page: Page, places: readonly Place[]) {
  const check = await checkForEverybody(page)
  for (const place of places) {
    const [address, button] = typeof place === 'string' ? [place] : place
    await page.evaluate(path => __appRouter.push(path), address)
    await expect(page.locator('[aria-busy=true]')).toHaveCount(0)
    await expect(page.getByRole('heading', { level: 1 }).last()).toBeVisible()
    await expect(page.locator('body :focus'), `where keys go on in ${address}`).toHaveCount(1)
    if (!button) {
      await check(address)
      continue
    }
    await page.setViewportSize(sizes[1]!)
    await page.getByRole('button', { name: button }).first().click()
    await expect(page.locator('[aria-modal=true], [role=menu], [aria-expanded=true]').last()).toBeVisible()
    // Dialogs have the same shape on all wide windows.
    await check(`${address} ${button}`, sizes.slice(0, 2))
    await page.keyboard.press('Escape')
  }
}

/** Many screens are shared out among tests, which run side by side: the screens of one of them. */
export const share = <Item>(items: readonly Item[], part: number, parts: number) =>
  items.filter((_, index) => index % parts === part)
