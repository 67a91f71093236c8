/*
 * Checks what people see while the application is loading, or when a part of it comes late, broken
 * or not at all, and then how theme, language and the way back are kept. Files are held or refused
 * by the local service, or lost on the way by a route in the browser. Many tests open /nowhere,
 * where the file of NotFoundView has to come before the first heading can show.
 */
import { fillSignIn } from './fillSignIn'
import { expect, test } from './fixtures'
import type { TestService } from './service'

test.describe('before any script of the application has come', () => {
  // A stored choice of dark or light wins over the system. A value that is neither, such as sepia,
  // counts as no choice, and the system's dark is taken.
  for (const { stored, system, theme } of [
    { stored: 'dark', system: 'light', theme: 'dark' },
    { stored: 'light', system: 'dark', theme: 'light' },
    { stored: 'sepia', system: 'dark', theme: 'dark' },
  ] as const) {
    test(`the page is ${theme} for the choice "${stored}" on a ${system} system`, async ({ page }) => {
      await page.emulateMedia({ colorScheme: system })
      await page.addInitScript(mode => localStorage.setItem('themeMode', mode), stored)
      // The handler neither answers nor aborts, so the scripts stay on their way for the whole
      // test. Waiting for the load event could then hang, hence the commit.
      await page.route('**/assets/*.js', () => {})
      await page.goto('/', { waitUntil: 'commit' })
      await expect(page.getByRole('status', { name: 'Kivrel' })).toHaveCSS(
        'color',
        theme === 'dark' ? 'rgb(229, 231, 235)' : 'rgb(31, 41, 55)',
      )
      await expect(page.locator('html')).toHaveAttribute('data-theme', theme)
      await expect(page.locator('meta[name="theme-color"]')).toHaveAttribute(
        'content',
        theme === 'dark' ? '#1e293b' : '#2563EB',
      )
    })
  }
})

test('the start screen stays until the first screen is there', async ({ page, service }) => {
  const release = await service.fault({ path: '/assets/NotFoundView-*.js', hold: true })
  await page.goto('/nowhere', { waitUntil: 'commit' })
  await page.waitForRequest('**/assets/NotFoundView-*.js')
  await expect(page.getByRole('status', { name: 'Kivrel' })).toBeVisible()
  await release()
  await expect(page.getByRole('heading', { name: 'Такой страницы нет' })).toBeVisible()
  await expect(page.getByRole('status', { name: 'Kivrel' })).toBeHidden()
})

/**
 * Each load of the page asks the service for /nowhere once: 1 is the first visit, 2 means one
 * reload. What comes back is a function, so the count is taken when that is called.
 */
const loads = (service: TestService) => () => service.countReceived({ path: '/nowhere' })

test('a page that has lost its main script on the way is loaded again', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_CONNECTION_RESET/)
  // Only the first request is lost; the same file gets through on the reload.
  await page.route('**/assets/main-*.js', route => route.abort('connectionreset'), { times: 1 })
  await page.goto('/nowhere', { waitUntil: 'commit' })
  await expect(page.getByRole('heading', { name: 'Такой страницы нет' })).toBeVisible()
  expect(await loads(service)()).toBe(2)
})

test('styles that were lost on the way are asked for again, without another load of the page', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_CONNECTION_RESET/)
  await page.route('**/assets/main-*.css', route => route.abort('connectionreset'), { times: 1 })
  // Waited for from before the visit, so that it can't be missed. The aborted request has no
  // response, so this one belongs to the second try.
  const styles = page.waitForResponse('**/assets/main-*.css')
  await page.goto('/nowhere', { waitUntil: 'commit' })
  expect((await styles).ok()).toBe(true)
  await expect(page.getByRole('heading', { name: 'Такой страницы нет' })).toBeVisible()
  expect(await loads(service)()).toBe(1)
})

test('a main file that stays away doesn’t keep the page loading', async ({ page, service, allowErrors }) => {
  allowErrors(/404/)
  await service.fault({ path: '/assets/main-*.js', status: 404, times: 0 })
  // How long the page means to wait, for each of its loads; no time has to pass.
  await page.addInitScript(() => {
    // This runs anew on each load, while the session storage outlasts them. The first load finds
    // [], notes 3000 and reloads at once; the second finds [3000], adds 15000 and calls nothing,
    // which ends the chain.
    const pauses: unknown[] = JSON.parse(sessionStorage.getItem('pauses') ?? '[]')
    globalThis.setTimeout = ((reload: () => void, pause: number) => {
      sessionStorage.setItem('pauses', JSON.stringify([...pauses, pause]))
      if (!pauses.length) reload()
    }) as typeof setTimeout
  })
  await page.goto('/nowhere', { waitUntil: 'commit' })
  const pauses = () => page.evaluate(() => sessionStorage.getItem('pauses'))
  // The page can't be asked while it is being replaced; such a failure counts as null and the poll
  // goes on.
  await expect.poll(() => pauses().catch(() => null)).toBe('[3000,15000]')
  expect(await loads(service)()).toBe(2)
})

test('a screen stays where it is when the navigation comes later', async ({ page, signIn, service }) => {
  const release = await service.fault({ path: '/assets/BottomNav-*.js', hold: true })
  await signIn(page, 'anna')
  await page.goto('/nowhere')
  const button = page.getByRole('link', { name: 'На главную' })
  const place = await button.boundingBox()
  await release()
  // The second measuring means something only once the navigation is there; the two boxes must
  // then agree in place and size.
  await expect(page.getByRole('navigation', { name: 'Мобильная навигация' })).toBeVisible()
  expect(await button.boundingBox()).toEqual(place)
})

test('on a slow line a link says that its screen is coming, and then the focus is there', async ({
  page,
  service,
}) => {
  const release = await service.fault({ path: '/assets/RegisterView-*.js', hold: true })
  await page.goto('/login')
  await page.getByRole('link', { name: 'Создать аккаунт' }).press('Enter')
  const line = page.locator('.screen-on-its-way')
  await expect(line).toBeVisible()
  await expect(page.getByText('Загружаем…')).toBeAttached()
  await release()
  await expect(page.getByRole('heading', { level: 1 })).toBeFocused()
  await expect(page).toHaveURL('/register')
  await expect(line).toBeHidden()
})

test('a first screen that is broken doesn’t leave people waiting', async ({ page, allowErrors }) => {
  allowErrors(/broken/)
  const broken = { contentType: 'text/javascript', body: 'throw new Error("broken")' }
  await page.route('**/assets/NotFoundView-*.js', route => route.fulfill(broken))
  await page.goto('/nowhere')
  await expect(page.getByRole('alert')).toContainText('Не удалось запустить Kivrel')
})

test('a screen leads back to the one before', { tag: '@desktop' }, async ({ page, signIn }) => {
  await signIn(page, 'anna')
  await page.goto('/dashboard')
  await page.getByRole('link', { name: 'Избранное' }).click()
  const back = page.getByRole('button', { name: 'Назад' })
  await expect(back).toBeInViewport({ ratio: 1 })
  await back.click()
  await expect(page).toHaveURL('/dashboard')
})

test('theme and language change at once and are kept; until then the theme follows the system', async ({
  page,
}) => {
  await page.emulateMedia({ colorScheme: 'dark' })
  await page.goto('/nowhere')
  const root = page.locator('html')
  await expect(root).toHaveAttribute('data-theme', 'dark')
  await page.emulateMedia({ colorScheme: 'light' })
  await expect(root).toHaveAttribute('data-theme', 'light')

  // The system is light by now, so the dark theme below can come only from this choice. The theme
  // goes first, because its button is looked up by the Russian name.
  await page.getByRole('button', { name: 'Включить тёмную тему' }).click()
  await page.getByRole('button', { name: 'Switch to English' }).click()
  for (const visit of ['now', 'next time']) {
    await expect(page.getByRole('heading', { name: 'Page not found' }), visit).toBeVisible()
    await expect(root).toHaveAttribute('lang', 'en')
    await expect(page).toHaveTitle('Kivrel — drivers help each other')
    await expect(root).toHaveAttribute('data-theme', 'dark')
    if (visit === 'now') await page.reload()
  }
})

test('a visitor signs in and arrives where they wanted to go', async ({ page }) => {
  await page.goto('/my-requests?tab=2')
  await fillSignIn(page, 'anna')
  // Filling leaves the focus in the password field, so Enter sends the form.
  await page.keyboard.press('Enter')
  await expect(page).toHaveURL('/my-requests?tab=2')
  await expect(page.getByRole('navigation', { name: 'Мобильная навигация' })).toBeVisible()
})
