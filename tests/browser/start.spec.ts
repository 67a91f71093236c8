import { expect, test } from './fixtures'

for (const [language, title] of [
  ['nothing chosen', 'Kivrel — взаимопомощь водителей'],
  ['en', 'Kivrel — drivers help each other'],
  ['a language it does not speak', 'Kivrel — взаимопомощь водителей'],
] as const) {
  test(`the application opens with ${language}`, { tag: '@desktop' }, async ({ page }) => {
    await page.addInitScript(stored => localStorage.setItem('kivrelInterfaceLocale', stored), language)
    await page.goto('/')
    await expect(page).toHaveTitle(title)
    await expect(page.getByRole('heading', { level: 1 })).toBeVisible()
  })
}
