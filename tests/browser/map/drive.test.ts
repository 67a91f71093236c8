import type { Page } from '@playwright/test'
import { connected } from '../connected'
import { expect, test } from '../fixtures'
import { findHelper, take } from '../requestSteps'

/** Anna waits here. */
test.use({ permissions: ['geolocation'], geolocation: { latitude: 54.71, longitude: 20.51, accuracy: 10 } })

const helperOn = (page: Page) => page.getByRole('button', { name: /^Игорь Мельников: / })

/** Where the marker and the end of its line are in each picture of the next two seconds. */
const watchDrive = (page: Page) =>
  helperOn(page).evaluate(async marker => {
    const line = document.querySelector('.drive-line')!
    const pictures: { marker: number; line: number }[] = []
    for (const end = Date.now() + 2000; Date.now() < end; await new Promise(requestAnimationFrame)) {
      const { top, height } = marker.getBoundingClientRect()
      pictures.push({ marker: top + height / 2, line: line.getBoundingClientRect().top })
    }
    return pictures
  })

test('Anna follows her helper on the map until he turns out not to come @desktop', async ({
  openAs,
  service,
}) => {
  const { requestId } = await findHelper(service)
  const igor = await openAs('igor', '/my-responses')
  const igorIsAt = (latitude: number) =>
    igor.context().setGeolocation({ latitude, longitude: 20.5, accuracy: 8 })
  await igorIsAt(54.74)
  await igor.getByRole('link', { name: 'Сел аккумулятор' }).click()
  await igor.getByRole('button', { name: 'Я в пути' }).last().click()

  const anna = await openAs('anna', `/my-requests?request=${requestId}`)
  await expect(anna.getByRole('progressbar')).toBeVisible()
  await anna.getByRole('button', { name: 'На карте' }).click()
  await expect(anna).toHaveURL('/map')
  await expect(helperOn(anna)).toHaveText(/5 мин/)
  await expect(anna.locator('.drive-line')).toBeVisible()

  await helperOn(anna).hover() // once the map has come to rest
  const watched = watchDrive(anna)
  await igorIsAt(54.732)
  const pictures = await watched
  const steps = pictures.map(({ marker }, i) => Math.abs(marker - pictures[Math.max(i - 1, 0)]!.marker))
  const way = steps.reduce((sum, step) => sum + step)
  expect(way, 'the marker comes nearer').toBeGreaterThan(20)
  expect(Math.max(...steps), 'and never jumps').toBeLessThan(way / 2)
  const gaps = pictures.map(({ marker, line }) => Math.abs(marker - line))
  expect(Math.max(...gaps), 'and its line goes with it').toBeLessThan(5)
  await expect(helperOn(anna)).toHaveText(/4 мин/)

  await igor.context().close()
  await anna.clock.install()
  await anna.clock.fastForward('02:00')
  await expect(helperOn(anna)).toContainText(/Нет сигнала с \d\d:\d\d/)
  await service.change('requests', requestId, { status: 'active', en_route: false })
  await service.emit('anna', 'notification', { type: 'helper_noshow' })
  await expect(anna.getByText(/Нет сигнала с/)).toBeHidden()
})

test('the map finds the helper by itself, and lets them go when the help has ended unheard', async ({
  openAs,
  service,
}) => {
  // An earlier help that Anna has forgotten to confirm is not in the way.
  const earlier = await findHelper(service, 'sergey')
  for (const step of ['start-route', 'mark-done'])
    await take(service, 'sergey', `/help-requests/${earlier.requestId}/${step}`)
  const { requestId } = await findHelper(service)
  const drive = (latitude: number) =>
    take(service, 'igor', '/location/update', { latitude, longitude: 20.51, accuracy: 8, source: 'gps' })
  await drive(54.74)
  const anna = await openAs('anna', '/map')
  await connected(service, 'anna')
  await take(service, 'igor', `/help-requests/${requestId}/start-route`)
  await drive(54.735)
  await helperOn(anna).click()
  const card = anna.getByRole('region', { name: /^Игорь Мельников: / })
  await expect(card).toContainText('2,8 км')

  // Nonsense and other people's drives change nothing.
  const helpRequestId = crypto.randomUUID()
  await service.emit('anna', 'helper:location_update', {
    helpRequestId: requestId,
    latitude: 0,
    longitude: 0,
  })
  await service.emit('anna', 'helper:location_update', { helpRequestId, latitude: 54.8, longitude: 20.5 })
  await expect(card).toContainText('2,8 км')
  await take(service, 'igor', `/help-requests/${requestId}/arrive`)
  await anna.waitForURL('**/chat/*') // where the two go on talking
  await anna.goBack()
  await expect(helperOn(anna)).toHaveText(/На месте/)

  await service.sockets('refuse', 'anna')
  await service.sockets('cut', 'anna')
  await take(service, 'anna', `/help-requests/${requestId}/complete`)
  await service.sockets('accept', 'anna')
  await expect(helperOn(anna)).toBeHidden()
  await expect(anna).toHaveURL('/map')
})

test('whoever has asked for somebody far away sees the helper drive there', async ({ openAs, service }) => {
  const { requestId } = await findHelper(service)
  await take(service, 'igor', `/help-requests/${requestId}/start-route`)
  const anna = await openAs('anna')
  await anna.context().setGeolocation({ latitude: 54.69, longitude: 25.28, accuracy: 15 })
  await anna.goto('/map')
  await expect(helperOn(anna)).toBeInViewport()
  await expect(anna.getByRole('button', { name: 'Аккумулятор, 700 ₽' })).toBeInViewport()
})
