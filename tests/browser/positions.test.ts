import type { Page } from '@playwright/test'
import type { LocationFix } from '../../src/location/locationFix'
import type { smartGeolocation } from '../../src/location/smartGeolocation'
import { expect, test } from './fixtures'
import { pretendToBeAPhone } from './nativeShell'

test.use({ client: 'parts' })

declare global {
  var positions: typeof smartGeolocation
  var heard: LocationFix[]
}

/** Opens a page that holds nothing but the position service, and subscribes to it. */
async function openPositions(page: Page) {
  await page.goto('/tests/browser/serverLayer.html')
  await page.evaluate(async module => {
    globalThis.positions = (await import(module)).smartGeolocation
    globalThis.heard = []
    await positions.subscribeRealtime(fix => heard.push(fix))
  }, '/src/location/smartGeolocation.js')
  return {
    locate: () => page.evaluate(() => positions.getLocation()),
    heard: () => page.evaluate(() => heard),
  }
}

const here = { latitude: 59.94, longitude: 30.31, accuracy: 20 }

test('a browser tells where it is, and later where it was', async ({ page, context }) => {
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation(here)
  const { locate, heard } = await openPositions(page)
  expect(await locate()).toMatchObject({ lat: 59.94, lon: 30.31, source: 'web', confidence: 90 })

  await context.setGeolocation({ ...here, latitude: 59.95 })
  await expect.poll(async () => (await heard()).at(-1)).toMatchObject({ lat: 59.95, isMoving: true })

  await context.clearPermissions()
  // Some browsers go on telling the last place for some seconds.
  await expect.poll(async () => (await locate())?.source, { timeout: 15_000 }).toBe('cached')
  const { lat, timestamp } = await page.evaluate(() => JSON.parse(localStorage.geo_cache))
  expect(await locate()).toMatchObject({ lat, timestamp, source: 'cached' })
  await page.evaluate(() => localStorage.removeItem('geo_cache'))
  expect(await locate()).toMatchObject({ source: 'default', confidence: 5 })
  expect(await page.evaluate(() => positions.getCurrentPosition().catch(String))).toBe(
    'Error: Geolocation unavailable',
  )
})

test('a phone’s forged places go nowhere', async ({ page, context, service }) => {
  const forged = { ...here, source: 'gps', isSpoofed: true }
  await pretendToBeAPhone(context, service, { SmartLocation: { getLocation: forged } })
  const { locate, heard } = await openPositions(page)
  expect(await locate()).toBe(null)
  await page.evaluate(
    ([forged, measured]) => {
      tellNative('SmartLocation.location', forged)
      tellNative('SmartLocation.location', measured)
    },
    [forged, { ...forged, isSpoofed: false, latitude: 59.95 }],
  )
  expect(await heard()).toMatchObject([{ lat: 59.95, source: 'gps', fromNativePlugin: true }])
  expect((await page.evaluate(() => positions.runDiagnostics())).summary.anomalies).toEqual(['spoof_blocked'])
})
