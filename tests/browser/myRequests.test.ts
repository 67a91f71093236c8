import type { Page } from '@playwright/test'
import { connected, settled } from './connected'
import { press } from './daySteps'
import { afterALook } from './finger'
import { expect, test } from './fixtures'
import { askForHelp, findHelper, offerHelp, take } from './requestSteps'
import type { TestService } from './service'

const stateOf = (page: Page) => page.getByRole('main').getByRole('heading').last()

const drive = (service: TestService, latitude: number) =>
  take(service, 'igor', '/location/update', { latitude, longitude: 20.51, accuracy: 12, source: 'gps' })

async function getHelp(service: TestService) {
  const { requestId } = await findHelper(service)
  await take(service, 'anna', `/help-requests/${requestId}/complete`)
  return requestId
}

test('the author follows the helper, confirms the help, rates and pays', async ({ openAs, service }) => {
  const { requestId } = await findHelper(service)
  await drive(service, 54.75)
  const page = await openAs('anna', `/my-requests?request=${requestId}`)
  const state = stateOf(page)
  await expect(state).toHaveText('Помощник выбран')
  await connected(service, 'anna')

  await take(service, 'igor', `/help-requests/${requestId}/start-route`)
  await expect(state).toHaveText('Помощник едет к вам')
  await expect(page.getByText('4,4 км')).toBeVisible()
  await drive(service, 54.73)
  await expect(page.getByText('2,2 км')).toBeVisible()
  await expect(page.getByRole('progressbar')).toHaveAttribute('aria-valuenow', '50')

  await take(service, 'igor', `/help-requests/${requestId}/arrive`)
  await expect(state).toHaveText('Помощник ждёт вас')
  await page.waitForURL(`**/chat/${requestId}`) // where the two go on talking
  await page.goBack()
  await expect(state).toHaveText('Помощник ждёт вас')
  // The two may still be looking for each other.
  await service.emit('anna', 'helper:location_update', { helpRequestId: requestId, distance_km: 0.2 })
  await expect(page.getByText('0,2 км')).toBeVisible()
  await expect(state).toHaveText('Помощник ждёт вас')
  await press(page, 'Отменить')
  await take(service, 'igor', `/help-requests/${requestId}/mark-done`)
  await expect(page.getByRole('dialog')).toBeHidden() // too late to call it off
  await expect(state).toHaveText('Подтвердите завершение')

  await press(page, 'Завершить', afterALook)
  await press(page, 'Да, завершить')
  await expect(state).toHaveText('Завершена')

  await press(page, 'Оценить')
  await press(page, 'Оценка 5 из 5')
  await press(page, 'Отправить')
  await expect(page.getByText('Спасибо! Ваша оценка сохранена.')).toBeVisible()

  await press(page, 'Оплатить по СБП')
  await press(page, 'Перевёл, подтвердить')
  await expect(page.getByText('Оплачено')).toBeVisible()
  await expect(page.getByRole('button', { name: /Оценить|Оплатить/ })).toHaveCount(0)
  expect(await service.state()).toMatchObject({
    ratings: [{ rating: 5 }],
    payments: [{ amount: 700, payer_confirmed: true }],
  })
})

test('once the help is over, both still find their chat, and its author reads who has helped', async ({
  openAs,
  service,
}) => {
  await getHelp(service)
  for (const person of ['igor', 'anna'] as const) {
    const page = await openAs(person, '/my-chats')
    await expect(page.getByRole('tabpanel').getByRole('listitem')).toHaveCount(1)
    if (person === 'igor') continue
    await page.goto('/my-requests')
    await expect(page.getByRole('main')).toContainText('Игорь Мельников')
  }
})

test('what waits for the author stands first in the list, with its button', async ({ openAs, service }) => {
  await getHelp(service)
  const page = await openAs('anna', '/my-requests')
  const rows = page.getByRole('main').getByRole('link', { name: 'Сел аккумулятор' })
  await expect(rows).toContainText('Оплатите и оцените')

  const requestId = await askForHelp(service, 'anna')
  await offerHelp(service, 'dmitry', requestId)
  await expect(rows).toContainText(['Выберите помощника', 'Оплатите и оцените'])
  await press(page, 'Оплатить по СБП')
  await press(page, 'Перевёл, подтвердить')
  await expect(rows).toContainText(['Выберите помощника', 'Оцените помощника'])
  await rows.last().click()
  await press(page, 'Оценить')
  await press(page, 'Оценка 5 из 5')
  await press(page, 'Отправить')
  // Until then the way back would only close it.
  await expect(page.getByRole('dialog')).toBeHidden()
  await page.goBack()
  await expect(rows).toContainText(['Выберите помощника', 'Завершена'])
  await page.getByRole('link', { name: 'Посмотреть отклики' }).click()
  await press(page, 'Отклонить')
  await page.getByRole('dialog').getByRole('button', { name: 'Отклонить' }).click()
  await expect(page.getByText('Отклик отклонён')).toBeVisible()
  await page.goBack()
  await expect(rows).toContainText(['Активная', 'Завершена'])
})

test('whose helper can’t come any more learns why, and gets to a new request', async ({
  openAs,
  service,
}) => {
  const { requestId } = await findHelper(service, 'sergey')
  const list = await openAs('anna', `/my-requests?request=${requestId}`)
  const chat = await openAs('anna', `/chat/${requestId}`)
  await expect(stateOf(list)).toHaveText('Помощник выбран')
  await expect(chat.getByRole('textbox', { name: 'Сообщение' })).toBeVisible()

  const farewell = { password: 'Kivrel2026', confirmation: 'УДАЛИТЬ' }
  await take(service, 'sergey', '/auth/account', farewell, 'DELETE')
  for (const page of [list, chat]) {
    await expect(page.getByRole('main').getByText('Помощник больше не может приехать')).toBeVisible()
    await expect(page.getByRole('button', { name: /друзья/ })).toHaveCount(0)
    await page.getByRole('link', { name: 'Создать новую заявку' }).click()
    await expect(page).toHaveURL('/create-request')
  }
})

test('a lost reply makes no second rating and no second payment', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_NETWORK|ERR_INVALID_HTTP_RESPONSE/)
  const page = await openAs('anna', `/my-requests?request=${await getHelp(service)}`)
  const lose = (path: string) =>
    service.fault({ method: 'POST', path: `/api/v1${path}`, run: true, cut: true })

  await lose('/ratings/help-request/*')
  await press(page, 'Оценить')
  await press(page, 'Оценка 4 из 5')
  await press(page, 'Отправить')
  await expect(page.getByRole('dialog')).toBeHidden() // the list knows that it has arrived
  await expect(page.getByRole('button', { name: 'Оценить' })).toHaveCount(0)

  await lose('/payments/sbp/create')
  await press(page, 'Оплатить по СБП')
  await press(page, 'Перевёл, подтвердить')
  await expect(page.getByRole('alert')).toHaveText('Нет связи с сервером. Проверьте интернет')
  await lose('/payments/*/confirm-payer')
  await press(page, 'Перевёл, подтвердить')
  await expect(page.getByText('Оплачено')).toBeVisible()

  const { ratings, payments } = await service.state()
  expect([ratings.length, payments.length]).toEqual([1, 1])
})

test('who presses the wrong end for a help that never came is led to the right one', async ({
  openAs,
  service,
}) => {
  const page = await openAs('anna')
  for (const place of ['/my-requests?request=', '/chat/']) {
    const { requestId } = await findHelper(service)
    await page.goto(place + requestId)
    await press(page, 'Завершить')
    await press(page, 'Отменить заявку')
    await page.getByRole('radio', { name: 'Проблема решена' }).click()
    await press(page, 'Подтвердить отмену')
    await expect(page.getByText('Отменена', { exact: true }).filter({ visible: true })).not.toHaveCount(0)
  }
})

test('a refusal is told in its own words, and a broken list is none', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/409|500/)
  const { requestId } = await findHelper(service)
  const path = `/api/v1/help-requests/${requestId}/complete`
  await service.fault({ path, status: 409, body: { success: false, message: 'Помощник ещё не выехал' } })
  const page = await openAs('anna', `/my-requests?request=${requestId}`)
  await press(page, 'Завершить')
  await press(page, 'Да, завершить')
  await expect(page.getByRole('alert')).toHaveText('Помощник ещё не выехал')
  await expect(page.getByRole('button', { name: 'Да, завершить' })).toBeFocused()

  const list = '/api/v1/help-requests/my'
  const fix = await service.fault({ path: list, times: 0, body: { success: true } })
  await service.forgetReceived()
  await page.goto('/my-requests')
  await expect(page.getByText('Причина неизвестна')).toBeVisible()
  await settled(service, list)
  await fix()
  await press(page, 'Повторить')
  await page.getByRole('link', { name: /Сел аккумулятор/ }).click()
  await expect(stateOf(page)).toHaveText('Помощник выбран')
  await press(page, 'Назад')
  await expect(page.getByRole('heading', { name: 'Мои заявки' })).toBeVisible()
})

test('friends are asked to help, also after a refusal, and a request that is not needed is cancelled', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/400/)
  const requestId = await askForHelp(service, 'anna')
  const page = await openAs('anna', `/my-requests?request=${requestId}`)
  await press(page, 'Поделиться')
  await page.getByText('Ольга Литвин').click()
  const refusal = { success: false, message: 'Приглашения закрыты' }
  await service.fault({ path: '/api/v1/help-requests/*/share', status: 400, body: refusal })
  await press(page, 'Отправить (1)')
  await expect(page.getByRole('dialog').getByRole('alert')).toHaveText('Приглашения закрыты')
  await press(page, 'Отправить (1)')
  await expect(page.getByText('Приглашение отправлено друзьям: 1')).toBeVisible()

  await press(page, 'Отменить')
  await page.getByRole('radio', { name: 'Проблема решена' }).click()
  await press(page, 'Подтвердить отмену')
  await expect(stateOf(page)).toHaveText('Отменена')
  expect((await service.state()).requests).toMatchObject([{ cancellation_reason: 'Проблема решена' }])
})

test('no friend is called to a request that has ended on another device', async ({ openAs, service }) => {
  const requestId = await askForHelp(service, 'anna')
  const page = await openAs('anna', `/my-requests?request=${requestId}`)
  await connected(service, 'anna')
  await press(page, 'Поделиться')
  await expect(page.getByText('Ольга Литвин')).toBeVisible()
  await take(service, 'anna', `/help-requests/${requestId}/cancel`, { reason: 'Завелась' })
  await expect(stateOf(page)).toHaveText('Отменена')
  await expect(page.getByRole('dialog')).toBeHidden()
})

test('what was paid in one tab is offered in no other', async ({ openAs, service }) => {
  const path = `/my-requests?request=${await getHelp(service)}`
  const page = await openAs('anna', path)
  const other = await page.context().newPage()
  await other.goto(path)
  await expect(other.getByRole('button', { name: 'Оплатить по СБП' })).toBeVisible()
  await press(page, 'Оплатить по СБП')
  await press(page, 'Перевёл, подтвердить')
  await expect(page.getByText('Оплачено')).toBeVisible()
  await expect(other.getByText('Оплачено')).toBeVisible()
  await expect(other.getByRole('button', { name: 'Оплатить по СБП' })).toBeHidden()
})

test('what is paid and rated on one phone is done on no other', async ({ openAs, service }) => {
  const requestId = await getHelp(service)
  const list = await openAs('anna', `/my-requests?request=${requestId}`)
  const chat = await openAs('anna', 'about:blank')
  await chat.clock.install()
  await chat.goto(`/chat/${requestId}`)
  await expect(list.getByRole('button', { name: 'Оценить' })).toBeVisible()
  await expect(chat.getByRole('button', { name: 'Подтвердить оплату' })).toBeVisible()
  const own = '/api/v1/help-requests/my'
  await settled(service, own)

  await take(service, 'anna', `/ratings/help-request/${requestId}`, { rating: 5 })
  const loads = await service.countReceived({ path: own })
  await press(list, 'Оценить')
  await expect(list.getByRole('button', { name: 'Оценить' })).toHaveCount(0)
  // Asked once more for the rating, the list knows nothing yet of the money.
  await expect.poll(() => service.countReceived({ path: own })).toBeGreaterThan(loads)

  const transfer = { help_request_id: requestId, amount: 700 }
  const { data } = await take(service, 'anna', '/payments/sbp/create', transfer)
  await take(service, 'anna', `/payments/${data.id}/confirm-payer`)
  await press(list, 'Оплатить по СБП', afterALook)
  await expect(list.getByText('Оплачено')).toBeVisible()
  await expect(list.getByRole('dialog')).toBeHidden()
  await chat.clock.runFor(10_000)
  await expect(chat.getByText('Плательщик подтвердил')).toBeVisible()
})

test('a list that is lost on its way is asked for again', async ({ openAs, service }) => {
  const { requestId } = await findHelper(service)
  const page = await openAs('anna', `/my-requests?request=${requestId}`)
  await expect(stateOf(page)).toHaveText('Помощник выбран')
  await connected(service, 'anna')
  await service.fault({ method: 'GET', path: '/api/v1/help-requests/my', hold: true })
  await take(service, 'igor', `/help-requests/${requestId}/start-route`)
  await expect(stateOf(page)).toHaveText('Помощник едет к вам')
})
