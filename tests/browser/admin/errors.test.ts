/*
 * Fills the error log of a test service by posting reports over plain HTTP, then works with it
 * through the administration's page. One test sends secrets, markup and a huge message, and
 * searches both the raw reply and the rendered page. The other resolves two errors, the second
 * after another administrator has already done so. Reports are posted before the page opens,
 * because the page loads the list as it stands then.
 */
import type { Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import type { TestService } from '../service'
import { signInAdmin } from '../signInAdmin'

const row = (page: Page, text: string) => page.getByRole('row').filter({ hasText: text })

/** As anybody can: nobody has to be signed in for it. */
async function report(service: TestService, body: object) {
  const response = await fetch(`${service.origin}/api/v1/admin/errors/log`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(body),
  })
  expect(response.status).toBe(200)
}

test('whatever anybody reports, the log stays readable and shows no secret', async ({ page, service }) => {
  const secret = 'hunter2secret'
  // One repetition has 24 characters, so the message comes to 1,200,000 and tries length and
  // redaction together.
  await report(service, { message: `password: ${secret} `.repeat(50_000) })
  await report(service, {
    message: 'Нет карты',
    stack: `at load (/map?token=${secret})`,
    source: secret.slice(9),
  })
  await report(service, {
    message: '<img src=x onerror="throw 1"> \u202eдомжьлт',
    category: `Bearer ${secret}`,
  })
  await signInAdmin(page, service)
  // Listening starts before the navigation; otherwise the reply could arrive with nobody waiting
  // for it.
  const asked = page.waitForResponse(/\/errors\?limit/)
  await page.goto('/admin/errors')
  const reply = await (await asked).text()
  // The row is found by its markup as literal text, and by words from which the direction mark
  // U+202E has gone.
  await expect(row(page, '<img src=x onerror="throw 1"> домжьлт')).toContainText('[REDACTED]')
  await expect(row(page, '[REDACTED] [REDACTED] [REDACTED]')).toBeVisible()
  await page.getByRole('link', { name: 'Нет карты' }).click()
  await expect(page.getByRole('complementary')).toContainText('at load (/map[REDACTED]')
  // A secret could travel in the reply without being displayed, so both are searched.
  expect(reply + (await page.content())).not.toContain(secret)
})

test('an operator marks an error as fixed once, even when somebody else was faster', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/status of 409/)
  await report(service, { message: 'Нет карты' })
  await report(service, { message: 'Нет звука' })
  await signInAdmin(page, service, 'kirill')
  await page.goto('/admin/errors?resolved=false')
  const dialog = page.getByRole('dialog', { name: 'Подтвердите исправление' })
  const confirm = dialog.getByRole('button', { name: 'Отметить исправленной' })
  async function resolve(message: string) {
    await row(page, message)
      .getByRole('button', { name: /Отметить исправленной/ })
      .click()
    await expect(confirm).toBeDisabled()
    await expect(dialog).toContainText(`«${message}»`)
    await dialog.getByRole('checkbox').check()
    await confirm.click()
  }
  await resolve('Нет карты')
  await expect(dialog).toBeHidden()
  await expect(row(page, 'Нет карты')).toBeHidden()
  await expect(page.getByRole('group', { name: 'Сводка' })).toContainText(/1\s*исправлено/)

  const { token } = await service.adminSession('vera')
  // Number 2 is the second report, so the order of the two reports matters. This request bypasses
  // the page, which still offers the row as open and runs into the 409.
  await fetch(`${service.origin}/api/v1/admin/errors/2/resolve`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', Authorization: `Bearer ${token}` },
    body: JSON.stringify({ note: 'Готово' }),
  })
  await resolve('Нет звука')
  await expect(dialog.getByRole('alert')).toContainText('уже была отмечена исправленной')
  // With both controls disabled, a conflict can't be answered by pressing again.
  await expect(confirm).toBeDisabled()
  await expect(dialog.getByRole('checkbox')).toBeDisabled()
})
