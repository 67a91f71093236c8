import { expect, test } from './fixtures'

test.describe('before any script of the application has come', () => {
  for (const { stored, system, theme } of [
    { stored: 'dark', system: 'light', theme: 'dark' },
    { stored: 'light', system: 'dark', theme: 'light' },
    { stored: 'sepia', system: 'dark', theme: 'dark' },
  ] as const) {
    test(`the page is ${theme} for the choice "${stored}" on a ${system} system`, async ({ page }) => {
      await page.emulateMedia({ colorScheme: system })
      await page.addInitScript(mode => localStorage.setItem('themeMode', mode), stored)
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

test('the start screen stays until the first screen is there', async ({ page }) => {
  let release = () => {}
  const held = new Promise<void>(resolve => (release = resolve))
  await page.route('**/assets/NotFoundView-*.js', async route => {
    await held
    await route.continue()
  })
  await page.goto('/nowhere', { waitUntil: 'commit' })
  await page.waitForRequest('**/assets/NotFoundView-*.js')
  await expect(page.getByRole('status', { name: 'Kivrel' })).toBeVisible()
  release()
  await expect(page.getByRole('heading', { name: 'Такой страницы нет' })).toBeVisible()
  await expect(page.getByRole('status', { name: 'Kivrel' })).toBeHidden()
})

test('an unbuilt screen leads back, or home from outside', { tag: '@desktop' }, async ({ page }) => {
  await page.goto('/legal?section=about')
  await expect(page.getByRole('heading', { name: 'Этот раздел ещё не готов' })).toBeVisible()
  await page.getByRole('button', { name: 'На главную' }).click()
  await expect(page).toHaveURL('/')

  await page.goto('/nowhere')
  await page.getByRole('link', { name: 'На главную' }).click()
  const back = page.getByRole('button', { name: 'Назад' })
  await expect(back).toBeInViewport({ ratio: 1 })
  await back.click()
  await expect(page).toHaveURL('/nowhere')
})

test('the language changes at once and is kept', async ({ page }) => {
  await page.goto('/nowhere')
  await page.getByRole('button', { name: 'Switch to English' }).click()
  for (const visit of ['now', 'next time']) {
    await expect(page.getByRole('heading', { name: 'Page not found' }), visit).toBeVisible()
    await expect(page.locator('html')).toHaveAttribute('lang', 'en')
    await expect(page).toHaveTitle('Kivrel — drivers help each other')
    await page.reload()
  }
})
