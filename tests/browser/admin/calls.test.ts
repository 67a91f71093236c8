/*
 * Checks the admin call history in a browser: a row with its figures, paging by mouse and by
 * keyboard, and a refresh that fails. The row and status locators are looked up anew at each
 * assertion, so `first` serves the second page as well as the snapshot kept after the failure.
 */
import { expect, test } from '../fixtures'
import { signInAdmin } from '../signInAdmin'

test('operators read all calls page by page, and keep what they read when the service fails', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/503/)
  await service.reset('crowd')
  await signInAdmin(page, service, 'kirill')
  await page.goto('/admin/call-stats')
  // On a phone each value is heard with its heading.
  const length = page.getByRole('cell', { name: 'Разговор 3:12', exact: true })
  const talk = page.getByRole('row').filter({ has: length })
  await expect(talk).toContainText('Медиа подтвердили: 2 из 2 сторон')
  await page.getByRole('button', { name: 'Вперёд' }).click()
  await expect(page.getByText('Показаны 51–100 из 124')).toBeVisible()
  // Row 0 holds the column headings, so 1 is the first call; it must be in view after paging from
  // the foot of the table.
  const first = page.getByRole('row').nth(1)
  await expect(first).toBeInViewport()

  // Of 124 calls the third page holds 101–124 and is the last, so focus is expected to pass to the
  // way back.
  await page.getByRole('button', { name: 'Вперёд' }).press('Enter')
  await expect(page.getByText('Показаны 101–124 из 124')).toBeVisible()
  const back = page.getByRole('button', { name: 'Назад' })
  await expect(back).toBeFocused()
  await back.press('Enter')
  await expect(page.getByText('Показаны 51–100 из 124')).toBeVisible()

  // One request uses the fault up: the retry below succeeds although nothing removes it.
  await service.fault({ path: '/api/v1/admin/calls/history', status: 503, body: { success: false } })
  await page.getByRole('button', { name: 'Обновить' }).click()
  const failure = page.getByText(/Ниже сохранён последний успешно загруженный снимок/)
  await expect(failure).toBeVisible()
  await expect(first).toBeVisible()
  await page.getByRole('button', { name: 'Повторить' }).click()
  await expect(failure).toHaveCount(0)
  await expect(page.getByText('Показаны 51–100 из 124')).toBeVisible()
})
