import type { Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import { pretendToBeAPhone } from '../nativeShell'

const PICTURES = '/tiles/*/*/*.png'
const SATELLITE = '/satellite/*/*/*/*/*/*/*/*/*'

test.beforeEach(async ({ page, signIn, allowErrors }) => {
  allowErrors(/ERR_INTERNET_DISCONNECTED|ERR_NETWORK|status of 503|Network Error|socket\.io/)
  await signIn(page, 'anna')
  await page.emulateMedia({ reducedMotion: 'reduce' })
})

/** How much of the map shows pictures, in percent, and from where the nearest of them are. */
const shown = (page: Page) =>
  page.locator('#osm-map').evaluate(map => {
    const area = map.getBoundingClientRect()
    const pictures = [...map.querySelectorAll<HTMLImageElement>('.leaflet-tile-pane img')]
      .filter(picture => picture.complete && picture.naturalWidth > 1)
      .filter(picture => picture.checkVisibility({ visibilityProperty: true, opacityProperty: true }))
      .map(picture => picture.getBoundingClientRect())
    const points = Array.from({ length: 400 }, (_, n) => ({
      x: area.left + (area.width * ((n % 20) + 0.5)) / 20,
      y: area.top + (area.height * (Math.floor(n / 20) + 0.5)) / 20,
    }))
    const covered = points.filter(({ x, y }) =>
      pictures.some(({ left, right, top, bottom }) => x >= left && x <= right && y >= top && y <= bottom),
    )
    return covered.length / 4
  })

/** The map takes no second step before it has ended the first. */
async function zoom(page: Page, key: '+' | '-', reached: number) {
  await page.locator('#osm-map').press(key)
  const saved = () => page.evaluate(() => JSON.parse(localStorage.getItem('osm_state') ?? '{}').zoom)
  await expect.poll(saved).toBe(reached)
  await expect(page.locator('.leaflet-zoom-anim')).toHaveCount(0)
}

test('without a network the map keeps what it has shown, and goes on by itself afterwards', async ({
  page,
  context,
}) => {
  await page.goto('/map')
  await expect.poll(() => shown(page)).toBe(100)
  const coarse = page.locator('[data-kivrel-approximate]')

  await context.setOffline(true)
  await zoom(page, '+', 13)
  await expect(coarse.first()).toBeVisible()
  await expect.poll(() => shown(page)).toBe(100)
  await zoom(page, '-', 12)
  await expect(coarse).toHaveCount(0)
  await expect.poll(() => shown(page)).toBe(100)
  await zoom(page, '-', 11)
  // The middle was there; all around it nothing was.
  await expect.poll(() => shown(page)).toBeGreaterThan(20)

  await context.setOffline(false)
  await expect.poll(() => shown(page)).toBe(100)
})

/** How many pictures a phone has kept. */
const countKept = (page: Page) =>
  page.evaluate(async () => {
    const names = await caches.keys()
    const kept = await Promise.all(names.map(async name => (await caches.open(name)).keys()))
    return kept.flat().length
  })

test('a phone shows the streets that it has kept', async ({ page, context, service }) => {
  await pretendToBeAPhone(context, service, {})
  await page.goto('/map')
  await expect.poll(() => shown(page)).toBe(100)
  // It keeps them one by one, after it has shown them.
  const pictures = await page.locator('.leaflet-tile-pane img').count()
  await expect.poll(() => countKept(page)).toBe(pictures)

  await service.fault({ path: PICTURES, status: 503, times: 0 })
  await page.reload()
  await expect.poll(() => shown(page)).toBe(100)
  await expect(page.locator('[data-kivrel-approximate]')).toHaveCount(0)
  await zoom(page, '+', 13)
  await expect(page.locator('[data-kivrel-approximate]').first()).toBeVisible()
  await expect.poll(() => shown(page)).toBe(100)
})

test('the streets come in place of pictures that nobody can load', async ({ page, service }) => {
  await page.addInitScript(() => localStorage.setItem('tarvex_map_theme', 'satellite'))
  await service.fault({ path: SATELLITE, status: 503, times: 0 })
  await page.goto('/map')
  await expect.poll(() => shown(page)).toBe(100)
  await expect(page.getByRole('link', { name: 'OpenStreetMap contributors' })).toBeVisible()
  expect(await page.evaluate(() => localStorage.getItem('tarvex_map_theme'))).toBe('satellite')
})

test('the map stays in sight when the clock of the device is set back', async ({ page }) => {
  await page.clock.install()
  await page.goto('/map')
  await expect.poll(() => shown(page)).toBe(100)
  const pictures = page.locator('.leaflet-tile-pane img')
  const before = await pictures.count()
  await page.clock.setSystemTime(Date.now() - 3 * 3_600_000)
  await page.locator('#osm-map').press('ArrowDown')
  await expect(pictures.nth(before)).toHaveCSS('opacity', '1')
  expect(await shown(page)).toBe(100)
})

test('day and night are the same pictures', async ({ page }) => {
  // Otherwise a light application has a dark map at night.
  await page.addInitScript(() => localStorage.setItem('tarvex_auto_night_mode', 'false'))
  await page.goto('/map')
  await expect.poll(() => shown(page)).toBe(100)
  const pictures = page.locator('.map-tiles')
  await expect(pictures).toHaveCSS('filter', 'none')
  const before = await pictures.locator('img').first().elementHandle()
  await page.emulateMedia({ colorScheme: 'dark' })
  await expect(pictures).toHaveCSS('filter', /invert/)
  expect(await before!.evaluate(picture => picture.isConnected)).toBe(true)
})

test('an address leads to its place, and no nearer than there are streets', async ({ page }) => {
  await page.goto('/map?lat=54.75&lng=20.48&zoom=50')
  const view = () => page.evaluate(() => localStorage.getItem('osm_state'))
  await expect.poll(view).toMatch(/\[54\.7[45]\d*,20\.4[78]\d*\],"zoom":19/)
  await expect.poll(() => shown(page)).toBe(100)
})
