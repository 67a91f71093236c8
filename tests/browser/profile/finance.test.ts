import { expect, test } from '../fixtures'
import { take } from '../requestSteps'

test('a helper finds the calls and payments behind the totals, and has these worked out anew', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/500|API request failed/)
  await service.reset('demo')
  const igor = await openAs('igor', '/profile#profile-money')
  const money = igor.locator('section').filter({ has: igor.getByRole('heading', { name: 'Расчёты' }) })
  await expect(money).toContainText('0 ₽Заработано')

  await igor.getByRole('button', { name: 'Показать историю звонков' }).click()
  await expect(money.getByRole('listitem').filter({ hasText: 'разговор состоялся' })).toContainText('3м 12с')
  await igor.getByRole('button', { name: 'Показать историю операций' }).click()
  await expect(money).toContainText('Нет операций.')

  const { requests } = await service.state()
  const { id, agreed_amount } = requests.find(({ status }) => status === 'completed')!
  const payment = { help_request_id: id, amount: agreed_amount }
  const { data } = await take(service, 'anna', '/payments/sbp/create', payment)
  await take(service, 'anna', `/payments/${data.id}/confirm-payer`)
  await take(service, 'igor', `/payments/${data.id}/confirm-receiver`)

  const recalculate = igor.getByRole('button', { name: 'Пересчитать статистику по платежам' })
  const body = { success: false, message: 'Платежи ещё сверяются' }
  await service.fault({ method: 'POST', path: '/api/v1/payments/recalc-stats', status: 500, body })
  await recalculate.click()
  await expect(igor.getByText(body.message)).toBeVisible()
  await recalculate.click()
  await expect(igor.getByText('Потрачено 0 ₽, заработано 800 ₽')).toBeVisible()
  await expect(money).toContainText('800 ₽Заработано')
  await expect(money.getByRole('listitem').filter({ hasText: 'Заявка • СБП' })).toContainText('+800 ₽')
})
