import type { Page } from '@playwright/test'
import { accompanied, connected, settled } from '../connected'
import { putFinger } from '../finger'
import { expect, test } from '../fixtures'
import { openKeyboard } from '../phoneKeyboard'
import { findHelper, take } from '../requestSteps'

test.use({ permissions: ['geolocation'], geolocation: { latitude: 54.73, longitude: 20.51, accuracy: 10 } })

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()
const confirm = (page: Page, name: string) =>
  page.getByRole('dialog').getByRole('button', { name, exact: true }).click()

test.describe('beside the conversation', () => {
  test.use({ viewport: { width: 1280, height: 800 }, isMobile: false, hasTouch: false })

  test('two people go the whole way of a help from their chat', async ({ openAs, service }) => {
    const { requestId } = await findHelper(service)
    const anna = await openAs('anna', `/chat/${requestId}`)
    const igor = await openAs('igor', `/chat/${requestId}`)
    const saidAloud = anna.locator('[aria-live=polite]')

    // He sets out, is guided to her, and comes back to the chat when he is there.
    await expect(anna.getByText('Принята').first()).toBeVisible()
    await press(igor, 'Я еду')
    await expect(igor).toHaveURL('/map')
    await expect(anna.getByText(/^\d мин$/).first()).toBeVisible()
    await expect(saidAloud.filter({ hasText: /^Помощник едет к вам, ~\d мин$/ })).toBeVisible()
    await press(igor, 'Я на месте')
    await confirm(igor, 'Отлично')
    await expect(igor).toHaveURL(`/chat/${requestId}`)
    await expect(anna.getByText('На месте').first()).toBeVisible()
    await expect(saidAloud.filter({ hasText: 'На месте' })).toBeVisible()

    // He helps, and she confirms it.
    await press(igor, 'Работа готова')
    await confirm(igor, 'Уведомить водителя')
    await expect(saidAloud.filter({ hasText: 'Помощник отметил работу выполненной' }).last()).toBeVisible()
    await press(anna, 'Завершить')
    await confirm(anna, 'Завершить')
    await expect(igor.getByText('Чат закрыт')).toBeVisible()

    // She thanks him at once, then both settle the money.
    const thanks = anna.getByRole('dialog', { name: 'Оцените помощь' })
    await thanks.getByRole('button', { name: 'Оценка 5 из 5' }).click()
    await thanks.getByRole('button', { name: '👍 Быстро' }).click()
    await thanks.getByRole('button', { name: 'Отправить' }).click()
    await expect(thanks).toBeHidden()
    await press(anna, 'Подтвердить оплату')
    await expect(igor.getByText('Плательщик подтвердил')).toBeVisible()
    await press(igor, 'Подтвердить получение')
    for (const page of [anna, igor]) {
      await expect(page.getByRole('heading', { name: 'Подтверждение оплаты' })).toBeHidden()
    }
    await expect(anna.getByRole('button', { name: 'Оценить' })).toBeHidden()

    const { requests, payments, ratings } = await service.state()
    expect(requests).toMatchObject([{ status: 'completed', payment_completed: true }])
    expect(payments).toMatchObject([{ status: 'completed', amount: 700 }])
    expect(ratings).toMatchObject([{ rating: 5, comment: '👍 Быстро' }])

    // Friends go on in their own chat.
    await press(igor, 'Написать')
    await expect(igor).toHaveURL(/\/direct-chat\//)
    await expect(igor.getByRole('textbox', { name: 'Сообщение' })).toBeVisible()
  })
})

test('on a phone on its side only the keyboard takes the head of the chat away', async ({
  openAs,
  service,
}) => {
  const { requestId } = await findHelper(service)
  const igor = await openAs('igor', `/chat/${requestId}`)
  await igor.setViewportSize({ width: 667, height: 375 })
  const head = ['Назад', 'Голосовой звонок', 'Я еду'].map(name =>
    igor.getByRole('button', { name, exact: true }),
  )
  const field = igor.getByRole('textbox', { name: 'Сообщение' })
  await field.click()
  await openKeyboard(igor, 190)
  for (const control of head) await expect(control).toBeHidden()
  await field.fill('Выезжаю')
  await field.press('Enter')
  await expect(igor.getByRole('log').getByText('Выезжаю')).toBeInViewport()

  // Many put it away without leaving the field.
  await openKeyboard(igor, 0)
  await expect(field).toBeFocused()
  for (const control of head) await expect(control).toBeInViewport()
})

test('whoever has set out is led to the place first, and there to the end of the work', async ({
  openAs,
  service,
}) => {
  const { requestId } = await findHelper(service)
  const igor = await openAs('igor', `/chat/${requestId}`)
  await igor.context().clearPermissions()
  const isNext = (name: string) => expect(igor.getByRole('button', { name, exact: true })).toBeVisible()
  await isNext('Я еду')
  await take(service, 'igor', `/help-requests/${requestId}/start-route`)
  await isNext('Навигатор') // also while nobody knows how far it is
  await take(service, 'igor', '/location/update', { latitude: 54.711, longitude: 20.51 })
  await isNext('Работа готова')
})

test.describe('with a phone that at first knows only the next mast', () => {
  test.use({
    permissions: ['geolocation', 'microphone'],
    geolocation: { latitude: 54.72, longitude: 20.51, accuracy: 2500 },
  })
  const findItself = (phone: Page) =>
    phone.context().setGeolocation({ latitude: 54.73, longitude: 20.51, accuracy: 10 })

  for (const [begun, how] of [
    ['', 'write so'],
    ['Уже ', 'finish their message'],
  ] as const) {
    test(`whoever sets out can ${how} meanwhile`, async ({ openAs, service }) => {
      const { requestId } = await findHelper(service)
      const igor = await openAs('igor', `/chat/${requestId}`)
      const field = igor.getByRole('textbox', { name: 'Сообщение' })
      await field.fill(begun)
      await press(igor, 'Я еду')
      await field.fill(`${begun}Выезжаю`)
      await findItself(igor)
      await expect(igor.getByRole('button', { name: 'Навигатор' })).toBeVisible()
      await field.press('Enter')
      await expect(igor.getByRole('log').getByText(`${begun}Выезжаю`)).toBeVisible()
      await press(igor, 'Навигатор')
      await expect(igor).toHaveURL('/map')
    })
  }

  test('whoever sets out can say so meanwhile', async ({ openAs, service }) => {
    const { requestId } = await findHelper(service)
    const igor = await openAs('igor', `/chat/${requestId}`)
    await press(igor, 'Я еду')
    const { x, y } = (await igor.getByRole('button', { name: 'Удерживайте для записи' }).boundingBox())!
    const finger = await putFinger(igor, x + 20, y + 20)
    await expect(igor.getByRole('timer')).toHaveText('0:01')
    await findItself(igor)
    await expect(igor.getByRole('button', { name: 'Навигатор' })).toBeVisible()
    await finger.lift()
    await expect(igor.getByRole('log').getByRole('button', { name: 'Текст' })).toBeVisible()
  })
})

test('a refused step leaves all as it was, and a lost reply nobody behind', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_|503|API request failed/)
  const { requestId } = await findHelper(service)
  const lose = (path: string) =>
    service.fault({ method: 'POST', path: `/api/v1${path}`, run: true, cut: true })

  const igor = await openAs('igor', `/chat/${requestId}`)
  await lose(`/smart/requests/${requestId}/start-en-route`)
  await press(igor, 'Я еду')
  await expect(igor).toHaveURL('/map')
  await igor.goBack()
  await expect(igor.getByRole('button', { name: 'Навигатор' })).toBeVisible()
  // She goes on seeing him come, also after his page was loaded anew.
  await igor.reload()
  await service.forgetReceived()
  await expect.poll(() => service.countReceived({ path: '/api/v1/location/update' })).toBeGreaterThan(2)

  const anna = await openAs('anna', `/chat/${requestId}`)
  const path = `/help-requests/${requestId}/complete`
  const refusal = { path: `/api/v1${path}`, status: 503 }
  const fix = await service.fault({ ...refusal, times: 0 })
  await press(anna, 'Завершить')
  await confirm(anna, 'Завершить')
  await expect(anna.getByRole('alert')).toHaveText(/^Не удалось завершить заявку/)
  await confirm(anna, 'Отмена')
  await expect(anna.getByRole('dialog')).toBeHidden()
  await expect(anna.getByRole('textbox', { name: 'Сообщение' })).toBeVisible()

  // Nor does the live connection tell of it.
  await fix()
  await service.sockets('refuse', 'anna')
  await service.sockets('cut', 'anna')
  await lose(path)
  await press(anna, 'Завершить')
  await confirm(anna, 'Завершить')
  await expect(anna.getByRole('dialog', { name: 'Оцените помощь' })).toBeVisible()
  await expect(anna.getByText('Чат закрыт')).toBeVisible()
  await lose(`/ratings/help-request/${requestId}`)
  await anna.getByRole('button', { name: 'Оценка 5 из 5' }).click()
  await confirm(anna, 'Отправить')
  await expect(anna.getByRole('dialog')).toBeHidden()
  await expect(anna.getByRole('button', { name: 'Оценить' })).toBeHidden()
})

test('over a slow line nobody is asked again for money that they have confirmed', async ({
  openAs,
  service,
}) => {
  const { requestId } = await findHelper(service)
  await take(service, 'anna', `/help-requests/${requestId}/complete`)
  const anna = await openAs('anna', `/chat/${requestId}`)
  const path = '/api/v1/payments/help-request/*'
  await settled(service, path)
  const question = anna.getByRole('button', { name: 'Подтвердить оплату' })
  await expect(question).toBeVisible()

  const holdAnswer = (times = 1) => service.fault({ method: 'GET', path, run: true, hold: true, times })
  /** What the page asks first from now on, and how to let it hear the answer. */
  async function askSlowly(act: () => Promise<unknown>) {
    const letGo = await holdAnswer()
    const [request] = await Promise.all([anna.waitForRequest(`**${path}`), act()])
    return async () => {
      await letGo()
      await (await request.response())!.finished()
      await anna.evaluate(() => fetch('/favicon-16.png', { cache: 'no-store' }))
    }
  }

  // What was asked before her press is answered after it.
  const hearOlder = await askSlowly(() => anna.evaluate(() => dispatchEvent(new Event('focus'))))
  await question.click()
  await expect(anna.getByText('Плательщик подтвердил')).toBeVisible()
  await hearOlder()
  // By itself it would go again after a while.
  expect(await question.isVisible()).toBe(false)

  // She comes back, and asks a second time before she has heard anything.
  const hearFirst = await askSlowly(() => anna.reload())
  const letOthersGo = await holdAnswer(0)
  await anna.evaluate(() => dispatchEvent(new Event('focus')))
  await hearFirst()
  expect(await question.isVisible()).toBe(false)
  await letOthersGo()
  await expect(anna.getByText('Плательщик подтвердил')).toBeVisible()
})

test('whoever is helped is asked for the money also when every answer comes later than the next question', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_(EMPTY|INVALID_HTTP)_RESPONSE|API request failed/)
  const { requestId } = await findHelper(service)
  await take(service, 'anna', `/help-requests/${requestId}/complete`)
  const path = '/api/v1/payments/help-request/*'
  await service.fault({ method: 'GET', path, delayMs: 2500, times: 0 })
  const anna = await openAs('anna', `/chat/${requestId}`, { asksOften: true })
  const question = anna.getByRole('button', { name: 'Подтвердить оплату' })
  await expect(question).toBeVisible()

  // It arrives, but its answer is lost: only the next one tells.
  await service.fault({ method: 'POST', path: '/api/v1/payments/*/confirm-payer', run: true, cut: true })
  await question.click()
  await expect(anna.getByText('Ожидаем подтверждения от получателя')).toBeVisible()
})

test('who puts the thanks off is not asked again when the live connection tells of the end, too', async ({
  openAs,
  service,
}) => {
  const { requestId } = await findHelper(service)
  const anna = await openAs('anna', `/chat/${requestId}`)
  await connected(service, 'anna')
  await accompanied(anna)
  await press(anna, 'Завершить')
  await confirm(anna, 'Завершить')
  const thanks = anna.getByRole('dialog', { name: 'Оцените помощь' })
  await expect(thanks).toBeVisible()
  await service.emit('anna', 'helpRequest:completed', { helpRequestId: requestId })
  await service.emit('anna', 'notification', { type: 'helper_noshow' })
  await expect(anna.getByText('Помощник не прибыл')).toBeVisible()
  await thanks.getByRole('button', { name: 'Отмена' }).click()
  await expect(thanks).toBeHidden()
})

test('a step that others have taken or made needless is no longer asked for', async ({ openAs, service }) => {
  const { requestId } = await findHelper(service)
  await take(service, 'igor', `/help-requests/${requestId}/start-route`)
  await take(service, 'igor', `/help-requests/${requestId}/arrive`)
  const anna = await openAs('anna', `/chat/${requestId}`)
  const igor = await openAs('igor', `/chat/${requestId}`)
  await press(anna, 'Завершить')
  await press(igor, 'Работа готова')
  await take(service, 'anna', `/help-requests/${requestId}/cancel`, { reason: 'Завелась' })
  for (const page of [anna, igor]) {
    await expect(page.getByText('Отменена', { exact: true }).first()).toBeVisible()
    await expect(page.getByRole('heading', { name: 'В этом чате нет сообщений' })).toBeVisible()
    await expect(page.getByRole('dialog')).toBeHidden()
  }
})
