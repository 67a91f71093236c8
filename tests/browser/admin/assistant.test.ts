import type { Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import { signInAdmin } from '../signInAdmin'

const LOST = /ERR_|Failed to load resource/ // replies that never arrive, and refusals
const turn = { method: 'POST', path: '/api/v1/admin/assistant/turn' } as const

const press = (page: Page, name: string) => page.getByRole('button', { name }).first().click()
const choose = (page: Page, label: string) => page.getByLabel('Что подготовить').selectOption({ label })
const ask = (page: Page) => press(page, 'Подготовить результат')
const answer = (page: Page, about: string) =>
  page.getByRole('heading', { name: `Ответ помощника: ${about}`, exact: true })
const saved = (page: Page) => page.getByRole('listitem').filter({ hasText: 'Проверить доставку' })
const unconfirmed = (page: Page) => page.getByText('Доставка ответа не подтверждена')

test('an answer that is lost on its way is fetched after a reload, and never asked for twice', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(LOST)
  await signInAdmin(page, service)
  await page.goto('/admin/assistant')
  await ask(page)
  await expect(answer(page, 'Сводка дашборда')).toBeFocused()

  await choose(page, 'Сводка очереди заявок')
  await service.fault({ ...turn, run: true, cut: true })
  await ask(page)
  await expect(unconfirmed(page)).toBeInViewport()
  await page.reload()
  await expect(saved(page)).toContainText(['Сводка очереди заявок', 'Сводка дашборда'])
  await press(page, 'Проверить доставку')
  await expect(answer(page, 'Сводка очереди заявок')).toBeFocused()
  await expect(page.getByText('Без помощника истекло')).toBeVisible()
  expect(await service.countReceived(turn)).toBe(2)
})

test('without a connection nothing is sent, and whoever stops waiting can fetch the answer later', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(LOST)
  await signInAdmin(page, service)
  await page.goto('/admin/assistant')
  await expect(page.getByRole('button', { name: 'Подготовить результат' })).toBeEnabled()
  await service.fault({ path: '/api/v1/admin/profile', cut: true })
  await ask(page)
  await expect(page.getByRole('alert')).toHaveText('Нет связи с сервером. Проверьте интернет')
  await expect(unconfirmed(page), 'there is nothing to check').toBeHidden()
  expect(await service.countReceived(turn)).toBe(0)

  await service.fault({ ...turn, run: true, hold: true })
  await ask(page)
  await expect(page.getByLabel('Что подготовить')).toBeDisabled()
  await press(page, 'Остановить ожидание')
  await expect(page.getByText('Ожидание остановлено. Сервер мог продолжить обработку')).toBeVisible()
  await press(page, 'Проверить доставку')
  await expect(answer(page, 'Сводка дашборда')).toBeVisible()
  expect(await service.countReceived(turn)).toBe(1)
})

test('whoever asks without the counters is led to where they can be loaded again', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(LOST)
  await signInAdmin(page, service)
  await service.fault({ path: '/api/v1/admin/assistant/context/*', status: 500 })
  await page.goto('/admin/assistant')
  const again = page.getByRole('button', { name: 'Повторить' })
  await expect(again).toBeVisible()
  await page.getByRole('button', { name: 'Подготовить результат' }).press('Enter')
  await expect(again).toBeFocused()
  await again.press('Enter')
  await ask(page)
  await expect(answer(page, 'Сводка дашборда')).toBeVisible()
})

test('with a right goes all that it was needed for', async ({ page, service, allowErrors }) => {
  allowErrors(LOST)
  const { id } = await signInAdmin(page, service, 'kirill')
  await page.goto('/admin/assistant')
  await choose(page, 'Сводка обращений поддержки')
  await ask(page)
  await expect(answer(page, 'Сводка обращений поддержки')).toBeVisible()

  await service.change('admins', id, { permissions: { system_diagnostics: true } })
  await ask(page)
  await expect(page.getByRole('alert')).toHaveText('Недостаточно прав для этого контекста')
  await expect(page.getByRole('option')).toHaveText(['Сводка дашборда'])
  await expect(saved(page)).toHaveCount(0)
  expect(await service.countReceived(turn)).toBe(1)
  await service.change('admins', id, { permissions: {} })
  await ask(page)
  await expect(page.getByRole('heading', { name: 'Нет доступных сценариев' })).toBeVisible()
})
