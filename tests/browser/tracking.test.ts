import type { BrowserContext, Page } from '@playwright/test'
import { idOf, type PersonKey } from '../../local-service/demo'
import type { backgroundLocation } from '../../src/location/backgroundLocation'
import type { LocationFix } from '../../src/location/locationFix'
import type { transitionHelperAvailability } from '../../src/profile/own/readiness/helperAvailability'
import type { useAuthStore } from '../../src/server/auth/authStore'
import type { featureHooks } from '../../src/server/featureHooks'
import { connected } from './connected'
import { expect, test as base } from './fixtures'
import { letPass, stopTime } from './letPass'
import { pretendToBeAPhone } from './nativeShell'
import type { TestService } from './service'

declare global {
  var tracking: {
    runtime: typeof backgroundLocation
    auth: ReturnType<typeof useAuthStore>
    setReady: (enabled: boolean) => ReturnType<typeof transitionHelperAvailability>
  }
  var heard: LocationFix[]
  var latitude: number
}

const here = { latitude: 54.71, longitude: 20.51, accuracy: 20 }

const test = base.extend<{
  /** Opens a page in a browser of its own, in which this person is signed in. */
  openFor: (person: PersonKey, path?: string) => Promise<Page>
}>({
  client: 'parts',
  openFor: async ({ browser, signIn, service }, use) => {
    await service.reset('demo')
    const contexts: BrowserContext[] = []
    await use(async (person, path = '/tests/browser/serverLayer.html') => {
      const context = await browser.newContext({ permissions: ['geolocation'], geolocation: here })
      contexts.push(context)
      const page = await context.newPage()
      await page.clock.install()
      await signIn(page, person)
      await page.goto(path)
      return page
    })
    for (const context of contexts) await context.close()
  },
})

/** Gives the page what the switch of a profile and the button of a drive will use. */
async function load(page: Page) {
  await page.evaluate(
    async ([runtimeModule, readinessModule, authModule]) => {
      const { transitionHelperAvailability: transition } = await import(readinessModule!)
      const auth: typeof tracking.auth = (await import(authModule!)).useAuthStore()
      await auth.checkAuth()
      const { backgroundLocation: runtime } = (await import(runtimeModule!)) as {
        backgroundLocation: typeof backgroundLocation
      }
      const setReady = (enabled: boolean) =>
        transition({
          enabled,
          startTracking: () => runtime.start({ userInitiated: true }),
          confirmTracking: () => runtime.confirmLocationDeliveryDemand(),
          stopTracking: () => runtime.stop(),
          persistAvailability: (ready: boolean) => auth.updateProfile({ is_available_to_help: ready }),
        })
      globalThis.tracking = { runtime, auth, setReady }
    },
    [
      '/src/location/backgroundLocation.js',
      '/src/profile/own/readiness/helperAvailability.js',
      '/src/server/auth/authStore.js',
    ],
  )
}

const positions = (service: TestService) => service.received({ path: '/api/v1/location/update' })
const count = async (service: TestService) => (await positions(service)).length

/** How many positions arrive in so many seconds. */
async function arriving(page: Page, service: TestService, seconds: number) {
  await service.forgetReceived()
  await letPass(page, seconds)
  return count(service)
}
const isReady = async (service: TestService, person: PersonKey) =>
  (await service.user(person)).is_available_to_help

test(
  'whoever is ready to help is found: at once, and often while they move',
  { tag: '@timed' },
  async ({ openFor, service }) => {
    test.slow()
    const page = await openFor('anna')
    await load(page)
    expect(await page.evaluate(() => tracking.setReady(true))).toMatchObject({ success: true, enabled: true })
    await expect.poll(() => count(service)).toBe(1)
    expect(await isReady(service, 'anna')).toBe(true)

    await stopTime(page)
    await expect.poll(() => arriving(page, service, 1)).toBe(1)
    expect(await arriving(page, service, 8), 'standing, before ten seconds').toBe(0)
    expect(await arriving(page, service, 2), 'standing, after ten seconds').toBe(1)
    // The browser's own time: only then has it nothing to tell from memory.
    await page.waitForTimeout(5000)
    await service.forgetReceived()
    await page.clock.fastForward(40_000)
    await expect.poll(() => count(service), 'standing, after a minute').toBeGreaterThan(0)

    await service.forgetReceived()
    await page.evaluate(() => {
      navigator.geolocation.watchPosition(({ coords }) => (globalThis.latitude = coords.latitude))
    })
    for (let step = 1; step <= 14; step++) {
      const latitude = here.latitude + step / 16_000
      await page.context().setGeolocation({ ...here, latitude })
      await expect.poll(() => page.evaluate(() => globalThis.latitude)).toBe(latitude)
      await page.clock.runFor(500)
    }
    await expect.poll(() => count(service), 'seven seconds on the road').toBeGreaterThanOrEqual(3)
    expect(await count(service)).toBeLessThanOrEqual(4)

    await page.clock.resume()
    expect(await page.evaluate(() => tracking.setReady(false))).toEqual({ success: true, enabled: false })
    expect(await arriving(page, service, 11), 'no longer ready').toBe(0)
  },
)

for (const ready of [true, false]) {
  const afterwards = ready ? 'seldom' : 'not at all'
  test(
    `who waits for help sees the helper come every second, and afterwards ${afterwards}`,
    { tag: '@timed' },
    async ({ openFor, service }) => {
      test.slow()
      const [olga, igor] = [await openFor('olga'), await openFor('igor')]
      await Promise.all([load(olga), load(igor)])
      await Promise.all([connected(service, 'olga'), connected(service, 'igor')])
      if (!ready) await igor.evaluate(() => tracking.setReady(false))
      const { id } = (await service.state()).requests.find(request => request.user_id === idOf('olga'))!
      await service.change('requests', id, { status: 'accepted', helper_id: idOf('igor') })
      await olga.evaluate(() => {
        globalThis.heard = []
        road.wsService.on('request_helper:location', position => heard.push(position as LocationFix))
      })

      const drive = await igor.evaluate(id => {
        const intent = tracking.runtime.reserveActiveRequestIntent(id)
        return tracking.runtime.ensureActiveRequest(id, {
          intent,
          checkEnded: async () => false,
          userInitiated: true,
        })
      }, id)
      expect(drive).toMatchObject({ success: true, applied: true })
      const tokens = new Set<string | undefined>()
      for (const token of ['old', 'new']) {
        if (token === 'new') await igor.evaluate(() => tracking.auth.doRefreshToken())
        await stopTime(igor)
        for (let second = 1; second <= 3; second++) {
          const sent = igor.waitForResponse('**/api/v1/location/update')
          await igor.clock.runFor(1000)
          await (await sent).finished()
        }
        tokens.add((await positions(service)).at(-1)?.headers?.authorization)
        await igor.clock.resume()
      }
      expect(tokens.size, 'old and new token').toBe(2)
      await expect.poll(() => olga.evaluate(() => heard.length)).toBeGreaterThanOrEqual(5)
      expect((await olga.evaluate(() => heard)).at(-1)).toMatchObject({
        requestId: id,
        latitude: here.latitude,
      })

      await olga.evaluate(id => road.apiService.client.post(`/help-requests/${id}/complete`), id)
      await expect.poll(() => igor.evaluate(() => tracking.runtime.getActiveRequestId())).toBe(null)
      await letPass(igor, 1)
      expect(await arriving(igor, service, 4)).toBe(0)
      expect(await igor.evaluate(() => tracking.runtime.getState().isActive)).toBe(ready)
    },
  )
}

test(
  'a sign-out ends it at once, and the next person starts clean',
  { tag: '@timed' },
  async ({ openFor, service }) => {
    test.slow()
    // In the application itself, whose first screen has no use for any of this unless somebody is ready to help.
    const page = await openFor('olga', '/')
    await page.waitForFunction(() => '__appStores' in window)
    const loaded = (await service.received({ kind: 'http' })).map(({ path }) => path)
    expect(loaded).toContain('/index.html.js')
    expect(loaded.filter(path => path?.startsWith('/src/location/'))).toEqual([])

    const start = () =>
      page.evaluate(async module => {
        const hooks: typeof featureHooks = (await import(module)).featureHooks
        return (await hooks.backgroundLocation()).start({ userInitiated: true })
      }, '/src/server/featureHooks.js')
    expect(await start()).toMatchObject({ success: true, mode: 'web' })
    await load(page)
    await page.evaluate(
      id => {
        const intent = tracking.runtime.reserveActiveRequestIntent(id)
        return tracking.runtime.ensureActiveRequest(id, { intent, checkEnded: async () => false })
      },
      (await service.state()).requests.find(({ status }) => status === 'active')!.id,
    )
    expect(await arriving(page, service, 3)).toBeGreaterThan(0)

    await page.evaluate(() => tracking.auth.logout())
    expect(await arriving(page, service, 3), 'signed out').toBe(0)
    expect(await start()).toMatchObject({ success: false })

    await page.evaluate(() =>
      tracking.auth.login({ login: 'anna@kivrel.example', password: 'Kivrel2026' }, true),
    )
    expect(await arriving(page, service, 3), 'the next person').toBe(0)
    expect(await page.evaluate(() => tracking.runtime.getActiveRequestId())).toBe(null)
    expect(await start()).toMatchObject({ success: true })
    await expect.poll(async () => (await positions(service)).map(({ user }) => user)).toEqual(['anna'])
  },
)

test('whoever refuses to tell their position is no helper', async ({ openFor, service }) => {
  const page = await openFor('anna')
  await page.context().clearPermissions()
  await load(page)
  expect(await page.evaluate(() => tracking.setReady(true))).toMatchObject({
    success: false,
    stage: 'tracking',
  })
  expect(await isReady(service, 'anna')).toBe(false)
})

const allowed = { success: true }
const confirming = {
  updateAuthToken: { success: true, authTokenCleared: true, trackingStopped: true },
  stopSmartTracking: allowed,
}

for (const [refusal, startSmartTracking, foregroundOnly] of [
  ['positions', { success: false, code: 'LOCATION_PERMISSION_DENIED' }, false],
  ['positions in the background', { success: true, backgroundPermissionDenied: true }, true],
] as const) {
  test(`a phone that may not tell its ${refusal} makes nobody a helper`, async ({
    openFor,
    service,
    allowErrors,
  }) => {
    allowErrors(/WebSocket/)
    const page = await openFor('anna')
    await pretendToBeAPhone(page.context(), service, { SmartLocation: { ...confirming, startSmartTracking } })
    await page.reload()
    await load(page)
    expect(await page.evaluate(() => tracking.setReady(true))).toEqual({
      success: false,
      stage: 'tracking',
      foregroundOnly,
    })
    expect(await page.evaluate(() => tracking.runtime.getState().isActive)).toBe(false)
    expect(await isReady(service, 'anna')).toBe(false)
  })
}

test('a phone sends by itself until the sign-out, and shows no forged place', async ({
  openFor,
  service,
  allowErrors,
}) => {
  allowErrors(/WebSocket/)
  const page = await openFor('anna')
  const SmartLocation = { ...confirming, startSmartTracking: allowed }
  await pretendToBeAPhone(page.context(), service, { SmartLocation })
  await page.reload()
  await load(page)
  expect(await page.evaluate(() => tracking.setReady(true))).toMatchObject({ success: true })
  const shown = await page.evaluate(here => {
    globalThis.heard = []
    tracking.runtime.subscribe(fix => heard.push(fix))
    tellNative('SmartLocation.location', { ...here, source: 'gps', isSpoofed: true })
    tellNative('SmartLocation.location', { ...here, source: 'gps', latitude: 54.72 })
    return heard
  }, here)
  expect(shown).toMatchObject([{ lat: 54.72, fromNativePlugin: true }])
  expect(await count(service)).toBe(0)

  await page.evaluate(() => tracking.auth.logout().catch(() => {}))
  const calls = await page.evaluate(() =>
    nativeCalls.map(([operation, options]) => [operation, options?.token === ''].join(' ')),
  )
  expect(calls).toEqual([
    'SmartLocation.updateAuthToken false',
    'SmartLocation.startSmartTracking false',
    'SmartLocation.stopSmartTracking false',
  ])
})
