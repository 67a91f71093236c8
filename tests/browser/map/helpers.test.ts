import type { Page } from '@playwright/test'
import { connected } from '../connected'
import { expect, test } from '../fixtures'
import { take } from '../requestSteps'
import type { TestService } from '../service'

const there = { latitude: 54.713, longitude: 20.506, accuracy: 8, source: 'gps' }

/** Igor tells where he is: so many metres further north than at first. */
const drive = (service: TestService, meters: number, timestamp = Date.now()) =>
  take(service, 'igor', '/location/update', {
    ...there,
    latitude: there.latitude + meters / 111_195,
    timestamp,
  })

async function openMap(openAs: (person: 'anna', path: string) => Promise<Page>, service: TestService) {
  const map = await openAs('anna', '/map')
  await connected(service, 'anna')
  const igor = map.getByRole('button', { name: /^Помощник Игорь/ })
  await expect(igor).toBeInViewport()
  return { map, igor }
}

test('helpers drive over the map, go, come back and hide', async ({ openAs, service }) => {
  const { map, igor } = await openMap(openAs, service)
  const { id: helperId } = (await service.session('igor')).user

  const places = igor.evaluate(async marker => {
    const seen = new Set<number>()
    for (let frame = 0; frame < 600 && seen.size < 5; frame++) {
      await new Promise(requestAnimationFrame)
      seen.add(marker.getBoundingClientRect().top)
    }
    return seen.size
  })
  await drive(service, 0)
  await drive(service, 175, Date.now() + 3000)
  expect(await places, 'places on the way').toBe(5)

  await service.emit('anna', 'helper:went_offline', { helperId })
  await expect(igor).toHaveAccessibleName('Помощник Игорь, офлайн')
  await drive(service, 190, Date.now() + 4000)
  await expect(igor).toHaveAccessibleName('Помощник Игорь, онлайн')

  await service.emit('anna', 'map:helper_hidden', { helperId })
  await expect(igor).toHaveCount(0)
  await expect(map.getByRole('button', { name: /^Помощник Дмитрий/ })).toBeVisible()
})

test('a helper who is pressed says how sure their place is, and the map goes with them', async ({
  openAs,
  service,
}) => {
  const { map, igor } = await openMap(openAs, service)
  const watching = async () =>
    (await service.received({ kind: 'socket' })).flatMap(
      ({ event }) => /helper:(\w+)_watching/.exec(event ?? '')?.[1] ?? [],
    )
  await igor.focus()
  await map.keyboard.press('Enter')
  const card = map.getByRole('region', { name: 'Помощник Игорь, онлайн' })
  await expect(card).toContainText('сигнал')
  await expect(card).toContainText('Источник')
  await expect.poll(watching).toEqual(['start'])

  await drive(service, 5_000)
  await expect(igor, 'far beyond what the map has shown').toBeInViewport()
  await expect(card).toContainText('GPS-сигнал')

  const area = (await map.locator('#osm-map').boundingBox())!
  await map.mouse.move(area.x + 20, area.y + 150)
  await map.mouse.down()
  await map.mouse.move(area.x + 80, area.y + 190, { steps: 5 })
  await map.mouse.up()
  await expect.poll(watching).toEqual(['start', 'stop'])

  await card.getByRole('button', { name: 'Профиль' }).click()
  await expect(map).toHaveURL(/\/user\//)
})

test('a double tap on a helper opens their card, and presses nothing in it', async ({ openAs, service }) => {
  const { map, igor } = await openMap(openAs, service)
  const { x, y, width, height } = (await igor.boundingBox())!
  await map.mouse.click(x + width / 2, y + height / 2)
  await map.mouse.click(x + width / 2, y + height / 2, { delay: 300 })
  await expect(map.getByRole('region', { name: 'Помощник Игорь, онлайн' })).toBeVisible()
  await expect(map).toHaveURL('/map')
})

test('nonsense on the live connection leaves the map as it is', async ({ openAs, service }) => {
  const { igor } = await openMap(openAs, service)
  const helperId = (await service.session('igor')).user.id
  const nonsense = [
    { helperId },
    { helperId, latitude: 0, longitude: 0 },
    { helperId, latitude: 'north', longitude: null },
    { helperId, latitude: 54.8, longitude: 20.5, isSpoofed: true },
    { helperId: crypto.randomUUID(), ...there },
    { ...there },
  ]
  for (const payload of nonsense) await service.emit('anna', 'helpers:position_update', payload)
  await service.emit('anna', 'helper:status_changed', null)
  await service.emit('anna', 'helper:went_offline', { helperId })
  await expect(igor, 'and whatever comes after it still counts').toHaveAccessibleName(/офлайн/)
  await expect(igor).toBeInViewport()
})

test('a map without helpers says why', async ({ openAs, service, allowErrors }) => {
  allowErrors(/available-helpers/, /API request failed/)
  await service.fault({ path: '/api/v1/users/available-helpers', status: 500, times: 0 })
  const map = await openAs('anna', '/map')
  await expect(map.getByText('Не удалось проверить помощников')).toBeVisible()
})
