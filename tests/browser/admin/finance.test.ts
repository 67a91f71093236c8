/*
 * Checks that the finance screen neither books a settlement twice nor shows figures under the
 * wrong period. Both tests start from the demo data and bend replies with service.fault: a
 * reconciliation that is carried out but loses its reply, a body with an empty contract, a status
 * 500. What the screen shows is compared with known sums, and in the first test also with the
 * ledger of the service.
 */
import { expect, test } from '../fixtures'
import { signInAdmin } from '../signInAdmin'

test('an operator never types the number of a transfer twice, and a settlement is reconciled once', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_|409/)
  await service.reset('demo')
  await signInAdmin(page, service)
  await page.goto('/admin/finance')
  const figures = page.getByRole('region', { name: 'Итоги за период' })
  await expect(figures).toContainText('3 199,90 ₽')
  const open = page.getByRole('button', { name: 'Проверить и записать' })
  const reference = page.getByLabel('Номер операции банка или СБП')

  await open.click()
  await reference.fill('СБП')
  await expect(page.getByRole('button', { name: 'Записать сверку' })).toBeDisabled()
  await reference.fill('СБП-2026/1042')
  await page.keyboard.press('Escape')
  await page.getByRole('button', { name: 'Обновить' }).click()
  // Closing the dialog and refreshing the list must not cost the operator the number already
  // typed.
  await open.click()
  await expect(reference).toHaveValue('СБП-2026/1042')

  // The service carries out the reconciliation but its reply is cut, so the page can't tell
  // whether it was recorded.
  await service.fault({ method: 'POST', path: '/api/v1/admin/settlements/*/reconcile', run: true, cut: true })
  await page.getByRole('button', { name: 'Записать сверку' }).dblclick()
  const dialog = page.getByRole('dialog')
  await expect(dialog.getByRole('alert')).toContainText('сверка могла уже записаться')
  // 3 199,90 plus the settlement's 750,25 makes 3 950,15: the figures are brought up to date
  // although the reply was lost.
  await expect(figures, 'behind the dialog').toContainText('3 950,15 ₽')
  await expect(reference).toHaveValue('СБП-2026/1042')
  // A different number makes it visible in the ledger which of the two attempts was kept.
  await reference.fill('СБП-2026/1043')
  await reference.press('Enter')
  await expect(dialog.getByRole('alert')).toHaveText(
    'Сверка уже записана. Если её записали не вы, ваш номер не сохранён.',
  )
  await expect(reference, 'which was disabled meanwhile').toBeFocused()
  await dialog.getByRole('button', { name: 'Отмена' }).click()
  await expect(open).toBeHidden()
  await expect(page.getByRole('row', { name: 'Екатерина Юшко' })).toContainText('750,25 ₽')

  const { ledgerPayments } = await service.state()
  // Payments without a reference drop out through the empty array, so equality means exactly one
  // stored number, the first.
  expect(ledgerPayments.flatMap(payment => payment.external_reference ?? [])).toEqual(['СБП-2026/1042'])
})

test('figures of one period never stand under the name of another', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/500/)
  await service.reset('demo')
  await signInAdmin(page, service)
  await page.goto('/admin/finance')
  const figures = page.getByRole('region', { name: 'Итоги за период' })
  await expect(figures).toContainText('3 199,90 ₽')
  await service.fault({ path: '/api/v1/admin/finance', body: { success: true, contract: {} } })
  await page.getByRole('button', { name: 'Обновить' }).click()
  await expect(page.getByText('Сервер не подтвердил безопасный контракт').last()).toBeVisible()
  // The period is still the same, so the earlier figures may stay when a reply is turned down.
  await expect(figures).toContainText('3 199,90 ₽')

  await service.fault({ path: '/api/v1/admin/finance', status: 500, body: {} })
  await page.getByRole('radio', { name: 'Всё время' }).click()
  await expect(page.getByRole('heading', { name: 'Финансовые данные не обновлены' })).toBeVisible()
  // Here the period did change, and the old sum would stand under a new name. It goes until a
  // repeated request brings 5 340,40.
  await expect(figures).toBeHidden()
  await page.getByRole('button', { name: 'Повторить' }).click()
  await expect(figures).toContainText('5 340,40 ₽')
})
