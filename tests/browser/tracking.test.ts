import type { Page } from '@playwright/test'
import type { backgroundLocation } from '../../src/location/backgroundLocation'
import { connected } from './connected'
import { expect, test } from './road'
import type { TestService } from './service'

declare global {
  var runtime: typeof backgroundLocation
}

const here = { latitude: 54.71, longitude: 20.51, accuracy: 20 }
test.use({ permissions: ['geolocation'], geolocation: here })

async function load(page: Page) {
  await page.evaluate(async module => {
    await road.auth.checkAuth()
    globalThis.runtime = (await import(module)).backgroundLocation
  }, '/src/location/backgroundLocation.ts')
}
const positions = (service: TestService) => service.received({ path: '/api/v1/location/update' })

/** How many positions arrive in so many seconds. */
async function arriving(page: Page, service: TestService, seconds: number) {
  await service.forgetReceived()
  await page.waitForTimeout(seconds * 1000)
  return (await positions(service)).length
}

test('positions come at once, often on the road, and never after a sign-out', async ({
  openRoad,
  service,
  context,
}) => {
  test.slow()
  const page = await openRoad()
  await load(page)
  expect(await page.evaluate(() => runtime.start())).toMatchObject({ success: true, mode: 'web' })
  await expect.poll(async () => (await positions(service)).length).toBe(1)
  expect((await positions(service))[0]!.body).toMatchObject({ latitude: 54.71 })
  expect(await arriving(page, service, 4), 'standing').toBe(0)

  // A renewed token changes nothing.
  await page.evaluate(() => road.auth.doRefreshToken())
  expect(await page.evaluate(() => runtime.isLocationSessionReady(road.auth.token))).toBe(true)
  await context.setGeolocation({ ...here, latitude: 54.72 })
  await expect.poll(async () => (await positions(service)).at(-1)?.body).toMatchObject({ latitude: 54.72 })

  await page.evaluate(() => road.auth.logout())
  expect(await arriving(page, service, 3), 'signed out').toBe(0)
  expect(await page.evaluate(() => runtime.start())).toMatchObject({ success: false })
})

test('a request under way is told every second where its helper is, until it ends', async ({
  openRoad,
  service,
}) => {
  test.slow()
  const page = await openRoad()
  await load(page)
  await connected(service, 'anna')
  const requestId = '00000000-0000-4000-8000-0000000000aa'
  const bound = await page.evaluate(id => {
    const intent = runtime.reserveActiveRequestIntent(id)
    return runtime.ensureActiveRequest(id, { intent })
  }, requestId)
  expect(bound).toMatchObject({ success: true, applied: true })
  expect(await arriving(page, service, 4)).toBeGreaterThanOrEqual(3)
  const told = await service.received({ kind: 'socket' })
  expect(told.filter(({ event }) => event === 'helper:request_location_update').at(-1)?.body).toMatchObject({
    requestId,
  })

  // Anna isn't ready to help anybody else.
  await service.emit('anna', 'helpRequest:completed', { helpRequestId: requestId })
  await expect.poll(() => page.evaluate(() => runtime.getState().isActive)).toBe(false)
  expect(await arriving(page, service, 3)).toBe(0)
})
