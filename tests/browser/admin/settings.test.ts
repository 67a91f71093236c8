import type { Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import type { TestService } from '../service'
import { signInAdmin } from '../signInAdmin'

const field = (page: Page, name: string) => page.getByLabel(name, { exact: true })
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

async function open(page: Page, service: TestService, admin?: string) {
  await signInAdmin(page, service, admin)
  await page.goto('/admin/settings')
  await expect(field(page, 'Жалоб до сигнала')).toHaveValue('5')
}

async function save(page: Page) {
  await press(page, 'Сохранить изменения')
  await page.getByLabel('Я проверил значения').check()
  await press(page, 'Применить изменения')
}

test('of two administrators the second is told, and keeps what was typed @desktop', async ({
  page,
  browser,
  service,
  openAs,
  allowErrors,
}) => {
  allowErrors(/409/)
  const other = await (await browser.newContext()).newPage()
  await open(page, service)
  await open(other, service, 'vera')

  await page.getByLabel('Приостановить новые заявки').check()
  await field(page, 'Жалоб до сигнала').fill('7')
  await save(page)
  await expect(page.getByRole('status').getByText('Сохранено полей: 2')).toBeVisible()
  const driver = await openAs('olga', '/create-request')
  await expect(
    driver.getByRole('heading', { name: 'Создание новых заявок временно приостановлено' }),
  ).toBeVisible()

  await field(other, 'Название категории fuel').fill('Кончился бензин')
  await save(other)
  await expect(other.getByRole('alert')).toContainText('настройки изменил другой администратор')
  await expect(other.getByRole('button', { name: 'Сохранить изменения' })).toBeDisabled()
  await expect(field(other, 'Название категории fuel')).toHaveValue('Кончился бензин')

  await press(other, 'Загрузить свежий снимок')
  await expect(field(other, 'Жалоб до сигнала')).toHaveValue('7')
  await field(other, 'Название категории fuel').fill('Кончился бензин')
  await save(other)
  await expect(other.getByRole('status').getByText('Сохранено полей: 1')).toBeVisible()
  const { config } = await service.state()
  expect(config).toMatchObject({ requestsPaused: true, reportsToBlock: 7 })
  expect(config.problemTypes[1]).toMatchObject({ label: 'Кончился бензин' })
  await other.context().close()
})

test('a save whose reply was lost is looked for before anything else is sent', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_INVALID_HTTP_RESPONSE/)
  const settings = { path: '/api/v1/admin/settings', cut: true }
  await open(page, service)
  await field(page, 'Жалоб до сигнала').fill('7')
  await service.fault({ ...settings, method: 'PUT', run: true })
  await service.fault({ ...settings, method: 'GET' })
  await save(page)
  await expect(page.getByRole('alert')).toContainText('Сервер не подтвердил сохранение')
  await expect(page.getByRole('button', { name: 'Применить изменения' })).toBeDisabled()

  await page.getByLabel('Я проверил значения').check()
  await press(page, 'Применить изменения')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(page.getByRole('status').getByText('Сохранено полей: 1')).toBeVisible()
  expect(await service.countReceived({ method: 'PUT', path: settings.path })).toBe(1)
})

test('a press leads to what can’t be saved, and an edit takes back the question', async ({
  page,
  service,
}) => {
  await open(page, service)
  const first = field(page, 'Автоотмена заявки (часы)')
  const last = field(page, 'Лимит ответов в сутки для Diamond')
  await first.fill('')
  await last.fill('500')
  await press(page, 'Сохранить изменения')
  await expect(page.getByRole('alert')).toHaveText('Проверьте числовые лимиты и допустимые диапазоны.')
  await expect(first).toBeFocused()
  await expect(first).toBeInViewport()

  await first.fill('12')
  await expect(page.getByRole('alert')).toHaveCount(0)
  await press(page, 'Сохранить изменения')
  const question = page.getByRole('dialog')
  await expect(question.getByRole('term')).toHaveText(['Дневной лимит ИИ (Diamond)', 'Срок автоотмены'])
  await expect(question.getByRole('definition')).toHaveText(['500', '12 часов'])
  await last.fill('600', { force: true })
  await expect(question).toHaveCount(0)
  expect(await service.countReceived({ method: 'PUT', path: '/api/v1/admin/settings' })).toBe(0)

  await press(page, 'Отменить правки')
  await expect(last).toHaveValue('100')
  await expect(page.getByText('Снимок не изменён')).toBeVisible()
})

test('what operators allow holds for drivers and newcomers', async ({
  page,
  service,
  openAs,
  allowErrors,
}) => {
  allowErrors(/403/)
  await open(page, service)
  await field(page, 'Название категории fuel').fill('Кончился бензин')
  await page.getByLabel('Категория «Сел аккумулятор» включена').uncheck()
  await field(page, 'Минимальная сумма заявки (₽)').fill('700')
  await page.getByLabel('Регистрация открыта').uncheck()
  await save(page)
  await expect(page.getByRole('status').getByText('Сохранено полей: 3')).toBeVisible()

  const driver = await openAs('olga', '/create-request')
  await expect(driver.getByRole('radio').first()).toHaveAccessibleName('Кончился бензин')
  await expect(driver.getByRole('radio', { name: 'Сел аккумулятор' })).toHaveCount(0)
  await press(driver, 'Далее')
  await driver.getByRole('radio', { name: 'Антифриз' }).click()
  await press(driver, 'Далее')
  await expect(driver.getByRole('radio', { name: /₽$/ }).first()).toHaveAccessibleName('700 ₽')

  await page.goto('/register')
  const newcomer = {
    'Ваше имя': 'Вера',
    Телефон: '89005551234',
    Email: 'vera@kivrel.example',
    Пароль: 'дорога2026',
  }
  for (const [name, text] of Object.entries(newcomer)) await field(page, name).fill(text)
  await page.getByRole('switch').click()
  await press(page, 'Создать аккаунт')
  await expect(page.getByText('Регистрация временно закрыта')).toBeVisible()
})
