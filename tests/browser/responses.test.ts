import type { Page } from '@playwright/test'
import { accompanied, connected } from './connected'
import { expect, test } from './fixtures'
import { askForHelp, findHelper, offerHelp, take } from './requestSteps'

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()
const lostReply = /ERR_NETWORK|ERR_INVALID_HTTP_RESPONSE/

test('an offer at a price of its own is accepted, even when the reply is lost', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(lostReply)
  const requestId = await askForHelp(service, 'anna')
  const author = await openAs('anna', `/responses/${requestId}`)
  await expect(author.getByRole('heading', { name: 'Пока никто не откликнулся' })).toBeVisible()
  await connected(service, 'anna')

  const helper = await openAs('dmitry', `/responses/${requestId}`)
  await expect(helper.getByRole('button', { name: 'Откликнуться' })).toBeInViewport({ ratio: 1 })
  await helper.getByLabel('Ваше сообщение').fill('Буду через 10 минут')
  await helper.getByRole('switch').check()
  await helper.getByLabel('Ваша цена').fill('950,50')
  await press(helper, 'Откликнуться')
  await helper.waitForURL('**/my-responses')

  // The same news comes as a dialog, on any screen.
  const later = author.getByRole('button', { name: 'Позже' })
  await author.addLocatorHandler(later, () => later.click())
  await expect(author.getByText('950,5')).toBeVisible()
  const way = author.getByRole('link', { name: 'Яндекс' })
  await expect(way).toHaveAttribute('href', /rtext=54\.71,20\.51~54\.709,20\.523/)
  await press(author, 'Принять помощь')
  await service.fault({ method: 'POST', path: '/api/v1/responses/*/accept', run: true, cut: true })
  await press(author, 'Принять')
  await author.waitForURL(`**/chat/${requestId}?draft=*`)
  expect((await service.state()).requests).toMatchObject([{ status: 'accepted', agreed_amount: 950.5 }])
})

test('what a helper has begun to write waits while they look at the way, and for nobody else', async ({
  openAs,
  service,
}) => {
  const requestId = await askForHelp(service, 'anna')
  await service.change('requests', requestId, { address: 'улица Горького, 25' })
  const page = await openAs('dmitry', `/responses/${requestId}`)
  const [message, price] = [page.getByLabel('Ваше сообщение'), page.getByLabel('Ваша цена')]
  await message.fill('Буду через 10 минут')
  await page.getByRole('switch').check()
  await price.fill('2 500')
  await page.getByRole('link', { name: 'Kivrel Навигатор' }).click()
  await page.waitForURL('**/map?*')
  await page.goBack()
  await expect(message).toHaveValue('Буду через 10 минут')
  await page.reload()
  await expect(price).toHaveValue('2 500')
  await press(page, 'Откликнуться')
  await page.waitForURL('**/my-responses')
  expect((await service.state()).responses).toMatchObject([{ proposed_amount: 2500 }])
})

test('a response whose reply is lost is sent once, and shown', async ({ openAs, service, allowErrors }) => {
  allowErrors(lostReply)
  const page = await openAs('dmitry', `/responses/${await askForHelp(service, 'anna')}`)
  await page.getByLabel('Ваше сообщение').fill('Буду через 10 минут')
  await service.fault({ method: 'POST', path: '/api/v1/requests/*/responses', run: true, cut: true })
  await press(page, 'Откликнуться')
  await expect(page.getByRole('heading', { name: 'Ваш отклик' })).toBeVisible()
  await page.getByRole('link', { name: 'Открыть в моих откликах' }).click()
  await page.waitForURL('**/my-responses?response=*')
  expect((await service.state()).responses).toHaveLength(1)
})

test('who comes to a request that has been deleted finds the way on', async ({ openAs, allowErrors }) => {
  allowErrors(/404|API request failed/)
  const page = await openAs('igor', '/responses/00000000-0000-4000-8000-000000000099')
  await expect(page.getByRole('heading', { name: 'Заявка не найдена' })).toBeVisible()
  await expect(page.getByRole('button', { name: 'Повторить' })).toBeHidden()
  await page.getByRole('main').getByRole('link', { name: 'Открыть карту' }).click()
  await page.waitForURL('**/map')
})

test('a helper reads what has become of their response, and may offer again what they took back', async ({
  openAs,
  service,
}) => {
  const requestId = await askForHelp(service, 'anna')
  const responseId = await offerHelp(service, 'igor', requestId)
  const page = await openAs('igor', `/responses/${requestId}`)
  const main = page.getByRole('main')
  await expect(main).toContainText('Ожидает')
  await expect(page.getByLabel('Ваше сообщение')).toBeHidden()

  await connected(service, 'igor')
  await take(service, 'anna', `/responses/${responseId}/reject`, { reason: 'Спасибо, уже завелась' })
  await expect(main).toContainText('Спасибо, уже завелась')

  await service.change('responses', responseId, { status: 'cancelled' })
  await page.reload()
  await expect(page.getByText('Вы отозвали свой отклик')).toBeVisible()
  await page.getByLabel('Ваше сообщение').fill('Всё-таки могу приехать')
  await press(page, 'Откликнуться')
  await expect(page).toHaveURL('/my-responses')
})

test('whoever writes an offer learns at once that it is no longer needed', async ({ openAs, service }) => {
  const requestId = await askForHelp(service, 'anna')
  await service.change('requests', requestId, { address: 'улица Горького, 25' })
  const responseId = await offerHelp(service, 'igor', requestId)
  const page = await openAs('olga', `/responses/${requestId}`)
  await page.getByLabel('Ваше сообщение').fill('Могу приехать')
  const place = page.getByText('улица Горького')
  await expect(place).toBeVisible()
  // As by the notification, on a phone that was asleep.
  const woken = await openAs('olga', `/responses/${requestId}`)
  await expect(woken.getByText('улица Горького')).toBeVisible()
  await connected(service, 'olga')
  await take(service, 'anna', `/responses/${responseId}/accept`)
  await expect(page.getByText('Отклики закрыты')).toBeInViewport()
  await expect(place, 'where Anna stands is no longer for her').toBeHidden()
  await page.getByRole('link', { name: 'Открыть карту' }).click()
  await expect(page).toHaveURL('/map')
})

test('a friend who is asked to come beside the chosen helper reads where, until it is over', async ({
  openAs,
  service,
}) => {
  const { requestId } = await findHelper(service)
  await service.change('requests', requestId, { address: 'улица Горького, 25' })
  const page = await openAs('olga', '/messages')
  await connected(service, 'olga')
  await accompanied(page)
  const { id } = await service.user('olga')
  await take(service, 'anna', `/help-requests/${requestId}/share`, { friendIds: [id], message: null })
  await page.getByRole('tab', { name: 'Приглашения' }).click()
  await press(page, 'Принять')
  const place = page.getByText('улица Горького')
  await expect(place).toBeVisible()
  // As by the notification, on a phone that was asleep.
  const woken = await openAs('olga', `/responses/${requestId}`)
  await expect(woken.getByText('улица Горького')).toBeVisible()
  await take(service, 'anna', `/help-requests/${requestId}/complete`)
  await page.reload()
  await expect(page.getByText('Завершена')).toBeVisible()
  await expect(place).toBeHidden()
})

test('no offer is offered for choice once it is withdrawn, or another one is chosen', async ({
  openAs,
  service,
}) => {
  const requestId = await askForHelp(service, 'anna')
  const offer = await offerHelp(service, 'igor', requestId)
  const page = await openAs('anna', `/responses/${requestId}`)
  await connected(service, 'anna')
  const question = page.getByRole('dialog', { name: 'Принять помощь?' })
  await press(page, 'Принять помощь')
  await take(service, 'igor', `/responses/${offer}/withdraw`, {}, 'DELETE')
  await expect(page.getByText('Помощник отозвал свой отклик')).toBeVisible()
  await expect(question).toBeHidden()
  // Nor is the helper called or looked for any more.
  await expect(page.getByRole('article').getByRole('link')).toHaveCount(1)

  // What can still be chosen stands above what can't.
  await offerHelp(service, 'olga', requestId)
  await expect(page.getByRole('article').first()).toContainText('Ольга')
  await press(page, 'Принять помощь')
  const other = await offerHelp(service, 'dmitry', requestId)
  await take(service, 'anna', `/responses/${other}/accept`)
  await expect(page.getByText('Вы уже выбрали другого помощника')).toBeVisible()
  await expect(question).toBeHidden()
})

test('whoever comes back to the offers reads how far the help has come, and finds the helper where they are', async ({
  openAs,
  service,
}) => {
  const { requestId } = await findHelper(service)
  const page = await openAs('anna', `/responses/${requestId}`)
  const main = page.getByRole('main')
  await expect(main.getByText('Помощник выбран')).toBeVisible()
  await take(service, 'igor', `/help-requests/${requestId}/start-route`)
  await expect(main.getByText('Помощник в пути')).toBeVisible()
  const isShownAt = (latitude: number) =>
    expect(main.getByRole('link', { name: 'На карте' })).toHaveAttribute('href', RegExp(`lat=${latitude}&`))
  for (const latitude of [54.74, 54.711]) {
    await take(service, 'igor', '/location/update', { latitude, longitude: 20.51 })
    await isShownAt(latitude)
  }
  await take(service, 'igor', `/help-requests/${requestId}/mark-done`)
  await expect(main.getByText('Помощь отмечена выполненной')).toBeVisible()
  await isShownAt(54.711)
})

test('a rating and a friend request count as sent only when the service has them', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/400|ERR_|API request failed/)
  const { requestId } = await findHelper(service, 'dmitry')
  await take(service, 'anna', `/help-requests/${requestId}/complete`)
  const page = await openAs('dmitry', '/my-helps')
  await press(page, 'Оценить заявителя')
  await press(page, 'Оценка 4 из 5')
  for (const message of ['Оценка не принята', 'Оценка не принята']) {
    const path = '/api/v1/ratings/help-request/*'
    await service.fault({ path, status: 400, body: { success: false, message } })
    await press(page, 'Отправить')
    await expect(page.getByRole('dialog').getByRole('alert')).toHaveText(message)
  }
  await press(page, 'Отправить')
  await expect(page.getByText('Ваша оценка отправлена')).toBeVisible()

  const path = '/api/v1/friends/request'
  const loseReply = await service.fault({ path, run: true, cut: true, hold: true })
  await press(page, 'В друзья')
  await expect(page.getByRole('button', { name: 'Отправка...' })).toBeVisible()
  await loseReply()
  // The service has it all the same, and says so.
  await expect(page.getByText('Заявка отправлена')).toBeVisible()
})
