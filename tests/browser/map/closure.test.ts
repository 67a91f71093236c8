import { expect, test } from '../fixtures'
import { take } from '../requestSteps'
import { guidance, routeOf } from './mapSteps'

test.use({
  permissions: ['geolocation'],
  geolocation: { latitude: 54.7104, longitude: 20.5101, accuracy: 8 },
})

test('Igor is led around a road that others find closed', async ({ page, signIn, service }) => {
  await signIn(page, 'igor')
  await page.goto('/map?lat=54.7035&lng=20.529&nav=1')
  await expect(guidance(page)).toContainText(/Поверните/)

  const { geometry } = await routeOf(page)
  const [, , corner, next] = geometry
  const [latitude, longitude] = [0, 1].map(axis => (corner![axis]! + next![axis]!) / 2)
  const closure = { event_type: 'road_closed', description: null, severity: 'medium', latitude, longitude }
  const { event } = await take<{ event: { id: string } }>(service, 'olga', '/map-events', closure)
  await expect(guidance(page)).toContainText('Сообщено о перекрытии впереди')

  await take(service, 'dmitry', `/map-events/${event.id}/vote`, { vote_type: 'confirm' })
  await expect(guidance(page)).toContainText(/Впереди перекрыто/)
  expect((await routeOf(page)).geometry).not.toContainEqual(corner)
})
