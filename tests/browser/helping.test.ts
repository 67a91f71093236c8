import type { Page } from '@playwright/test'
import { connected } from './connected'
import { expect, test } from './fixtures'
import { askForHelp, offerHelp, take } from './requestSteps'
import type { TestService } from './service'

test.use({ permissions: ['geolocation'], geolocation: { latitude: 54.713, longitude: 20.506, accuracy: 12 } })

/** Live changes are there within two seconds. */
const live = { timeout: 2000 }
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

/** Anna asks for help, and Igor has answered. */
async function offer(service: TestService) {
  const requestId = await askForHelp(service, 'anna')
  return { requestId, responseId: await offerHelp(service, 'igor', requestId) }
}

test('a helper sets out, arrives, helps and is paid @desktop', async ({ openAs, service }) => {
  const { requestId, responseId } = await offer(service)
  const page = await openAs('igor', `/my-responses?response=${responseId}`)
  const state = page.getByRole('heading', { level: 1 }).last()
  await expect(state).toHaveText('Ожидает подтверждения от заявителя')
  await connected(service, 'igor')
  // The same news comes as a dialog, on any screen.
  const later = page.getByRole('button', { name: 'Позже' })
  await page.addLocatorHandler(later, () => later.click())

  await take(service, 'anna', `/responses/${responseId}/accept`)
  await expect(state).toHaveText('Заявитель ждёт вас', live)

  const positions = () => service.received({ path: '/api/v1/location/update' })
  await press(page, 'Я в пути')
  await expect(state).toHaveText('Заявитель видит, где вы')
  await service.forgetReceived()
  await expect.poll(async () => (await positions()).length).toBeGreaterThan(2)

  await press(page, 'Я прибыл')
  await expect(state).toHaveText('Заявитель знает, что вы рядом')
  await press(page, 'Работа выполнена')
  await expect(state).toHaveText('Работа выполнена — ждём подтверждения')

  await take(service, 'anna', `/help-requests/${requestId}/complete`)
  await expect(state).toHaveText('Завершена', live)
  const payment = await take(service, 'anna', '/payments/sbp/create', {
    help_request_id: requestId,
    amount: 700,
  })
  await take(service, 'anna', `/payments/${payment.data.id}/confirm-payer`)
  await expect(page.getByRole('button', { name: 'Подтвердить получение оплаты' })).toBeVisible(live)
  await press(page, 'Подтвердить получение оплаты')
  await expect(state).toHaveText('Оплата подтверждена')
  expect((await service.state()).payments).toMatchObject([{ status: 'completed' }])
})
