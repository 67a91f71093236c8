/*
 * Checks the order in which the coordinator talks to the phone when sign-ins, sign-outs and
 * tracking calls overlap. The mocked plugin writes each operation into phone.calls and can hold
 * its answer back, so a test decides what happens while a call is under way. Most expectations
 * therefore come in pairs: the reply the caller gets, and the exact sequence the phone saw. The
 * last tests cover a missing plugin, a plain browser and calls switched off by configuration.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { createNativePluginCoordinator, remoteConfig } from './nativePlugins'

/** A phone whose answers wait until the test lets them go. */
const phone = vi.hoisted(() => ({
  isNative: true,
  hasPlugin: true,
  calls: [] as string[],
  answers: [] as (() => void)[],
  isSlow: false,
  keepsToken: false,
}))
vi.mock('@/lib/nativeShell', () => ({
  isNativeShell: () => phone.isNative,
  hasNativePlugin: () => phone.hasPlugin,
  devicePlatform: () => 'android',
  nativePlugin: () =>
    new Proxy(
      {},
      {
        // Whatever operation is asked for becomes a function that records its name, so the
        // plugin's methods need no list here.
        get:
          (_, operation: string) =>
          async (options: { token?: string; state?: string } = {}) => {
            // An empty token is filtered out: "updateAuthToken A" hands a token over, while a bare
            // "updateAuthToken" clears it.
            phone.calls.push([operation, options.token || options.state].filter(Boolean).join(' '))
            // isSlow is read when a call arrives. Switching it off later lets newer calls through,
            // while those already held stay held.
            if (phone.isSlow) await new Promise<void>(resolve => phone.answers.push(resolve))
            // The token "refused" fails every time; keepsToken makes only the clearing fail.
            if (options.token === 'refused' || (options.token === '' && phone.keepsToken))
              throw new Error('refused')
            return { success: true, authTokenCleared: !options.token, trackingStopped: !options.token }
          },
      },
    ),
}))

const config = { sessionId: 's1', installationId: 'i1', accessToken: 'secret', sessionVersion: 1 }
let plugins: ReturnType<typeof createNativePluginCoordinator>

beforeEach(() => {
  Object.assign(phone, {
    isNative: true,
    hasPlugin: true,
    calls: [],
    answers: [],
    isSlow: false,
    keepsToken: false,
  })
  // The held token and the counters live inside the coordinator, so each test needs a new one.
  plugins = createNativePluginCoordinator()
})

/** Begins the operation, lets the newer call come while the phone is busy with it, then lets the phone answer. */
async function overtake<Reply>(operation: () => Promise<Reply>, newer: () => Promise<unknown>) {
  // Forgets the calls that prepared the test, so that the expectations begin with the operation
  // itself.
  phone.calls.length = 0
  phone.isSlow = true
  const reply = operation()
  // One held answer proves that the operation has reached the phone. Without this wait the newer
  // call could overtake it before it began, which is a different case.
  await vi.waitFor(() => expect(phone.answers).toHaveLength(1))
  phone.isSlow = false
  // The newer call raises its counter before it first waits, so the operation already finds itself
  // overtaken when its answer arrives.
  const done = newer()
  phone.answers.forEach(answer => answer())
  await done
  return reply
}

it('spares the phone a token that a newer one has replaced', async () => {
  // Both calls raise tokenUpdates before the first gets its turn. A then compares its 1 with 2 and
  // returns without asking the phone; B is sent trimmed.
  const replies = Promise.all([plugins.updateAuthToken('A'), plugins.updateAuthToken(' B ')])
  expect(await replies).toEqual([
    { success: true, superseded: true },
    { success: true, authTokenCleared: false, trackingStopped: false, memoryAuthTokenCleared: false },
  ])
  expect(phone.calls).toEqual(['updateAuthToken B'])
})

it('clears a token that has been replaced while the phone took it', async () => {
  const reply = await overtake(
    () => plugins.updateAuthToken('A'),
    () => plugins.updateAuthToken('B'),
  )
  expect(reply).toMatchObject({ success: true, superseded: true, trackingStopped: true })
  // The bare call in the middle clears A within A's own turn, so it cannot wipe out B, which is
  // sent afterwards.
  expect(phone.calls).toEqual(['updateAuthToken A', 'updateAuthToken', 'updateAuthToken B'])
})

it('goes on tracking when it is handed the same token again', async () => {
  await plugins.updateAuthToken('A')
  // The same token leaves tokenUpdates at 1, so the start still counts as current and nothing is
  // undone.
  const reply = await overtake(
    () => plugins.startSmartLocationForCurrentAuth('A'),
    () => plugins.updateAuthToken('A'),
  )
  expect(reply).toMatchObject({ success: true })
  expect(phone.calls).toEqual(['startSmartTracking A', 'updateAuthToken A'])
})

it('confirms a cleared token, and leaves the token of a newer sign-in alone', async () => {
  await plugins.updateAuthToken('A')
  expect(await plugins.clearAuthTokenIfCurrent('B')).toEqual({ success: true, superseded: true })
  expect(await plugins.clearAuthTokenIfCurrent('A')).toEqual({
    success: true,
    authTokenCleared: true,
    trackingStopped: true,
    memoryAuthTokenCleared: true,
  })
  expect(phone.calls).toEqual(['updateAuthToken A', 'updateAuthToken'])
})

it('asks again for a token to be forgotten until the phone confirms it', async () => {
  await plugins.updateAuthToken('A')
  phone.keepsToken = true
  // The first attempt already empties the token in memory. The second gets through only because
  // mayHoldOldToken remembers the missing confirmation.
  for (const _ of ['once', 'again']) {
    expect(await plugins.clearAuthTokenIfCurrent('A')).toMatchObject({ success: false })
  }
  phone.keepsToken = false
  expect(await plugins.clearAuthTokenIfCurrent('A')).toMatchObject({ success: true, trackingStopped: true })
  // With the clearing confirmed, neither the token nor the flag is left, and the phone is not
  // asked again.
  expect(await plugins.clearAuthTokenIfCurrent('A')).toEqual({ success: true, superseded: true })
})

it('goes on after a refusal of the phone', async () => {
  const refused = plugins.updateAuthToken('refused')
  expect(await refused).toMatchObject({ success: false, code: 'NATIVE_AUTH_TOKEN_UPDATE_UNCONFIRMED' })
  expect(await plugins.updateAuthToken('')).toMatchObject({ success: true })
})

it('lets a phone that never answers hold up the next call for five seconds only', async () => {
  vi.useFakeTimers()
  phone.isSlow = true
  // With nobody signed in, null equals the held token, so this stop does go to the phone.
  const first = plugins.stopSmartLocationForCurrentAuth(null)
  // Lets the queued stop reach the phone while it is still slow; the next call is then answered at
  // once.
  await vi.advanceTimersByTimeAsync(0)
  phone.isSlow = false
  const next = plugins.suspendScopedLocationDelivery()
  await vi.advanceTimersByTimeAsync(5000)
  vi.useRealTimers()
  expect([await first, await next]).toMatchObject([{ success: false }, { success: true }])
})

it('never begins tracking that was stopped at once', async () => {
  await plugins.updateAuthToken('A')
  // The start takes tracking call 1 and the stop takes 2 before the start has its turn, so the
  // start gives up without a call.
  const start = plugins.startSmartLocationForCurrentAuth('A')
  expect(await plugins.stopSmartLocationForCurrentAuth('A')).toMatchObject({ success: true })
  expect(await start).toEqual({ success: false, superseded: true })
  expect(phone.calls).toEqual(['updateAuthToken A', 'stopSmartTracking'])
})

it('stops tracking that began for somebody who is signed out by now', async () => {
  await plugins.updateAuthToken('A')
  const start = await overtake(
    () => plugins.startSmartLocationForCurrentAuth('A'),
    () => plugins.updateAuthToken(''),
  )
  expect(start).toMatchObject({ success: false, superseded: true, trackingStopped: true })
  // The undoing stop belongs to the start's turn and therefore comes before the sign-out's own
  // clearing.
  expect(phone.calls).toEqual(['startSmartTracking A', 'stopSmartTracking', 'updateAuthToken'])
})

it('lets nobody wait to sign out until the phone may track, and ends what it then begins', async () => {
  await plugins.updateAuthToken('A')
  vi.useFakeTimers()
  phone.isSlow = true
  const start = plugins.startSmartLocationForCurrentAuth('A')
  // A minute is many deadlines long. After each one the start is waited for again, because no stop
  // or sign-out has come yet.
  await vi.advanceTimersByTimeAsync(60_000)
  phone.isSlow = false
  phone.calls.length = 0
  const signOut = plugins.clearAuthTokenIfCurrent('A')
  // The sign-out does not break off the wait in progress. That wait runs out within five seconds,
  // and only then does the start see that tracking was ended.
  await vi.advanceTimersByTimeAsync(5000)
  vi.useRealTimers()
  expect([await start, await signOut]).toMatchObject([{ superseded: true }, { trackingStopped: true }])
  // splice also empties the log, so the late answer below is checked on its own.
  expect(phone.calls.splice(0)).toEqual(['stopSmartTracking', 'updateAuthToken'])

  // Now the phone begins after all. The coordinator queues another stop and sends the token it
  // holds, which is empty by now.
  phone.answers.forEach(answer => answer())
  await vi.waitFor(() => expect(phone.calls).toEqual(['stopSmartTracking', 'updateAuthToken']))
})

it('suspends a delivery that became active for somebody who is signed out by now', async () => {
  await plugins.updateAuthToken('A')
  const active = await overtake(
    () => plugins.configureScopedLocationDeliveryForCurrentAuth('A', config, { active: true }),
    () => plugins.updateAuthToken(''),
  )
  // The phone did report success, but the values for a late call are spread over its reply and
  // turn it into false.
  expect(active).toMatchObject({ success: false, superseded: true, suspended: true })
  expect(phone.calls).toEqual([
    'configureScopedLocationDelivery active',
    'suspendScopedLocationDelivery',
    'updateAuthToken',
  ])
})

it('asks nothing of the phone without a token, or for a token that it does not hold', async () => {
  const required = { success: false, code: 'AUTH_TOKEN_REQUIRED' }
  expect(await plugins.startSmartLocationForCurrentAuth(' ')).toEqual(required)
  expect(await plugins.configureScopedLocationDeliveryForCurrentAuth('', config)).toEqual(required)
  // A stop for a token that is not held counts as success, because nothing is left to stop; a
  // start in the same position counts as a failure.
  expect(await plugins.stopSmartLocationForCurrentAuth('A')).toEqual({ success: true, superseded: true })
  expect(await plugins.startSmartLocationForCurrentAuth('A')).toEqual({ success: false, superseded: true })
  expect(phone.calls).toEqual([])
})

it('knows that there is nothing to clear where nothing can track', async () => {
  phone.hasPlugin = false
  const cleared = {
    success: true,
    authTokenCleared: true,
    trackingStopped: true,
    memoryAuthTokenCleared: true,
  }
  // Inside the shell but without the plugin the clearing is reported as done; outside the shell it
  // is reported as skipped.
  expect(await plugins.updateAuthToken('')).toEqual(cleared)
  phone.isNative = false
  expect(await plugins.updateAuthToken('')).toEqual({
    success: true,
    skipped: true,
    platform: 'web',
    memoryAuthTokenCleared: true,
  })
  expect(phone.calls).toEqual([])
})

it.each([
  [{ features: { videoCalls: false } }, { owner: 'native' }],
  [{ features: { voiceCalls: false, videoCalls: false } }, { message: 'Calls disabled' }],
  [{ features: null }, { message: 'Calls disabled' }],
])('answers a call under %j with %j', async (incoming, reply) => {
  // Both kinds are switched on first, so the first row also shows that a partial update leaves
  // voiceCalls as it was.
  remoteConfig.applyConfig({ features: { voiceCalls: true, videoCalls: true } })
  remoteConfig.applyConfig(incoming)
  const call = { callId: 'c1', callerId: 'u1', callerName: 'Анна' }
  expect(await plugins.showIncomingCall(call)).toMatchObject(reply)
})
