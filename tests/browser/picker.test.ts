import { expect, test } from './fixtures'
import { stopTime } from './letPass'

test.use({ client: 'parts' })

declare global {
  /** Of the form around the map. */
  var place: { lat: number; lon: number }
}

test('a place is picked on a map that needs no internet', async ({ page }) => {
  await page.clock.install()
  await page.goto('/tests/browser/picker.html')
  const map = page.getByRole('region', { name: 'Карта для выбора места' })
  const pin = map.locator('.location-picker-pin')
  const picked = () => page.evaluate(() => ({ ...place }))

  const tile = map.locator('.leaflet-tile-loaded').first()
  await expect(tile).toBeVisible()
  expect(await tile.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(256)
  await expect(pin).toBeHidden()

  // From afar nobody hits a place: a tap only brings the map nearer, and quick ones that were meant for that pick nothing.
  await stopTime(page)
  for (const pause of [1000, 1000, 100, 300, 1000]) {
    await map.click({ position: { x: 300, y: 100 } })
    await page.clock.runFor(pause)
    await expect(pin).toBeHidden()
  }
  await map.click({ position: { x: 300, y: 100 } })
  await expect(pin).toBeVisible()
  await page.clock.runFor(1000)
  await page.clock.resume()
  const { lat, lon } = await picked()
  // North-east of the middle of Moscow, where the map begins.
  expect(lat).toBeGreaterThan(55.76)
  expect(lon).toBeGreaterThan(37.62)

  // A place that the form gives is shown from near, and east of the date line the world begins anew.
  await page.evaluate(() => Object.assign(place, { lat: 66, lon: 179.999 }))
  await expect(async () => {
    await map.click({ position: { x: 350, y: 140 } })
    expect((await picked()).lon).toBeLessThan(-179.9)
  }).toPass()
})
