import type { Locator, Page } from '@playwright/test'
import { codeOf } from '../../../local-service/admin/access/totp'
import { expect, test } from '../fixtures'
import { keptOnDevice } from '../keptOnDevice'
import { signInAdmin } from '../signInAdmin'

const PASSWORD = 'Kivrel-admin-2026'

const press = (page: Page | Locator, name: string) => page.getByRole('button', { name, exact: true }).click()
const field = (page: Page | Locator, name: string) => page.getByLabel(name, { exact: true })
const card = (page: Page) => page.locator('.panel-part', { hasText: 'Двухфакторная защита суперадмина' })

async function signIn(page: Page, username = 'admin') {
  await field(page, 'Имя пользователя или email').fill(username)
  await field(page, 'Пароль').fill(PASSWORD)
  await press(page, 'Войти в панель')
}

/** Gives the key, as people type it into an application. */
async function showKey(page: Page) {
  await field(card(page), 'Текущий пароль').fill(PASSWORD)
  await press(page, 'Показать QR-код')
  await expect(page.getByAltText('QR-код для приложения-аутентификатора')).toBeVisible()
  return (await page.getByText(/^([A-Z2-7]{4} ?){8}$/).innerText()).replaceAll(' ', '')
}
async function confirmKey(page: Page, key: string) {
  await field(card(page), 'Код из приложения').fill(codeOf(key))
  await press(page, 'Включить')
}

async function setUpAuthenticator(page: Page) {
  const key = await showKey(page)
  await confirmKey(page, key)
  await expect(page.getByText('Двухфакторная защита включена.')).toBeVisible()
  const codes = await page.getByText(/^[\dA-F]{8}(-[\dA-F]{8}){3}$/).allInnerTexts()
  expect(codes).toHaveLength(10)
  await press(page, 'Коды сохранены — скрыть')
  await expect(page.getByText(codes[0]!)).toBeHidden()
  return { key, codes }
}

test('an authenticator guards the sign-in, and a recovery code leads to a new one; no secret stays anywhere', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/status of (401|428)/)
  const told: string[] = []
  page.on('console', message => told.push(message.text()))

  await page.goto('/admin/login')
  await signIn(page)
  await expect(page).toHaveURL('/admin/dashboard')
  await page.goto('/admin/mcp')
  await press(page, 'Подключить')
  const first = await setUpAuthenticator(page)

  await press(page, 'Выйти из админ-панели')
  await page.goto('/admin/blocks?type=ad')
  await signIn(page)
  const code = field(page, 'Код двухфакторной аутентификации')
  await expect(code).toBeFocused()
  await field(page, 'Имя пользователя или email').fill('vera')
  await expect(code).toBeHidden()
  await signIn(page)
  await expect(code).toBeFocused()
  await page.keyboard.type(codeOf(first.key))
  await page.keyboard.press('Enter')
  await expect(page).toHaveURL('/admin/blocks?type=ad')

  await press(page, 'Выйти из админ-панели')
  await signIn(page)
  await press(page, 'Использовать резервный код')
  const [spare, other] = first.codes
  await expect(field(page, 'Резервный код')).toBeFocused()
  await page.keyboard.type(spare!.replaceAll('-', '').toLowerCase())
  await page.keyboard.press('Enter')
  await expect(page).toHaveURL('/admin/mcp')
  await expect(page.getByText('Осталось резервных кодов: 9.')).toBeVisible()
  await press(page, 'Подключить новый аутентификатор')
  const second = await setUpAuthenticator(page)
  await expect(page.getByText('Осталось резервных кодов: 10.')).toBeVisible()
  await expect(page.getByRole('button', { name: 'Подключить новый аутентификатор' })).toBeHidden()

  await press(page, 'Выйти из админ-панели')
  await signIn(page)
  await press(page, 'Использовать резервный код')
  await field(page, 'Резервный код').fill(other!)
  await press(page, 'Войти в панель')
  await expect(page.getByText('Код не подошёл.')).toBeVisible()

  const reports = (await service.received()).filter(({ path }) => !/admin\/(login|security)/.test(path!))
  const plain = (text: string) => text.replaceAll('-', '').toLowerCase()
  const traces = plain(JSON.stringify([await keptOnDevice(page), told, reports]))
  const secrets = [PASSWORD, first.key, second.key, ...first.codes, ...second.codes]
  expect(secrets.filter(secret => traces.includes(plain(secret)))).toEqual([])
})

test('when one tab has signed out and in again, both are back where they were', async ({ page, service }) => {
  await signInAdmin(page, service)
  const other = await page.context().newPage()
  await page.goto('/admin/blocks?type=ad')
  await other.goto('/admin/mcp?request=7')
  await press(other, 'Выйти из админ-панели')
  await expect(page).toHaveURL('/admin/login?redirect=/admin/blocks?type=ad')
  await other.goto('/admin/mcp?request=7')
  await signIn(page)
  await expect(page).toHaveURL('/admin/blocks?type=ad')
  await expect(other).toHaveURL('/admin/mcp?request=7')
})

test('whoever loses the reply with the recovery codes learns it, and gets new ones', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_/)
  await signInAdmin(page, service)
  await page.goto('/admin/mcp')
  await press(page, 'Подключить')
  const key = await showKey(page)
  await service.fault({
    method: 'POST',
    path: '/api/v1/admin/security/two-factor/enable',
    run: true,
    cut: true,
  })
  await confirmKey(page, key)
  await expect(page.getByRole('alert')).toContainText('резервные коды не дошли')
  await press(page, 'Создать новый набор кодов')
  await field(card(page), 'Текущий пароль').fill(PASSWORD)
  await field(card(page), 'Код из приложения').fill(codeOf(key))
  await press(page, 'Создать новый набор кодов')
  await expect(page.getByText('Сохраните резервные коды')).toBeVisible()
})
