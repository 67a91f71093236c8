/*
 * Lets administrators manage each other in the browser and checks both the pages and the records
 * of the service. Where two of them work at the same time, each has a browser context of their
 * own, so that their sign-ins do not mix. The first test follows a new administrator from creation
 * to deletion and looks for traces of the password. The second makes sure that one administrator
 * with full rights remains, even when two demote each other at the same moment.
 */
import type { Browser, Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import { keptOnDevice } from '../keptOnDevice'
import type { TestService } from '../service'
import { signInAdmin } from '../signInAdmin'

/**
 * Finds a row by any text in it, so it serves the list of administrators as well as the entry
 * about admin_create.
 */
const row = (page: Page, name: string) => page.getByRole('row').filter({ hasText: name })
const editor = (page: Page) => page.getByRole('complementary', { name: /админа/ })
/**
 * Takes part of a name too, so a text has to be long enough to fit a single button.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name }).click()

/**
 * A new context has its own storage, so this sign-in leaves that of the first page alone. The base
 * address lets paths be given without a host.
 */
async function openElsewhere(browser: Browser, service: TestService, username: string, path: string) {
  const page = await (await browser.newContext({ baseURL: service.origin })).newPage()
  await signInAdmin(page, service, username)
  await page.goto(path)
  return page
}

test('a new administrator signs in with the password given, and is out at once when deleted', async ({
  page,
  browser,
  service,
  allowErrors,
}) => {
  allowErrors(/status of 401/)
  const password = 'Сосна-и-песок-7'
  await signInAdmin(page, service)
  await page.goto('/admin/roles')
  await press(page, 'Создать админа')
  await editor(page).getByLabel('Полное имя').fill('Иван Серов')
  // Blanks and a capital letter are on purpose: the list below has to show the address trimmed and
  // in small letters.
  await editor(page).getByLabel('Email').fill(' Ivan@Kivrel.example ')
  // Seven letters are refused, and the editor has to stay open with what was filled in.
  await editor(page).getByLabel('Пароль', { exact: true }).fill('коротко')
  await press(page, 'Сохранить')
  await expect(editor(page).getByRole('alert')).toBeVisible()
  await editor(page).getByLabel('Пароль', { exact: true }).fill(password)
  await press(page, 'Сохранить')
  await expect(editor(page)).toBeHidden()
  await expect(row(page, 'Иван Серов')).toContainText('ivan@kivrel.example')
  await expect(row(page, 'admin_create')).toBeVisible()

  const { adminActivity, serverLog, errorRecords } = await service.state()
  // Gathers what the browser keeps, the address of the page and the records of the service into
  // one text, which must not contain the password.
  const traces = [await keptOnDevice(page), page.url(), adminActivity, serverLog, errorRecords]
  expect(JSON.stringify(traces)).not.toContain(password)

  const ivan = await (await browser.newContext({ baseURL: service.origin })).newPage()
  await ivan.goto('/admin/login')
  await ivan.getByLabel('Имя пользователя или email').fill('Ivan@Kivrel.example')
  await ivan.getByLabel('Пароль', { exact: true }).fill(password)
  await press(ivan, 'Войти в панель')
  await expect(ivan).toHaveURL('/admin/dashboard')

  await press(page, 'Удалить администратора Иван Серов')
  // The dialog is named as the place to look, since the button in the row begins with the same
  // words.
  await page.getByRole('dialog').getByRole('button', { name: 'Удалить администратора' }).click()
  await expect(row(page, 'Иван Серов')).toBeHidden()
  // Makes Ivan's open page ask the service again, which is when it learns that the sign-in has
  // ended.
  await press(ivan, 'Обновить')
  await expect(ivan).toHaveURL(/\/admin\/login/)
  await expect(ivan.getByText('Сервер завершил ваш вход')).toBeVisible()
})

test('nobody takes away their own last way in, nor do two from each other', async ({
  page,
  browser,
  service,
  allowErrors,
}) => {
  allowErrors(/status of 401/)
  await signInAdmin(page, service)
  await page.goto('/admin/roles')
  const vera = await openElsewhere(browser, service, 'vera', '/admin/roles')

  await press(page, 'Редактировать администратора Администратор')
  await expect(editor(page).getByLabel('Роль')).toBeDisabled()
  await press(page, 'Отмена')
  // Neither of the two is offered for deletion here, not oneself and not Vera.
  await expect(page.getByRole('button', { name: /Удалить администратора (Администратор|Вера)/ })).toHaveCount(
    0,
  )

  // Both editors are open before anybody saves, so each still shows the other with full rights.
  for (const [tab, name] of [
    [page, 'Вера Лаптева'],
    [vera, 'Администратор'],
  ] as const) {
    await press(tab, `Редактировать администратора ${name}`)
    await editor(tab).getByLabel('Роль').selectOption('moderator')
  }
  await Promise.all([page, vera].map(tab => press(tab, 'Сохранить')))
  const isOut = (tab: Page) => tab.getByText('Сервер завершил ваш вход').isVisible()
  // Who comes first is open, so the two answers are sorted: exactly one of them has to be signed
  // out, whichever it is.
  await expect
    .poll(async () => (await Promise.all([page, vera].map(isOut))).toSorted())
    .toEqual([false, true])
  const { admins } = await service.state()
  // The one demoted first must not get their own change through, or nobody would be left with this
  // role.
  expect(admins.filter(({ role }) => role === 'super_admin')).toHaveLength(1)
})
