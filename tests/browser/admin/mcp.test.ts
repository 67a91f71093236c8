import { readFile } from 'node:fs/promises'
import type { Locator, Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import type { TestService } from '../service'
import { signInAdmin } from '../signInAdmin'

const PASSWORD = 'Kivrel-admin-2026'

const part = (page: Page, name: string) =>
  page
    .locator('section')
    .filter({ has: page.getByRole('heading', { name, level: 2 }) })
    .last()
const token = (page: Page, name: string) =>
  page.getByRole('listitem').filter({ has: page.getByRole('heading', { name, level: 3 }) })

async function open(page: Page, service: TestService) {
  await service.reset('demo')
  await signInAdmin(page, service, 'vera')
  await page.goto('/admin/mcp')
  await expect(token(page, 'Диагностика сервера')).toBeVisible()
}

async function stepUp(form: Locator, password = PASSWORD) {
  await form.getByLabel('Текущий пароль').fill(password)
  await form.getByLabel(/^Код 2FA/).fill('123456')
}

test('an agent gets critical rights, and its secret is handed over once @desktop', async ({
  page,
  service,
}) => {
  await open(page, service)
  const form = part(page, 'Новый MCP-доступ')
  await form.getByLabel('Название доступа').fill('Ночной робот')
  await form.getByRole('radio', { name: /^Администратор/ }).click()
  await expect(form.getByLabel('Срок действия, дней')).toHaveValue('7')
  const create = form.getByRole('button', { name: 'Создать токен' })
  await expect(form).toContainText(
    'не хватает: галочка подтверждения критических прав; текущий пароль; шесть цифр кода 2FA',
  )
  await form.getByLabel(/^Подтверждаю создание/).check()
  await stepUp(form)

  // A list that was on its way comes while the token is being made.
  const letList = await service.fault({ path: '/api/v1/admin/mcp/tokens', method: 'GET', hold: true })
  await page.getByRole('button', { name: 'Обновить', exact: true }).click()
  const downloading = page.waitForEvent('download')
  await create.click()
  const secret = page.getByLabel('Секретный MCP-токен')
  await expect(secret).toBeFocused()
  await letList()
  await expect(token(page, 'Ночной робот')).toContainText('Активен')
  await expect(secret).toBeInViewport()
  await expect(page.getByRole('heading', { level: 1 })).toBeInViewport({ ratio: 1 })

  const download = await downloading
  expect(download.suggestedFilename()).toBe('Kivrel MCP — Ночной робот.cmd')
  const file = await readFile(await download.path(), 'utf8')
  const value = await secret.inputValue()
  expect(file).toContain(`setx KIVREL_MCP_TOKEN "${value}" >nul\r\n`)
  // The panel of this test runs without encryption, and no agent may send its secret that way.
  expect(file).toContain('REM Адрес: https://kivrel.example/mcp\r\n')

  const kept = await page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }]))
  expect(kept).not.toContain(value)
  await page.getByRole('button', { name: 'Скрыть секрет' }).click()
  await expect(page.getByText(value)).toHaveCount(0)
  await expect(secret).toBeHidden()
})

test('when the reply to a new token is lost, people are led to revoke it', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_|has failed/)
  await open(page, service)
  await service.fault({ path: '/api/v1/admin/mcp/tokens', method: 'POST', run: true, cut: true })
  const form = part(page, 'Новый MCP-доступ')
  await form.getByLabel('Название доступа').fill('Потерянный')
  await form.getByRole('button', { name: 'Создать токен' }).click()
  await expect(form.getByRole('alert')).toContainText('Возможно, токен «Потерянный» всё же создан')
  await expect(form.getByRole('alert')).toBeInViewport()

  await token(page, 'Потерянный').getByRole('button', { name: 'Отозвать' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Отозвать токен' }).click()
  await expect(token(page, 'Потерянный')).toContainText('Отозван')
  await expect(token(page, 'Потерянный').getByRole('button')).toHaveCount(0)
  await expect(token(page, 'Потерянный').getByRole('heading')).toBeFocused()
})

test('whoever leaves while a token is being made hears that nobody has its secret', async ({
  page,
  service,
}) => {
  await open(page, service)
  const letGo = await service.fault({
    path: '/api/v1/admin/mcp/tokens',
    method: 'POST',
    run: true,
    hold: true,
  })
  const form = part(page, 'Новый MCP-доступ')
  await form.getByLabel('Название доступа').fill('Брошенный')
  await form.getByRole('button', { name: 'Создать токен' }).click()
  await expect(form.getByRole('button', { name: 'Создаём токен…' })).toBeVisible()
  await page.getByRole('button', { name: 'Открыть меню админ-панели' }).click()
  await page.getByRole('link', { name: 'Дашборд' }).click()
  await expect(page.getByRole('heading', { level: 1, name: 'Админ-панель' })).toBeVisible()
  await letGo()
  await expect(page.getByText('Токен «Брошенный» создан, но секрет никто не увидел')).toBeVisible()
})

test('whoever changes rights that somebody else has changed is told, and nothing is overwritten', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/403|has failed/)
  await open(page, service)
  const row = token(page, 'Диагностика сервера')
  const edit = row.getByRole('button', { name: 'Изменить права' })
  const apply = row.getByRole('button', { name: 'Применить права' })
  await edit.click()
  await row.getByLabel(/^Разрешённые IP/).fill('10.0.0.1; 10.0.0.1, 10.0.0.2')
  const { id } = (await service.state()).mcpTokens.find(({ name }) => name === 'Диагностика сервера')!
  await service.change('mcpTokens', id, { scopes: ['errors:read'] })
  await apply.click()
  await expect(row.getByRole('alert')).toContainText('Откройте редактор токена заново')
  await expect(row.getByLabel(/^Разрешённые IP/)).toHaveValue('10.0.0.1; 10.0.0.1, 10.0.0.2')

  await edit.click()
  await edit.click()
  await row.getByLabel(/^Разрешённые IP/).fill('10.0.0.1; 10.0.0.1, 10.0.0.2')
  await row.getByLabel('Операционное управление').check()
  await row.getByLabel(/^Подтверждаю изменение/).check()
  await stepUp(row, 'wrong')
  await apply.click()
  await expect(row.getByRole('alert')).toHaveText('Неверный пароль или код')
  await expect(row.getByLabel('Текущий пароль')).toHaveValue('')
  await stepUp(row)
  await apply.click()
  await expect(row).toContainText('errors:read, admin:write')
  await expect(row).toContainText('10.0.0.1, 10.0.0.2')
  await expect(edit).toBeFocused()

  await edit.click()
  await service.change('mcpTokens', id, { revoked_at: new Date().toISOString() })
  await stepUp(row)
  await row.getByLabel(/^Подтверждаю изменение/).check()
  await apply.click()
  await expect(row).toContainText('Отозван')
  await expect(row.getByRole('alert')).toContainText('Список или сессия изменились')
})

test('an approval is shown until it expires', async ({ page, service }) => {
  await page.clock.install()
  await open(page, service)
  const approvals = part(page, 'Одноразовый допуск для изменения')
  await approvals.getByLabel('MCP-токен').selectOption({ index: 1 })
  await approvals.getByLabel('Операция из разрешённого списка').selectOption('users.delete')
  await approvals.getByLabel(/^Точные параметры/).fill('{"body": {}')
  await stepUp(approvals)
  const approve = approvals.getByRole('button', { name: 'Подтвердить одну операцию' })
  await approve.click()
  await expect(approvals.getByRole('alert')).toHaveText('Параметры операции содержат некорректный JSON.')
  await approvals.getByLabel(/^Точные параметры/).fill('{"body": {}}')
  await approve.click()
  const secret = approvals.getByLabel(/^Скопируйте секрет/)
  await expect(secret).toBeInViewport()
  await page.clock.runFor(118_000)
  await expect(secret).toBeVisible()
  await page.clock.runFor(4000)
  await expect(secret).toBeHidden()
  await expect(page.getByText('Срок одноразового допуска истёк.')).toBeVisible()
})
