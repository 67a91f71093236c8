import { expect, test } from '../fixtures'
import { pressPlace } from './mapSteps'

test.use({
  permissions: ['geolocation'],
  geolocation: { latitude: 54.7104, longitude: 20.5101, accuracy: 8 },
})

test('the map that turns with drivers is loaded only when somebody drives, in whatever colours', async ({
  page,
  signIn,
}) => {
  await page.emulateMedia({ forcedColors: 'active' })
  const loaded: string[] = []
  page.on('request', request => loaded.push(request.url()))
  const isLoaded = () => loaded.some(url => /maplibre|CameraRenderer/.test(url))

  await signIn(page, 'igor')
  await page.goto('/map')
  await pressPlace(page, { x: 120, y: 560 })
  await page.getByRole('button', { name: 'Проложить маршрут' }).click()
  const go = page.getByRole('button', { name: 'Поехали!' })
  await expect(go).toBeVisible()
  expect(isLoaded()).toBe(false)

  await go.click()
  await expect(page.getByRole('region', { name: 'Карта активного маршрута' })).toBeVisible()
  const driver = page.getByRole('img', { name: 'Ваше положение на маршруте' })
  // A busy machine without a graphics card draws the first picture for half a minute.
  await expect(driver).toBeVisible({ timeout: 60_000 })
  expect(isLoaded()).toBe(true)
})
