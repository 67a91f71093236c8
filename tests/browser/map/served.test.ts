import type { Page } from '@playwright/test'
import { afterALook } from '../finger'
import { expect, test } from '../fixtures'
import { askForHelp, findHelper, offerHelp, take } from '../requestSteps'
import type { TestService } from '../service'
import { arriveAt, guidance, routeOf } from './mapSteps'

test.use({ permissions: ['geolocation'], geolocation: { latitude: 54.71, longitude: 20.51, accuracy: 10 } })

const card = (page: Page) => page.getByRole('region', { name: 'Текущая заявка' })
/** Where Anna waits, on whichever of the two maps guides. */
const annasSign = (page: Page) =>
  page
    .getByRole('button', { name: /^Аккумулятор/ })
    .or(page.getByRole('img', { name: /: Аккумулятор/ }))
    .last()

/** The keys of the card that a press on their middle reaches as it stands. */
const withinReach = (page: Page) =>
  card(page)
    .getByRole('button')
    .evaluateAll(keys =>
      keys
        .filter(key => {
          const { x, y, width, height } = key.getBoundingClientRect()
          return key.contains(document.elementFromPoint(x + width / 2, y + height / 2))
        })
        .map(key => key.ariaLabel ?? key.textContent?.trim()),
    )

/** Anna waits at 54.71, 20.51. Igor comes from the north, down the street that leads past her. */
async function setOut(service: TestService, openAs: (person: 'igor', path: string) => Promise<Page>) {
  const { requestId, responseId } = await findHelper(service)
  const igor = await openAs('igor', `/my-responses?response=${responseId}`)
  const isAt = (latitude: number) =>
    igor.context().setGeolocation({ latitude, longitude: 20.5078, accuracy: 8 })
  await isAt(54.74)
  await igor.getByRole('button', { name: 'Я в пути' }).last().click()
  await igor.getByRole('button', { name: 'Навигатор' }).click()
  await expect(igor).toHaveURL('/map')
  await expect(guidance(igor)).toContainText(/\d мин/)
  await expect(card(igor)).toContainText('Анна Соколова')
  return { requestId, igor, isAt }
}

test('Igor is guided to Anna, who sees him come, and says that he is there', async ({ openAs, service }) => {
  const { igor, isAt } = await setOut(service, openAs)
  const anna = await openAs('anna', '/map')
  const helper = anna.getByRole('button', { name: /^Игорь Мельников: / })
  await expect(helper).toHaveText(/5 мин/)

  await expect(annasSign(igor)).toBeVisible()

  await isAt(54.73)
  await expect(helper).toHaveText(/3 мин/)
  // The page may reload by itself on the way.
  await igor.reload()
  await expect(guidance(igor)).toContainText(/\d мин/)
  await isAt(54.72)
  await expect(helper).toHaveText(/2 мин/)
  await isAt(54.7115)
  await expect(helper).not.toHaveText(/2 мин/)

  await card(igor).getByRole('button', { name: 'Я на месте' }).click()
  const arrival = igor.getByRole('dialog', { name: 'Вы на месте!' })
  await expect(arrival).toBeVisible()
  await expect(guidance(igor)).toBeHidden()
  await anna.waitForURL('**/chat/*')
  await arrival.getByRole('button', { name: 'Отлично' }).click()
  await expect(igor).toHaveURL(/\/chat\//)
  await igor.goBack()
  await expect(annasSign(igor), 'while the two look for each other').toBeInViewport()
})

test('Igor is led from the end of the way to the word that Anna waits for', async ({ openAs, service }) => {
  const { requestId, igor, isAt } = await setOut(service, openAs)
  // The map has to begin with the clock that it goes on with.
  await igor.goto('about:blank')
  await igor.clock.install()
  await igor.goto('/map')
  await expect(guidance(igor)).toContainText(/\d мин/)
  // On a small phone with large letters, and on its side, there is hardly room to call, to write and for the word.
  const device = await igor.context().newCDPSession(igor)
  for (const [standard, width, height] of [
    [32, 320, 568],
    [16, 568, 320],
  ] as const) {
    await device.send('Page.setFontSizes', { fontSizes: { standard } })
    await igor.setViewportSize({ width, height })
    await expect
      .poll(() => withinReach(igor), `${width} wide`)
      .toEqual(['Аудиозвонок', 'Открыть чат', 'Развернуть карточку заявки', 'Я на месте'])
  }
  await igor.setViewportSize({ width: 667, height: 375 })
  const folded = card(igor).filter({ has: igor.getByRole('button', { name: 'Развернуть' }) })
  await expect(folded.getByRole('button', { name: 'Я на месте' })).toBeInViewport({ ratio: 1 })
  for (const latitude of [54.7396, 54.7392]) await isAt(latitude)
  await isAt(54.71)
  await expect(guidance(igor)).toContainText('140 м')
  const tell = igor.getByRole('dialog').getByRole('button', { name: 'Я на месте' })
  await arriveAt(igor, [54.71, 20.51], tell)
  await expect(tell).toBeInViewport({ ratio: 1 })
  await tell.click()
  await expect(igor.getByText(/Переходим в чат/)).toBeVisible()
  const { requests } = await service.state()
  expect(requests.find(({ id }) => id === requestId)).toMatchObject({ notified_helper_arrived: true })
})

test('on the way to Anna Igor reads who has called off, and only at its end who else waits', async ({
  openAs,
  service,
}) => {
  const sergeys = await findHelper(service, 'igor', 'sergey')
  const { requestId, igor } = await setOut(service, openAs)
  await findHelper(service, 'igor', 'olga')
  await take(service, 'sergey', `/help-requests/${sergeys.requestId}/cancel`, { reason: 'Завелась сама' })
  await expect(igor.getByText('Заявка отменена: Сергей Кравцов')).toBeVisible()

  await card(igor).getByRole('button', { name: 'Я на месте' }).click()
  await igor.getByRole('button', { name: 'Отлично' }).click(afterALook)
  await expect(igor).toHaveURL(`/chat/${requestId}`)
  await expect(igor.getByRole('dialog', { name: 'Ваш отклик принят!' })).toContainText('Ольга')
})

test('who presses twice to be guided does not say that they are there', async ({ openAs, service }) => {
  const { requestId } = await findHelper(service)
  await take(service, 'igor', `/help-requests/${requestId}/start-route`)
  const igor = await openAs('igor', '/map')
  await igor.context().setGeolocation({ latitude: 54.74, longitude: 20.5078, accuracy: 8 })
  await card(igor).getByRole('button', { name: 'Маршрут' }).dblclick({ delay: 100 })
  await expect(guidance(igor)).toContainText(/\d мин/)
  expect(await service.countReceived({ path: `/api/v1/help-requests/${requestId}/arrive` })).toBe(0)
})

test('who presses again while the way takes long does not say that they are there either', async ({
  openAs,
  service,
}) => {
  const { requestId } = await findHelper(service)
  await take(service, 'igor', `/help-requests/${requestId}/start-route`)
  const igor = await openAs('igor', '/map')
  await igor.context().setGeolocation({ latitude: 54.74, longitude: 20.5078, accuracy: 8 })
  const way = card(igor).getByRole('button', { name: 'Маршрут' })
  const answer = await service.fault({ path: `/api/v1/help-requests/${requestId}`, hold: true, times: 0 })
  const { x, y } = (await way.boundingBox())!
  await way.click()
  await igor.mouse.click(x + 20, y + 20, { delay: 800 })
  await answer()
  await expect(guidance(igor)).toContainText(/\d мин/)
  expect(await service.countReceived({ path: `/api/v1/help-requests/${requestId}/arrive` })).toBe(0)
})

test('Anna calls off the help that is on its way, and Igor reads why', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/409/)
  const { requestId, igor } = await setOut(service, openAs)
  const anna = await openAs('anna', `/chat/${requestId}`)
  await anna.getByRole('button', { name: 'Открыть заявку' }).click()
  await anna.getByRole('button', { name: 'Отменить', exact: true }).click()
  const dialog = anna.getByRole('dialog')
  await dialog.getByLabel('Или введите свою причину').fill('Завелась')
  const body = { success: false, message: 'Помощник уже рядом' }
  await service.fault({ path: '/api/v1/help-requests/*/cancel', status: 409, body })
  const cancel = dialog.getByRole('button', { name: 'Подтвердить отмену' })
  await cancel.click()
  await expect(dialog.getByRole('alert')).toHaveText('Помощник уже рядом')
  await cancel.click()
  await expect(anna.getByText('Чат закрыт')).toBeVisible()
  await expect(igor.getByText('Завелась')).toBeVisible()
  await expect(card(igor)).toBeHidden()
  await expect(guidance(igor)).toBeHidden()
})

test('whoever is guided to an open request hears who has chosen them, and that another goes there', async ({
  openAs,
  service,
}) => {
  const requestId = await askForHelp(service, 'anna')
  const responseId = await offerHelp(service, 'olga', requestId)
  const igor = await openAs('igor', '/map')
  await igor.context().setGeolocation({ latitude: 54.72, longitude: 20.5078, accuracy: 8 })
  await annasSign(igor).press('Enter')
  await igor.getByRole('button', { name: 'Маршрут' }).click()
  await igor.getByRole('button', { name: 'Kivrel Навигатор' }).click()
  await expect(guidance(igor)).toContainText(/\d мин/)
  await findHelper(service, 'igor', 'sergey')
  const chosen = igor.getByRole('dialog', { name: 'Ваш отклик принят!' })
  await expect(chosen).toContainText('Сергей')
  await chosen.getByRole('button', { name: 'Позже' }).click(afterALook)
  await expect(guidance(igor)).toBeVisible()
  await take(service, 'anna', `/responses/${responseId}/accept`)
  await expect(igor.getByText('Водителю уже помогает другой')).toBeVisible()
  await expect(guidance(igor)).toBeHidden()
})

test('Igor is guided to the place that Anna has sent him, also once he has told her that he is coming', async ({
  openAs,
  service,
}) => {
  const { requestId } = await findHelper(service)
  const { chats } = await service.state()
  const { id } = chats.find(chat => chat.help_request_id === requestId)!
  const place = { latitude: 54.7155, longitude: 20.5078 }
  await take(service, 'anna', `/chats/${id}/messages`, { ...place, message_type: 'location', content: '📍' })
  const igor = await openAs('igor', `/chat/${requestId}`)
  await igor.context().setGeolocation({ latitude: 54.74, longitude: 20.5078, accuracy: 8 })
  const isGuidedThere = async () => {
    await expect(guidance(igor)).toContainText(/\d мин/)
    await expect.poll(async () => (await routeOf(igor)).geometry.at(-1)![0]).toBeCloseTo(place.latitude, 3)
  }
  await igor.getByRole('link', { name: 'Геопозиция' }).click()
  await isGuidedThere()
  await igor.getByRole('link', { name: /^Анна Соколова .* ждёт вас/ }).click()
  await igor.getByRole('button', { name: 'Я в пути' }).last().click()
  await igor.getByRole('button', { name: 'Навигатор' }).click()
  await isGuidedThere()
  await expect(card(igor).getByRole('button', { name: 'Я на месте' })).toBeVisible()
})
