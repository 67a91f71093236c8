import { expect, test } from '../fixtures'
import { take } from '../requestSteps'

test.use({
  permissions: ['geolocation'],
  geolocation: { latitude: 54.7104, longitude: 20.5101, accuracy: 8 },
})

test('Igor is led around a road that others find closed', async ({ page, signIn, service }) => {
  await signIn(page, 'igor')
  await page.goto('/map?lat=54.7035&lng=20.529&nav=1')
  const guidance = page.getByRole('region', { name: 'Ведение по маршруту' })
  await expect(guidance).toContainText(/Поверните/)

  const routeOf = () =>
    page.evaluate(
      () => JSON.parse(localStorage.tarvex_navigation_route_cache_v3).route.geometry as [number, number][],
    )
  const [, , corner, next] = await routeOf()
  const [latitude, longitude] = [0, 1].map(axis => (corner![axis]! + next![axis]!) / 2)
  const closure = { event_type: 'road_closed', description: null, severity: 'medium', latitude, longitude }
  const { event } = await take<{ event: { id: string } }>(service, 'olga', '/map-events', closure)
  await expect(guidance).toContainText('Сообщено о перекрытии впереди')

  await take(service, 'dmitry', `/map-events/${event.id}/vote`, { vote_type: 'confirm' })
  await expect(guidance).toContainText(/Впереди перекрыто/)
  expect(await routeOf()).not.toContainEqual(corner)
})
