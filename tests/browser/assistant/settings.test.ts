import type { Page } from '@playwright/test'
import { allowQuestions, assistantDialog, goToAssistant } from '../assistantSteps'
import { expect, test } from '../fixtures'

const preferences = { path: '/api/v1/assistant/preferences' }
const card = (page: Page) => page.locator('#assistant')
const permission = (page: Page, name: string) => card(page).getByRole('switch', { name })
const question = (page: Page, name: string) => page.getByRole('dialog', { name })

test('nothing goes to the assistant before somebody has read what they agree to; then it opens by itself', async ({
  openAs,
  service,
}) => {
  const page = await openAs('anna', '/profile#assistant')
  await expect(card(page).getByRole('heading', { name: 'Kivrel AI' })).toBeInViewport({ ratio: 1 })
  await permission(page, 'Разрешить текстовые вопросы').click()
  const terms = question(page, 'Разрешить текстовые вопросы')
  await expect(terms).toContainText('передачу третьим лицам')
  await terms.getByRole('button', { name: 'Отмена' }).click()
  await expect(permission(page, 'Разрешить текстовые вопросы')).not.toBeChecked()
  const calls = (await service.received()).filter(({ path }) => path?.includes('/assistant/'))
  expect(calls.map(({ method, path }) => `${method} ${path}`)).toEqual(['GET /api/v1/assistant/status'])

  await card(page).getByRole('button', { name: 'Разрешить всё' }).click()
  const all = question(page, 'Разрешить всё')
  for (const text of ['третьим лицам', 'Сервис хранит переписку', 'Марка, модель', 'имена друзей']) {
    await expect(all).toContainText(text)
  }
  await all.getByRole('button', { name: 'Разрешить всё' }).click()
  await expect(assistantDialog(page)).toBeVisible()
})

test('changed terms are accepted first', async ({ openAs, service }) => {
  await service.reset('demo')
  const page = await openAs('olga', '/profile')
  await goToAssistant(page)
  await expect(card(page).getByRole('button', { name: 'Диалог пока недоступен' })).toBeDisabled()
  await card(page).getByRole('button', { name: 'Подтвердить' }).click()
  await question(page, 'Разрешить текстовые вопросы').getByRole('button', { name: 'Подтвердить' }).click()
  await expect(card(page).getByRole('button', { name: 'Спросить AI-помощника' })).toBeEnabled()
  await expect(card(page).getByText('Условия Kivrel AI обновились')).toBeHidden()
})

test('a switch shows what holds: on a lost line, and when another device is faster', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_|API request failed|409/)
  await allowQuestions(service, 'anna', { voice_enabled: true })
  const page = await openAs('anna', '/profile')
  await goToAssistant(page)
  const voice = permission(page, 'Голос')
  const letGo = await service.fault({ ...preferences, cut: true })
  await voice.click()
  await expect(card(page).getByRole('alert')).toContainText('Не удалось сохранить')
  await expect(voice).toBeChecked()
  await letGo()

  await allowQuestions(service, 'anna', { contacts_enabled: true })
  await voice.click()
  await expect(card(page).getByRole('alert')).toContainText('изменились на другом устройстве')
  await expect(voice).toBeChecked()
  await expect(permission(page, 'Друзья и собеседники')).toBeChecked()
  await voice.click()
  await expect(voice).not.toBeChecked()
  await expect(card(page).getByText('Настройки сохранены.')).toBeVisible()
})

test('the conversation doesn’t go with a slip of the thumb', async ({ openAs, service }) => {
  await allowQuestions(service, 'anna', { history_enabled: true })
  const page = await openAs('anna', '/profile')
  await goToAssistant(page)
  const history = permission(page, 'История диалога')
  const loss = question(page, 'Выключить и удалить переписку?')
  await history.click()
  await loss.getByRole('button', { name: 'Отмена' }).click()
  await expect(history).toBeChecked()
  await history.click()
  await loss.getByRole('button', { name: 'Выключить и удалить' }).click()
  await expect(history).not.toBeChecked()
})

test('all that is stored goes after a question', async ({ openAs, service }) => {
  await allowQuestions(service, 'anna')
  const page = await openAs('anna', '/profile')
  await goToAssistant(page)
  await card(page).getByRole('button', { name: 'Удалить согласие и настройки' }).click()
  await question(page, 'Удалить согласие').getByRole('button', { name: 'Удалить' }).click()
  await expect(card(page).getByText('Согласие и настройки AI удалены.')).toBeFocused()
  await expect(permission(page, 'Разрешить текстовые вопросы')).not.toBeChecked()
})
