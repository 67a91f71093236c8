import type { Page } from '@playwright/test'
import { accompanied } from '../connected'
import { expect, test } from '../fixtures'

const guide = (page: Page) => page.getByRole('dialog', { name: 'Как пользоваться' })
const opener = (page: Page) => page.getByRole('button', { name: 'Как пользоваться?' })

test('the guide leads to a feature and back, and opens again where it was left @desktop', async ({
  page,
  signIn,
}) => {
  await signIn(page, 'anna')
  await page.goto('/dashboard')
  await opener(page).click()
  await expect(guide(page).getByRole('heading', { name: 'Добро пожаловать в Kivrel!' })).toBeVisible()

  await guide(page).getByRole('tab', { name: 'Функции' }).click()
  const card = guide(page).getByRole('button', { name: 'Лидеры' })
  await card.click()
  await expect(guide(page).getByRole('button', { name: 'Назад к списку' })).toBeFocused()
  await guide(page).getByRole('button', { name: 'Закрыть инструкцию' }).click()
  await expect(guide(page)).toBeHidden()
  await expect(page).toHaveURL('/dashboard')
  await expect(opener(page)).toBeFocused()

  await opener(page).click()
  await expect(guide(page).getByRole('heading', { name: 'Лидерборд' })).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(card).toBeFocused()
  await page.keyboard.press('Escape')
  await expect(guide(page)).toBeHidden()

  await opener(page).click()
  await card.click()
  await guide(page).getByRole('link', { name: 'Перейти к функции' }).click()
  await expect(page).toHaveURL('/leaderboard')
  await page.goBack()
  await expect(opener(page)).toBeVisible()
  await expect(guide(page)).toBeHidden()
})

test('a chapter has its address, and the search finds others', async ({ page, signIn }) => {
  await signIn(page, 'anna')
  await page.goto('/dashboard?guide=need-help')
  await expect(guide(page).getByRole('heading', { name: 'Шаг 1: Создайте заявку' })).toBeVisible()

  await guide(page).getByRole('button', { name: 'Поиск по инструкции' }).click()
  const search = guide(page).getByRole('searchbox')
  await expect(search).toBeFocused()
  await search.fill('автобус')
  await expect(guide(page)).toContainText('Об этом в инструкции ничего нет')
  await search.fill('тёмную тему')
  await guide(page).getByRole('button', { name: 'Тёмная тема' }).click()
  await expect(page).toHaveURL('/dashboard?guide=features/theme')
  await page.reload()
  await expect(guide(page).getByRole('heading', { name: 'Тёмная тема' })).toBeVisible()
})

test('back leads from a feature to the cards, then out of the guide', async ({ page, signIn }) => {
  await signIn(page, 'anna')
  await page.goto('/dashboard')
  await accompanied(page)
  await opener(page).click()
  await guide(page).getByRole('tab', { name: 'Функции' }).click()
  await guide(page).getByRole('button', { name: 'Друзья' }).click()
  await page.evaluate(() => history.back())
  await expect(guide(page).getByRole('button', { name: 'Друзья' })).toBeFocused()
  await page.evaluate(() => history.back())
  await expect(guide(page)).toBeHidden()
  await expect(page).toHaveURL('/dashboard')
  await page.evaluate(() => history.back())
  await expect(page.getByText('Нажмите ещё раз для выхода')).toBeVisible()
})
