import type { Locator, Page } from '@playwright/test'
import { idOf } from '../../../local-service/demo'
import { askForHelp, findHelper, offerHelp, take } from '../requestSteps'
import { expect } from '../fixtures'
import { guidance } from '../map/mapSteps'
import { hangUp, key, test } from './callSteps'

test.use({
  permissions: ['microphone', 'camera', 'geolocation'],
  geolocation: { latitude: 54.71, longitude: 20.51, accuracy: 10 },
})

/** Whom this button calls, and about what. */
async function calledBy(button: Locator) {
  const dialled = button.page().waitForRequest('**/calls/initiate')
  await button.click()
  const call = (await dialled).postDataJSON() as object
  await hangUp(button.page())
  return call
}
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

test('who waits reaches whoever comes from the chat, by a call returned and from the map', async ({
  openReachable,
  service,
}) => {
  const { requestId } = await findHelper(service)
  const place = { latitude: 54.735, longitude: 20.51, accuracy: 8, source: 'gps' }
  await take(service, 'igor', `/help-requests/${requestId}/start-route`)
  await take(service, 'igor', '/location/update', place)
  const anna = await openReachable('anna', `/chat/${requestId}`)
  const igor = { targetUserId: idOf('igor'), helpRequestId: requestId }

  expect(await calledBy(press(anna, 'Голосовой звонок'))).toMatchObject({ ...igor, callType: 'audio' })
  await press(anna, 'Меню чата').click()
  const video = anna.getByRole('menuitem', { name: 'Видеозвонок' })
  expect(await calledBy(video)).toMatchObject({ ...igor, callType: 'video' })
  expect(await calledBy(press(anna, 'Перезвонить').last())).toMatchObject({ ...igor, callType: 'video' })

  await anna.goto('/map')
  await anna.getByRole('button', { name: /^Игорь Мельников: / }).click()
  expect(await calledBy(press(anna, 'Звонок'))).toMatchObject({ ...igor, callType: 'audio' })
})

test('whoever is called while they drive sees where to turn, and can answer', async ({
  openReachable,
  service,
}) => {
  const { requestId } = await findHelper(service)
  await take(service, 'igor', `/help-requests/${requestId}/start-route`)
  const ownRequest = await askForHelp(service, 'igor')
  const igor = await openReachable('igor', '/map')
  await igor.context().setGeolocation({ latitude: 54.74, longitude: 20.5078, accuracy: 8 })
  await press(igor, 'Маршрут').click()
  await expect(guidance(igor)).toContainText(/\d мин/)
  await take(service, 'anna', '/calls/initiate', { targetUserId: idOf('igor'), callType: 'audio' })
  await expect(key(igor, 'Ответить на')).toBeVisible()

  const isUncovered = (part: Locator) =>
    part.evaluate(element => {
      const { x, y, width, height } = element.getBoundingClientRect()
      return element.contains(document.elementFromPoint(x + width / 2, y + height / 2))
    })
  await expect.poll(() => isUncovered(key(igor, 'Ответить на'))).toBe(true)
  expect(await isUncovered(igor.locator('.turn-sign'))).toBe(true)
  // News that comes meanwhile waits behind the call.
  await offerHelp(service, 'olga', ownRequest)
  await expect(igor.getByRole('dialog', { name: 'Новый отклик' })).toBeAttached()
  // On their side the sign stands beside the map.
  for (const [device, width, height] of [
    ['tablet', 1024, 768],
    ['phone', 667, 375],
  ] as const) {
    await igor.setViewportSize({ width, height })
    await expect.poll(() => isUncovered(key(igor, 'Ответить на')), `on a ${device}`).toBe(true)
    await expect.poll(() => isUncovered(igor.locator('.turn-sign')), `on a ${device}`).toBe(true)
  }
  // What it opens would lie behind the call.
  expect(await isUncovered(press(igor, 'Я на месте'))).toBe(false)
})
