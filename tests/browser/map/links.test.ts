import { expect, test } from '../fixtures'
import { take } from '../requestSteps'
import { guidance } from './mapSteps'

test.use({ permissions: ['geolocation'], geolocation: { latitude: 54.71, longitude: 20.51, accuracy: 8 } })

test('the map opens at what its address asks for', async ({ page, signIn, service }) => {
  const [latitude, longitude] = [54.75, 20.6]
  const jam = {
    event_type: 'traffic_jam',
    latitude,
    longitude,
    description: 'Стоим у моста',
    severity: 'medium',
  }
  const { event } = await take<{ event: { id: string } }>(service, 'anna', '/map-events', jam)
  await signIn(page, 'igor')
  const place = `lat=${latitude}&lng=${longitude}`

  // On a bad line the map itself comes late.
  await page.clock.install()
  let letCome = () => {}
  const isLate = new Promise<void>(resolve => (letCome = resolve))
  await page.route(/OpenStreetMapWidget.*js/, route => isLate.then(() => route.continue()))
  const mapIsAsked = page.waitForRequest(/OpenStreetMapWidget.*js/)
  await page.goto(`/map?${place}&eventId=${event.id}`)
  await mapIsAsked
  await page.clock.fastForward('00:08')
  letCome()
  await expect(page.getByRole('dialog')).toContainText('Стоим у моста')

  await page.goto('/map?navq=советский%2043')
  await expect(page.getByRole('button', { name: 'Советский проспект, 43' })).toBeVisible()
  await expect(page).toHaveURL('/map')

  await page.goto(`/map?${place}&nav=1&name=Дом`)
  await expect(guidance(page)).toContainText(/\d мин/)
  // A reload goes on with this drive, and begins none anew.
  await expect(page).toHaveURL('/map')
})

test('an address that makes no sense opens the map where people are', async ({ page, signIn }) => {
  await signIn(page, 'igor')
  await page.goto('/map?lat=north&lng&zoom=near&nav=1&eventId=&person=nobody&navq=x')
  await expect(page.getByRole('button', { name: /^Вы здесь/ })).toBeInViewport()
})

test('a link to an event that is over leads to the map all the same', async ({ openAs, allowErrors }) => {
  allowErrors(/404|API request failed/)
  const page = await openAs('igor', '/map?lat=54.75&lng=20.6&eventId=00000000-0000-4000-8000-000000000099')
  await expect(page.getByText('Этого события больше нет')).toBeVisible()
  await expect(page.getByRole('dialog')).toBeHidden()
})
