import type { Page } from '@playwright/test'
import { afterALook } from './finger'
import { expect, test } from './fixtures'
import { askForHelp, offerHelp } from './requestSteps'

const place = { latitude: 54.73, longitude: 20.51, accuracy: 12 }
test.use({ permissions: ['geolocation'], geolocation: place })

const press = (page: Page, name: string, finger?: typeof afterALook) =>
  page.getByRole('button', { name, exact: true }).click(finger)
const state = (page: Page) => page.getByRole('main').getByRole('heading', { level: 1 })

/* Whatever is expected here has to come true within the 15 seconds for which an expectation waits. */

test('two people whom no live connection reaches still see what the other one does', async ({
  openAs,
  service,
  allowErrors,
}) => {
  test.slow()
  allowErrors(/WebSocket|socket.io|ERR_|401|500|API request failed/)
  await service.sockets('refuse', undefined, 'busy')
  const requestId = await askForHelp(service, 'anna')
  const anna = await openAs('anna', `/responses/${requestId}`)
  await expect(anna.getByRole('heading', { name: 'Пока никто не откликнулся' })).toBeVisible()
  const responseId = await offerHelp(service, 'igor', requestId)
  const igor = await openAs('igor', `/my-responses?response=${responseId}`)
  await expect(igor.getByText('Ваше сообщение:')).toBeVisible()

  // Both the acceptance and its reply are in doubt, but it counts once.
  await press(anna, 'Принять помощь')
  await service.fault({ method: 'POST', path: '/api/v1/responses/*/accept', run: true, cut: true })
  await press(anna, 'Принять')
  await expect(anna).toHaveURL(/\/chat\//)
  await press(igor, 'Я в пути')
  await expect(anna.getByRole('button', { name: /~3 мин/ })).toBeVisible()

  await anna.goto(`/my-requests?request=${requestId}`)
  await expect(anna.getByText('2,2 км')).toBeVisible()
  await igor.context().setGeolocation({ ...place, latitude: 54.72 })
  await expect(anna.getByText('1,1 км')).toBeVisible()
  await service.tokens('expire', 'igor') // which he needn't know
  await press(igor, 'Я прибыл')
  await press(igor, 'Работа выполнена', afterALook)
  await expect(state(anna)).toHaveText('Подтвердите завершение')

  // His list fails while he waits for the money: he reads it where he is, and what to press.
  const mend = await service.fault({ method: 'GET', path: '/api/v1/responses/my', status: 500, times: 0 })
  // The reply to the renewal of her sign-in is lost, too, and she is still signed in.
  await service.fault({ method: 'POST', path: '/api/v1/auth/refresh', run: true, cut: true })
  await service.tokens('expire', 'anna')
  await press(anna, 'Завершить')
  await press(anna, 'Да, завершить')
  await press(anna, 'Оплатить по СБП')
  await press(anna, 'Перевёл, подтвердить')
  const failure = igor.getByRole('group').filter({ hasText: 'Сервер временно недоступен' })
  await expect(failure.getByRole('button', { name: 'Повторить' })).toBeVisible()
  await mend()
  await press(igor, 'Подтвердить получение оплаты')
  await expect(state(igor)).toHaveText('Оплата подтверждена')
  expect(await service.state()).toMatchObject({
    requests: [{ status: 'completed' }],
    payments: [{ status: 'completed' }],
  })
})
