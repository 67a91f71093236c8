import type { Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import type { TestService } from '../service'
import { signInAdmin } from '../signInAdmin'

const id = '00000000-0000-4000-8000-000000000301'
const password = 'Kivrel-admin-2026'
const decisions = { method: 'POST', path: '/api/v1/admin/mcp/requests/*/decision' } as const

/** Vera follows the link that an agent has left. */
async function open(page: Page, service: TestService, request = id) {
  await service.reset('demo')
  await signInAdmin(page, service, 'vera')
  await page.goto(`/admin/mcp?request=${request}`)
  return cardOf(page)
}
const cardOf = (page: Page) =>
  page.locator('section', { has: page.getByRole('heading', { name: 'Подтверждение операции' }) }).last()
type Card = ReturnType<typeof cardOf>

const press = (card: Card, name: string) => card.getByRole('button', { name, exact: true }).click()
async function approve(card: Card, typed = password) {
  await card.getByLabel('Пароль администратора').fill(typed)
  await card.getByLabel('Код из приложения 2FA').fill('123456')
  await press(card, 'Подтвердить')
}

test('an owner sees every parameter, and approves with password and code @desktop', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/403/)
  const card = await open(page, service)
  await expect(card.getByText('Удалить пользователя и его данные')).toBeVisible()
  await expect(card.getByText('Уборка старых аккаунтов')).toBeVisible()
  await expect(card.getByRole('term').filter({ hasText: 'body → keep → 1 → days' })).toBeVisible()
  await expect(card.getByRole('definition').last()).toHaveText('90')

  await approve(card, 'wrong')
  await expect(card.getByRole('alert')).toHaveText('Неверный пароль или код')
  await expect(card.getByRole('alert')).toBeInViewport()
  await expect(card.getByLabel('Пароль администратора')).toBeFocused()
  await expect(card.getByLabel('Пароль администратора')).toHaveValue('')

  await approve(card)
  await expect(card.getByText('Подтверждено. Агент может выполнить операцию.')).toBeInViewport()
  await expect(card.getByLabel('Пароль администратора')).toBeHidden()
  await press(card, 'Обновить статус')
  await expect(card.getByText('Выполнено')).toBeVisible()
})

test('an agent can’t pass its own words off as those of the service', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/INPUT_INVALID/)
  const card = await open(page, service)
  await service.change('mcpRequests', id, {
    operation_input: { Подключение: 'Диагностика сервера', 'amount\u200b': 5 },
  })
  await press(card, 'Обновить статус')
  const facts = card.locator('dl')
  await expect(facts.first()).toContainText('Уборка старых аккаунтов')
  await expect(facts.first()).not.toContainText('Диагностика сервера')
  await expect(card.getByRole('heading', { name: 'Параметры, которые задал агент: 2' })).toBeVisible()
  await expect(facts.last()).toContainText('amount[U+200B]')

  await service.change('mcpRequests', id, { operation_input: { 'amount ': 5000, amount: 5 } })
  await press(card, 'Обновить статус')
  await expect(card.getByRole('alert')).toContainText(
    'Параметры операции слишком велики или имеют недопустимую',
  )
  await expect(card.getByRole('button', { name: 'Подтвердить' })).toBeHidden()
})

test('a request is rejected without a password, and whoever decides second is told so', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/409/)
  const card = await open(page, service)
  const rejected = card.getByText('Отклонено. Операция не будет выполнена.')
  await expect(card.getByText('Ожидает вашего решения')).toBeVisible()
  await service.change('mcpRequests', id, { status: 'rejected' })
  await approve(card)
  await expect(card.getByRole('alert')).toHaveText('Запрос уже решён или истёк, ваше решение не учтено.')
  await expect(card.getByRole('alert')).toBeInViewport()
  await expect(rejected).toBeInViewport()

  await service.change('mcpRequests', id, { status: 'pending' })
  await press(card, 'Обновить статус')
  await press(card, 'Отклонить')
  await expect(rejected).toBeInViewport()
  expect((await service.state()).mcpRequests[0]!.status).toBe('rejected')
})

test('a lost reply or a failed operation never looks like a success', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/Failed to load/)
  const card = await open(page, service)
  await service.fault({ ...decisions, run: true, cut: true })
  await approve(card)
  await expect(card.getByRole('alert')).toContainText('Ответ не получен')
  await expect(card.getByText('Выполнено')).toBeVisible()

  await service.change('mcpRequests', id, { result: { operation_id: 'users.delete', status: 500 } })
  await press(card, 'Обновить статус')
  await expect(card.getByText('Операция подтверждена, но выполнить её не удалось.')).toBeVisible()
  await expect(card.getByText('Выполнено')).toBeHidden()

  // Approved, but nobody knows whether it has run.
  await service.change('mcpRequests', id, { status: 'pending' })
  await press(card, 'Обновить статус')
  await expect(card.getByText('Ожидает вашего решения')).toBeVisible()
  const [request] = (await service.state()).mcpRequests
  const now = (status: string) => ({ success: true, request: { ...request, status } })
  await service.fault({ ...decisions, body: { ...now('approved'), executionError: 'Timeout' } })
  await service.fault({ method: 'GET', path: '/api/v1/admin/mcp/requests/*', body: now('unknown') })
  await approve(card)
  await expect(card.getByRole('alert')).toContainText('Операция подтверждена, но выполнить её не удалось.')
  await expect(card.getByText('Результат требует проверки.')).toBeInViewport()
})

test('only a request that there is can be decided', async ({ page, service, allowErrors }) => {
  allowErrors(/404/)
  const card = await open(page, service, id.replace('301', '302'))
  await expect(card.getByRole('alert')).toHaveText('Запись уже обработана или удалена')
  await expect(card.getByRole('button', { name: 'Подтвердить' })).toBeHidden()

  await page.goto(`/admin/mcp?request=${id.replace('-4', '-1')}`)
  await expect(page.getByRole('heading', { name: 'MCP-токены' })).toBeVisible()
  await expect(card).toBeHidden()
})

test('after a new sign-in the same request opens again', async ({ page, service, allowErrors }) => {
  allowErrors(/423/, /428/)
  const card = await open(page, service)
  await expect(card.getByText('Ожидает вашего решения')).toBeVisible()
  await service.change('admins', '2', { locked: true })
  await press(card, 'Обновить статус')
  await service.change('admins', '2', { locked: false })

  await page.getByLabel('Имя пользователя или email').fill('vera')
  await page.getByLabel('Пароль', { exact: true }).fill(password)
  await page.getByRole('button', { name: 'Войти в панель' }).click()
  await page.getByLabel('Код двухфакторной аутентификации').fill('123456')
  await page.getByRole('button', { name: 'Войти в панель' }).click()
  await expect(card.getByText('Ожидает вашего решения')).toBeVisible()
})
