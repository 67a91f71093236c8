import type { Page } from '@playwright/test'
import { fillSignIn } from './fillSignIn'
import { expect, test } from './fixtures'

test.use({ client: 'parts', viewport: { width: 390, height: 667 } })

const question = (page: Page) => page.getByRole('region', { name: 'Необязательная аналитика сайта' })
const settings = (page: Page) => page.getByRole('button', { name: 'Настройки аналитики' })

test('visitors get in past the question, and find it again at the end of the page', async ({
  page,
  service,
}) => {
  await service.reset('demo')
  await page.goto('/login')
  await expect(question(page)).toBeInViewport({ ratio: 1 })
  // Nobody can press what something else lies on.
  await fillSignIn(page, 'anna')
  const register = page.getByRole('link', { name: 'Создать аккаунт' })
  await register.scrollIntoViewIfNeeded()
  await register.click()
  await expect(page.getByRole('heading', { name: 'Новый аккаунт' })).toBeVisible()

  await question(page).getByRole('button', { name: 'Без аналитики' }).click()
  await expect(question(page)).toBeHidden()
  await expect(settings(page)).toBeFocused()
  await page.reload()
  await settings(page).click()
  await expect(question(page)).toBeFocused()
})

test('whoever is signed in finds it in the menu of their account', async ({ openAs }) => {
  const page = await openAs('anna', '/create-request')
  await question(page).getByRole('button', { name: 'Без аналитики' }).click()
  await expect(page.getByRole('heading', { level: 1 })).toBeFocused()
  await page.getByRole('button', { name: 'Аккаунт' }).click()
  await settings(page).click()
  await question(page).getByRole('button', { name: 'Закрыть' }).click()
  await expect(question(page)).toBeHidden()
  await expect(page.getByRole('button', { name: 'Аккаунт' })).toBeFocused()
})
