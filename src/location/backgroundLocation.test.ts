import { beforeEach, expect, it, vi } from 'vitest'
import { claimAuthToken, writeAuthStorage } from '@/server/auth/authStorage'
import { testToken } from '@/server/auth/testToken'
import { isLocationStopConfirmed } from '@/server/featureHooks'
import { wsService } from '@/server/live/wsService'
import { LOCATION_PRIVACY_CLEAR_EVENT, LOCATION_PRIVACY_RESUME_EVENT } from '@/server/locationPrivacy'
import { backgroundLocation as runtime } from './backgroundLocation'
import type { LocationFix } from './locationFix'

/** A phone that confirms everything but what a test puts into `replies`. */
const phone = vi.hoisted(() => ({
  platform: 'web',
  replies: {} as Record<string, object>,
  calls: [] as string[],
}))
vi.mock('@/lib/nativeShell', () => ({
  isNativeShell: () => phone.platform !== 'web',
  hasNativePlugin: () => phone.platform !== 'web',
  devicePlatform: () => phone.platform,
  nativePlugin: () =>
    new Proxy(
      {},
      {
        get: (_, operation: string) => async (options: Record<string, unknown>) => {
          phone.calls.push([operation, options?.interval ?? options?.value].filter(Boolean).join(' '))
          return phone.replies[operation] ?? { success: true, authTokenCleared: true, trackingStopped: true }
        },
      },
    ),
}))

const positions = vi.hoisted(() => ({
  getLocation: vi.fn(),
  subscribeRealtime: vi.fn(async (_: (fix: LocationFix) => void) => () => {}),
}))
vi.mock('./smartGeolocation', () => ({ smartGeolocation: positions }))
const sendLocationUpdate = vi.hoisted(() => vi.fn())
vi.mock('./sendLocationUpdate', async original => ({
  ...(await original<object>()),
  sendLocationUpdate,
}))

const signIn = (token: string, isReady: boolean) => {
  claimAuthToken(token)
  writeAuthStorage('persistent', {
    token,
    user: JSON.stringify({ id: 'anna', is_available_to_help: isReady }),
  })
}
const anna = testToken()
const annaRenewed = testToken({ renewed: true })
const igor = testToken({ id: 'igor', sub: 'igor' })

const here = (): LocationFix => ({
  lat: 54.7,
  lon: 20.5,
  accuracy: 20,
  source: 'web',
  timestamp: Date.now(),
})
/** How many positions go out in so many seconds. */
async function sent(seconds: number) {
  sendLocationUpdate.mockClear()
  await vi.advanceTimersByTimeAsync(seconds * 1000)
  return sendLocationUpdate.mock.calls.length
}

const checkEnded = vi.fn(async (_requestId: string) => false)
async function driveTo(requestId: string) {
  const intent = runtime.reserveActiveRequestIntent(requestId)
  return { intent, binding: await runtime.ensureActiveRequest(requestId, { intent, checkEnded }) }
}

beforeEach(async () => {
  Object.assign(phone, { platform: 'web', replies: {} })
  await runtime.stop()
  phone.calls.length = 0
  vi.useFakeTimers()
  const permission = Object.assign(new EventTarget(), { state: 'granted' })
  vi.stubGlobal('navigator', { geolocation: {}, permissions: { query: async () => permission } })
  window.dispatchEvent(new Event(LOCATION_PRIVACY_RESUME_EVENT))
  positions.getLocation.mockImplementation(async () => here())
  sendLocationUpdate.mockReset().mockResolvedValue({ apiSuccess: true })
  signIn(anna, true)
})

it('sends a position at once, and then as often as it is needed', async () => {
  expect(await runtime.start()).toEqual({ success: true, mode: 'web' })
  expect(sendLocationUpdate).toHaveBeenCalledOnce()
  expect(await sent(30)).toBe(3)

  const [hear] = positions.subscribeRealtime.mock.lastCall!
  hear({ ...here(), isMoving: true })
  expect(await sent(9)).toBe(5)

  await driveTo('r1')
  expect(await sent(10)).toBe(10)
  await runtime.clearActiveRequest({ expectedRequestId: 'r1' })
  // Since then nothing has been heard of a movement.
  await sent(15)
  expect(await sent(30)).toBe(3)

  await runtime.stop()
  expect(await sent(30)).toBe(0)
})

it.each([
  ['a guess', { source: 'ip_geoip' }],
  ['the default point', { source: 'default' }],
  ['an old place', { source: 'cached' }],
  ['a place of three minutes ago', { timestamp: Date.now() - 180_000 }],
])('sends nobody %s', async (_, unfit) => {
  positions.getLocation.mockImplementation(async () => ({ ...here(), ...unfit }))
  await runtime.start()
  expect(await sent(12)).toBe(0)
})

it('lets whoever waits follow the helper, also while the service is slow to answer', async () => {
  vi.spyOn(wsService, 'socket', 'get').mockReturnValue({ connected: true, on() {} } as never)
  const emit = vi.spyOn(wsService, 'emit').mockReturnValue(undefined)
  await driveTo('r1')
  await sent(1)
  emit.mockClear()
  sendLocationUpdate.mockReturnValue(new Promise(() => {}))
  expect(await sent(10)).toBe(1)
  expect(emit).toHaveBeenCalledTimes(10)
})

it('ends when the service refuses the sign-in, also after a renewal', async () => {
  await runtime.start()
  claimAuthToken(annaRenewed)
  await runtime.rotateAuthToken({ expectedAuthToken: anna, replacementAuthToken: annaRenewed })
  sendLocationUpdate.mockRejectedValue(Object.assign(new Error(), { response: { status: 403 } }))
  await sent(11)
  expect(runtime.getState().isActive).toBe(false)
})

it('goes on under a renewed token, and leaves a sign-in alone that is not meant', async () => {
  await driveTo('r1')
  claimAuthToken(annaRenewed)
  expect(runtime.isLocationSessionReady(annaRenewed)).toBe(false)
  const renewal = { expectedAuthToken: anna, replacementAuthToken: annaRenewed }
  const rotation = runtime.rotateAuthToken(renewal)
  expect(runtime.rotateAuthToken(renewal)).toBe(rotation)
  expect(await rotation).toEqual({ success: true, rotated: true, trackingPreserved: true, mode: 'web' })
  expect(runtime.isLocationSessionReady(annaRenewed)).toBe(true)
  expect(runtime.getActiveRequestId()).toBe('r1')

  const notMeant = { success: true, superseded: true }
  expect(
    await runtime.rotateAuthToken({ expectedAuthToken: anna, replacementAuthToken: igor }),
  ).toMatchObject(notMeant)
  expect(await runtime.stop({ expectedAuthToken: anna })).toEqual({ ...notMeant, stopped: false })
  expect(runtime.getState().isActive).toBe(true)
})

it('begins nothing between a sign-out and the next person', async () => {
  await driveTo('r1')
  const starting = runtime.start()
  claimAuthToken(null)
  window.dispatchEvent(new Event(LOCATION_PRIVACY_CLEAR_EVENT))
  window.dispatchEvent(new Event(LOCATION_PRIVACY_CLEAR_EVENT))
  expect(runtime.getState()).toMatchObject({ isActive: false, lastLocation: null, syncCount: 0 })
  expect(isLocationStopConfirmed(await runtime.awaitPrivacyCleanup({ expectedAuthToken: anna }))).toBe(true)
  await starting
  claimAuthToken(igor)
  expect(await runtime.start()).toHaveProperty('code', 'ACCOUNT_LOCATION_RUNTIME_SUSPENDED')

  window.dispatchEvent(new Event(LOCATION_PRIVACY_RESUME_EVENT))
  expect(await sent(12)).toBe(0)
  expect(runtime.getActiveRequestId()).toBe(null)
  expect(await runtime.start()).toHaveProperty('success', true)
})

it('undoes a start whose person has left meanwhile', async () => {
  const starting = runtime.start()
  await Promise.resolve()
  claimAuthToken(igor)
  expect(await starting).toMatchObject({ superseded: true, code: 'LOCATION_START_SESSION_REPLACED' })
  expect(await sent(12)).toBe(0)
})

it('drives to the newest request only', async () => {
  const first = runtime.reserveActiveRequestIntent('r1')
  const binding = runtime.ensureActiveRequest('r1', { intent: first, checkEnded })
  const second = await driveTo('r2')
  expect(await binding).toMatchObject({ code: 'ACTIVE_REQUEST_INTENT_SUPERSEDED', superseded: true })
  expect(second.binding).toEqual({ success: true, applied: true, locationDelivery: { enabled: false } })
  expect(runtime.getActiveRequestId()).toBe('r2')

  expect(runtime.reserveRestoredActiveRequestIntent('r1')).toBe(null)
  expect(runtime.reserveRestoredActiveRequestIntent('r2')).toBe(second.intent)
  expect(await runtime.clearActiveRequest({ expectedRequestId: 'r2', expectedIntent: first })).toMatchObject({
    applied: false,
    activeRequestId: 'r2',
  })
  expect(() => runtime.reserveActiveRequestIntent('')).toThrow('requestId is required')
})

it('sends nobody’s position who neither drives nor is ready to', async () => {
  signIn(anna, false)
  await driveTo('r1')
  await runtime.clearActiveRequest({ expectedRequestId: 'r1' })
  expect(runtime.getState().isActive).toBe(false)

  const intent = runtime.reserveActiveRequestIntent('r2')
  await runtime.start({ userInitiated: true })
  runtime.cancelActiveRequestIntent(intent)
  await sent(0)
  expect(runtime.getState().isActive).toBe(false)

  // Who is just becoming ready starts first, and some other request may end meanwhile.
  await runtime.start({ userInitiated: true })
  await runtime.clearActiveRequest({ expectedRequestId: 'r3' })
  expect(runtime.getState().isActive).toBe(true)
})

it('ends with the drive, also when that came during an interruption', async () => {
  const on = vi.spyOn(wsService, 'on')
  const tell = (name: string) => on.mock.calls.find(([event]) => event === name)![1]({ helpRequestId: 'r1' })
  await driveTo('r1')
  for (const [answer, drivingTo] of [
    [async () => false, 'r1'],
    [() => Promise.reject(new Error('Network Error')), 'r1'],
    [async () => true, null],
  ] as const) {
    checkEnded.mockImplementationOnce(answer)
    tell('socket:connected')
    await sent(0)
    expect(runtime.getActiveRequestId()).toBe(drivingTo)
  }
  for (const event of ['helper:arrived_self', 'helpRequest:cancelled']) {
    await driveTo('r1')
    tell(event)
    expect(runtime.getActiveRequestId()).toBe(null)
  }
})

it('leaves it to the driver’s screen to give up after a failure, so that it can tell them', async () => {
  phone.platform = 'android'
  phone.replies.set = Promise.reject(new Error('full'))
  const { intent, binding } = await driveTo('r1')
  expect(binding).toEqual({ success: false, code: 'ACTIVE_REQUEST_WRITE_FAILED' })
  expect(runtime.isActiveRequestIntentCurrent(intent)).toBe(true)
  expect(runtime.getActiveRequestId()).toBe(null)
})

it.each([
  ['refused', { success: false, code: 'NO_PERMISSION' }, { success: false, code: 'NO_PERMISSION' }],
  ['allowed', { success: true }, { success: true, mode: 'native', localOnly: false }],
  [
    'allowed in the foreground only',
    { success: true, backgroundPermissionDenied: true },
    { success: true, mode: 'foreground-only', backgroundPermissionDenied: true },
  ],
])('tells when the phone’s tracking is %s', async (_, startSmartTracking, outcome) => {
  phone.platform = 'android'
  phone.replies = { startSmartTracking }
  expect(await runtime.start({ userInitiated: true })).toMatchObject(outcome)
  expect(runtime.getState().isActive).toBe(outcome.success)
  expect(sendLocationUpdate).not.toHaveBeenCalled()
})

it('has the phone send every second while somebody waits', async () => {
  phone.platform = 'android'
  await driveTo('r1')
  await runtime.clearActiveRequest()
  await sent(0)
  const tracking = phone.calls.filter(call => /Smart|active|set|remove/.test(call))
  expect(tracking).toEqual([
    'startSmartTracking 10000',
    'set r1',
    'startSmartTracking 1000',
    'remove',
    'startSmartTracking 10000',
  ])
})

it('has the phone track on when the token is renewed while it changes its pace', async () => {
  phone.platform = 'android'
  await runtime.start()
  let answer = (_: object) => {}
  phone.replies.startSmartTracking = new Promise<object>(resolve => (answer = resolve))
  await driveTo('r1')
  claimAuthToken(annaRenewed)
  const rotation = runtime.rotateAuthToken({ expectedAuthToken: anna, replacementAuthToken: annaRenewed })
  answer({ success: true })
  await rotation
  await sent(0)
  expect(phone.calls.filter(call => call.includes('Smart')).at(-1)).toBe('startSmartTracking 1000')
})

it('lets nobody wait for a renewed token while the phone asks for permission, and tracks under it after that', async () => {
  phone.platform = 'android'
  let allow = (_: object) => {}
  phone.replies.startSmartTracking = new Promise<object>(resolve => (allow = resolve))
  const starting = runtime.start({ userInitiated: true })
  await sent(1)
  claimAuthToken(annaRenewed)
  const renewal = { expectedAuthToken: anna, replacementAuthToken: annaRenewed }
  expect(await runtime.rotateAuthToken(renewal)).toMatchObject({ success: true })
  allow({ success: true })
  expect(await starting).toMatchObject({ success: true, mode: 'native' })
  expect(runtime.isLocationSessionReady(annaRenewed)).toBe(true)
  expect(phone.calls.at(-1)).toBe('startSmartTracking 10000')
})

it('asks the phone again to end what it has not confirmed to have ended', async () => {
  phone.platform = 'android'
  await runtime.start()
  phone.replies = { stopSmartTracking: { success: false }, updateAuthToken: { success: false } }
  for (const _ of ['once', 'again']) {
    expect(await runtime.stop()).toMatchObject({ success: false, code: 'NATIVE_STOP_CLEANUP_UNCONFIRMED' })
  }
  phone.replies = {}
  expect(isLocationStopConfirmed(await runtime.stop())).toBe(true)
})

it('keeps the drive when the phone takes a renewed token only at the second try', async () => {
  phone.platform = 'android'
  await driveTo('r1')
  phone.replies = { updateAuthToken: { success: false } }
  claimAuthToken(annaRenewed)
  const renewal = { expectedAuthToken: anna, replacementAuthToken: annaRenewed }
  expect(await runtime.rotateAuthToken(renewal)).toMatchObject({ success: false })
  phone.replies = {}
  expect(await runtime.start()).toMatchObject({ success: true, mode: 'native' })
  expect(runtime.isLocationSessionReady(annaRenewed)).toBe(true)
  expect(runtime.getActiveRequestId()).toBe('r1')
})
