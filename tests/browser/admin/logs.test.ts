import type { Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import type { TestService } from '../service'
import { signInAdmin } from '../signInAdmin'

const lines = (page: Page) => page.getByRole('list', { name: 'Записи' }).locator('> li')
const where = (page: Page) => page.getByRole('navigation', { name: 'Страницы' })

async function signInOften(service: TestService, times: number) {
  const account = { username: 'kirill', password: 'Kivrel-admin-2026' }
  for (let time = 0; time < times; time++) {
    await fetch(`${service.origin}/api/v1/admin/login`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(account),
    })
  }
}

test('whoever reads the log finds an incident, and no page moves on while lines come in', async ({
  page,
  service,
}) => {
  await service.reset('demo')
  await signInAdmin(page, service, 'kirill')
  await page.goto('/admin/logs')
  await expect(lines(page)).toHaveCount(50)
  await expect(page.getByRole('button', { name: 'Настроить очистку' })).toBeHidden()
  const { serverLog } = await service.state()
  const next = serverLog.at(-51)!

  await signInOften(service, 7)
  await where(page).getByRole('button', { name: 'Вперёд' }).click()
  await expect(where(page)).toContainText('51–60 из 60')
  await expect(lines(page).first().locator('time')).toHaveAttribute('datetime', next.timestamp)

  const search = page.getByRole('searchbox', { name: 'Поиск по журналу' })
  await search.fill('потеряно базой')
  await search.press('Enter')
  await expect(lines(page)).toHaveCount(1)
  await expect(lines(page)).toContainText('Соединение с базой потеряно')
  await page.getByText('Структурированные данные').click()
  await expect(page.getByText('"waitedMs": 30000')).toBeVisible()
})

test('old lines are removed, and a lost reply is no reason to fear the next press', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_(CONNECTION_RESET|INVALID_HTTP_RESPONSE)/)
  await service.reset('demo')
  await signInAdmin(page, service)
  await page.goto('/admin/logs')
  const many = async () => (await service.state()).serverLog.length
  const before = await many()
  await service.fault({ method: 'POST', path: '/api/v1/admin/logs/cleanup', run: true, cut: true })

  const clean = page.getByRole('button', { name: 'Настроить очистку' })
  await clean.click()
  const dialog = page.getByRole('dialog', { name: 'Удалить устаревшие записи?' })
  const confirm = dialog.getByRole('button', { name: 'Удалить устаревшие' })
  const days = dialog.getByLabel('Срок хранения в днях')
  await days.fill('0')
  await expect(confirm).toBeDisabled()
  await days.fill('10')
  await expect(dialog).toContainText('старше 10 дней в категории «Все категории»')
  await confirm.click()
  await expect(dialog.getByRole('alert')).toContainText('Сервер не подтвердил очистку')
  const left = await many()
  expect(left).toBeLessThan(before)

  await confirm.click()
  await expect(page.getByText('Удалено устаревших записей: 0')).toBeVisible()
  await expect(dialog).toBeHidden()
  expect(await many()).toBe(left)

  await page.goto('/diagnostics')
  const cleanAll = page.getByRole('button', { name: 'Очистить старые логи' })
  await cleanAll.click()
  await page.getByRole('dialog').getByRole('button', { name: 'Удалить старые записи' }).click()
  await expect(page.getByText(/Удалено записей: [1-9]/)).toBeVisible()
  await expect(cleanAll).toBeFocused()
})

test('nothing says that the service works when it doesn’t answer any more', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/503/)
  await service.reset('demo')
  await signInAdmin(page, service, 'kirill')
  await page.goto('/diagnostics')
  const working = page.getByText('Работает', { exact: true })
  await expect(working.first()).toBeVisible()
  await expect(page.getByRole('heading', { name: 'Свободное место' })).toBeVisible()

  for (const part of ['status', 'full']) {
    await service.fault({ path: `/api/v1/diagnostics/${part}`, status: 503, times: 0 })
  }
  await page.getByRole('button', { name: 'Обновить статус' }).click()
  await expect(page.getByRole('heading', { name: /Не удалось получить статус/ })).toBeVisible()
  await page.getByRole('button', { name: 'Полная диагностика' }).click()
  await expect(page.getByRole('heading', { name: /Полную диагностику выполнить не удалось/ })).toBeVisible()
  await expect(working).toHaveCount(0)
  await expect(page.getByText('Неизвестно')).toBeVisible()
})
