/*
 * Checks the figures on the admin dashboard through a failed refresh, and then which tools it
 * offers to an administrator with limited rights. The number of active requests changes in the
 * service just before the failure, which makes an old snapshot distinguishable from a new one.
 */
import { expect, test } from '../fixtures'
import { signInAdmin } from '../signInAdmin'

test('administrators see how the service is doing, and only the tools that are theirs', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/status of 500/)
  await service.reset('demo')
  await signInAdmin(page, service, 'kirill')
  await page.goto('/admin/dashboard')
  const active = page.getByRole('listitem').filter({ hasText: 'Активные заявки сейчас' })
  // The number must stand first and be followed by something other than a digit, so 10 or 12 does
  // not pass for 1.
  await expect(active).toContainText(/^1\D/)
  await expect(page.getByRole('status').filter({ hasText: 'Норма' })).toBeVisible()

  const [request] = (await service.state()).requests.filter(({ status }) => status === 'active')
  // The true number is 0 from here on. Still seeing 1 after the error shows that the old snapshot
  // was kept, and 0 appears only after the retry.
  await service.change('requests', request!.id, { status: 'completed' })
  await service.fault({ path: '/api/v1/admin/dashboard', status: 500 })
  await page.getByRole('button', { name: 'Обновить снимок' }).click()
  await expect(page.getByText('Сервер временно не может сформировать операционный снимок.')).toBeVisible()
  await expect(active).toContainText(/^1\D/)
  await page.getByRole('button', { name: 'Повторить' }).click()
  await expect(active).toContainText(/^0\D/)

  const tools = page.getByRole('main')
  await expect(tools.getByRole('link', { name: 'MCP-шлюз' })).toHaveCount(0)
  await tools.getByRole('link', { name: 'Push-уведомления' }).click()
  await expect(page).toHaveURL('/admin/notifications')
})
