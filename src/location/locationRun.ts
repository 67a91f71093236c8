import { createListeners } from '@/lib/createListeners'
import { hasNativePlugin } from '@/lib/nativeShell'
import { listen } from '@/lib/listen'
import { getAuthToken, readTokenSignIn } from '@/server/auth/authStorage'
import { LOCATION_PRIVACY_CLEAR_EVENT, LOCATION_PRIVACY_RESUME_EVENT } from '@/server/locationPrivacy'
import { logger } from '@/server/logger'
import type { LocationDeliveryResult, LocationStartResult, LocationStopResult } from '@/server/featureHooks'
import { plugins } from '@/phone/nativePlugins'
import { activeRequest, activeRequestIntents } from './activeRequest'
import { requestLocationPermission } from './browserPosition'
import { liveDeliveryPermit, type DeliveryStepResult } from './liveDeliveryPermit'
import { locationAccess } from './locationAccess'
import type { LocationFix } from './locationFix'
import { isNativeLocationRuntime } from './locationUsagePolicy'
import { startSendingPositions } from './positionSender'
import { smartGeolocation } from './smartGeolocation'

/**
 * The sending of positions for one sign-in, from the moment it is asked for. Whoever has waited for something finds
 * out whether it still counts by whether their run is the current one.
 */
interface Run {
  token: string
  /** Tells how the start has ended, also to whoever asks for it again. */
  started: Promise<LocationStartResult>
  /** Null until positions flow. */
  mode: 'native' | 'foreground-only' | 'web' | null
  delivery: 'missing' | 'prepared' | 'ready'
  /** The active request has changed, and with it how often a position is needed. */
  adjustPace: () => void
  end: () => void
}

let run: Run | null = null
let rotation: { token: string; result: Promise<LocationRotation> } | null = null
/** Between a sign-out and the next person nothing may begin. */
let isSuspended = false
/** Whose tracking the phone has not confirmed to have ended. */
let unconfirmed: string | null = null
let privacyStop: Promise<LocationStopResult> | null = null

export const failed = (code: string, message?: string) => ({
  success: false,
  code,
  ...(message && { message }),
})
const REPLACED = { ...failed('LOCATION_START_SESSION_REPLACED'), superseded: true }

/** A renewed token is still the same sign-in. */
const isSameSignIn = (one: string | null, other: string | null) =>
  one !== null && readTokenSignIn(one) === readTokenSignIn(other)

const isCurrent = (mine: Run) => run === mine && isSameSignIn(getAuthToken(), mine.token)

/* What the positions were, for whoever shows them. */
const subscribers = createListeners<LocationFix>(error => logger.error('A position could not be used', error))
const nothingYet = { lastLocation: null, lastSyncTime: null, syncCount: 0, errorCount: 0 }
let progress: {
  lastLocation: LocationFix | null
  lastSyncTime: number | null
  syncCount: number
  errorCount: number
} = nothingYet

function publish(fix: LocationFix) {
  progress = {
    ...progress,
    lastLocation: fix,
    lastSyncTime: Date.now(),
    syncCount: progress.syncCount + 1,
  }
  subscribers.tell(fix)
}

/** Starts sending the position of whoever is signed in, until they are signed out. */
export async function start({ userInitiated = false } = {}): Promise<LocationStartResult> {
  if (isSuspended) {
    return failed('ACCOUNT_LOCATION_RUNTIME_SUSPENDED', 'Account location runtime is suspended')
  }
  if (rotation && !(await rotation.result).success) return failed('LOCATION_AUTH_ROTATION_FAILED')
  const token = getAuthToken()
  if (!token) return { success: false, message: 'Auth token is required' }

  if (run && run.token !== token) {
    if (!(await makeWay(run.token, token))) return failed('LOCATION_AUTH_OWNER_MISMATCH')
    if (isSuspended || getAuthToken() !== token) return REPLACED
  }
  if (run?.mode) return { success: true, message: 'Already active', mode: run.mode }
  return (run ?? begin(token, userInitiated)).started
}

/** Positions that flow under another token go on under this one if the sign-in is the same, or they end. */
async function makeWay(old: string, token: string): Promise<boolean> {
  const renewal = { expectedAuthToken: old, replacementAuthToken: token }
  if (isSameSignIn(old, token) && (await rotateAuthToken(renewal)).success) return true
  return (await end(old)).success
}

function begin(token: string, userInitiated: boolean): Run {
  const mine: Run = {
    token,
    started: Promise.resolve(REPLACED),
    mode: null,
    delivery: 'missing',
    adjustPace() {},
    end() {},
  }
  run = mine
  mine.started = (isNativeLocationRuntime() ? startPhone : startBrowser)(mine, userInitiated).then(
    async started => {
      if (isCurrent(mine)) {
        if (!started.success) run = null
        return started
      }
      if (run === mine) await end(mine.token)
      return REPLACED
    },
    error => {
      if (run === mine) run = null
      throw error
    },
  )
  return mine
}

async function startBrowser(mine: Run, userInitiated: boolean): Promise<LocationStartResult> {
  if (!(await requestLocationPermission({ userInitiated }))) return failed('LOCATION_PERMISSION_DENIED')
  if (!isCurrent(mine)) return REPLACED
  const sending = startSendingPositions({
    getRequestId: activeRequest.id,
    publish,
    hasFailed: () => (progress = { ...progress, errorCount: progress.errorCount + 1 }),
    isRefused: () => void stop({ expectedAuthToken: mine.token }),
  })
  Object.assign(mine, { ...sending, mode: 'web', delivery: 'ready' })
  return { success: true, mode: 'web' }
}

/** The phone sends by itself; here its positions are only shown. */
async function startPhone(mine: Run, userInitiated: boolean): Promise<LocationStartResult> {
  const { token } = mine
  const owner = await plugins.updateAuthToken(token)
  if (!owner.success || owner.superseded) return failed('LOCATION_AUTH_OWNER_MISMATCH')
  const preparation = await liveDeliveryPermit.prepare(token)
  if (!isCurrent(mine)) return REPLACED
  const reply = await trackOnPhone(token, userInitiated)
  // Renewed while the phone asked for permission, which undoes the start. The person has answered now.
  if (mine.token !== token && isCurrent(mine)) return startPhone(mine, false)
  const isForegroundOnly =
    reply.backgroundConsentDenied || reply.backgroundPermissionDenied || reply.backgroundEnabled === false
  const isRefused = isForegroundOnly || reply.code === 'LOCATION_PERMISSION_DENIED'
  if (reply.success || isRefused) locationAccess.value = isRefused ? 'refused' : 'open'
  if (!reply.success || !isCurrent(mine)) return reply

  const mode = isForegroundOnly ? 'foreground-only' : 'native'
  const listening = smartGeolocation.subscribeRealtime(publish).catch(() => () => {})
  Object.assign(mine, {
    mode,
    delivery: afterPreparing(preparation),
    adjustPace: () => void trackOnPhone(mine.token),
    end: () => void listening.then(stop => stop()),
  })
  return { ...reply, mode, localOnly: mine.delivery === 'missing' }
}

const trackOnPhone = (token: string, userInitiated = false) =>
  plugins.startSmartLocationForCurrentAuth(token, {
    background: true,
    userInitiated,
    ...(activeRequest.id() && { interval: 1000 }),
  })

const afterPreparing = ({ enabled, success }: DeliveryStepResult): Run['delivery'] => {
  if (!success) return 'missing'
  return enabled ? 'prepared' : 'ready'
}

interface ForToken {
  expectedAuthToken?: string | null
}

/** Ends the sending at once, then makes sure that the phone has ended it, too. */
export async function stop({ expectedAuthToken }: ForToken = {}): Promise<LocationStopResult> {
  const token = run?.token ?? unconfirmed
  if (expectedAuthToken && token && token !== expectedAuthToken) {
    return { success: true, superseded: true, stopped: false }
  }
  activeRequestIntents.cancel()
  return end(token)
}

async function end(token: string | null): Promise<LocationStopResult> {
  run?.end()
  run = null
  progress = nothingYet
  // Until it is confirmed, so that whoever asks meanwhile isn't told that nothing runs.
  unconfirmed = token
  const unbinding = activeRequest.unbind()
  const hasPhoneEnded = !token || !isNativeLocationRuntime() || (await endOnPhone(token))
  const { enabled, success, ...confirmed } = await liveDeliveryPermit.retire(token ?? '')
  const stopped = hasPhoneEnded && success
  if (stopped && unconfirmed === token) unconfirmed = null
  return {
    success: stopped,
    stopped,
    activeRequestCleared: await unbinding,
    locationDelivery: { enabled },
    ...confirmed,
    ...(!stopped && { code: 'NATIVE_STOP_CLEANUP_UNCONFIRMED' }),
  }
}

async function endOnPhone(token: string): Promise<boolean> {
  // The phone may have been given a renewed token in the meantime.
  const newest = getAuthToken()
  const owner = isSameSignIn(newest, token) ? newest : token
  const { success, superseded } = await plugins.stopSmartLocationForCurrentAuth(owner)
  return (success && !superseded) || (await plugins.clearAuthTokenIfCurrent(owner)).success
}

interface LocationRotation {
  success: boolean
  rotated: boolean
  superseded?: boolean
  trackingPreserved?: boolean
  mode?: Run['mode']
}

/** The sending goes on under the renewed token, without a gap. */
export function rotateAuthToken({
  expectedAuthToken,
  replacementAuthToken,
}: ForToken & { replacementAuthToken: string }): Promise<LocationRotation> {
  if (rotation?.token === replacementAuthToken) return rotation.result
  const before = rotation?.result.catch(() => {}) ?? Promise.resolve()
  const result = before
    .then(() => rotate(expectedAuthToken, replacementAuthToken))
    .finally(() => {
      if (rotation?.result === result) rotation = null
    })
  rotation = { token: replacementAuthToken, result }
  return result
}

async function rotate(expected: string | null | undefined, replacement: string): Promise<LocationRotation> {
  const mine = run
  if (!mine || mine.token === replacement) return { success: true, rotated: false }
  const superseded = { success: true, rotated: false, superseded: true }
  if (mine.token !== expected) return superseded
  if (isNativeLocationRuntime()) {
    const update = plugins.updateAuthToken(replacement)
    // A phone that is still asking for permission answers nothing else, and everybody waits for a renewal.
    if (mine.mode && !(await update).success) return { success: false, rotated: false }
  }
  const { success } = await liveDeliveryPermit.rotate(mine.token, replacement)
  if (run !== mine) return superseded
  if (!success) return { success, rotated: false }
  mine.token = replacement
  // A change of pace that the phone was just making has ended its tracking together with the old token.
  mine.adjustPace()
  return { success, rotated: true, trackingPreserved: true, mode: mine.mode }
}

const NOT_ACTIVE = failed('LOCATION_SESSION_NOT_ACTIVE')

/** Makes sure that the service gets the positions. */
export async function confirmLocationDeliveryDemand({
  expectedAuthToken = run?.token,
}: ForToken = {}): Promise<LocationDeliveryResult> {
  if (!run?.mode) return NOT_ACTIVE
  if (run.token !== expectedAuthToken) {
    return { ...failed('LOCATION_SESSION_SUPERSEDED'), superseded: true }
  }
  const { success } = await activateDelivery()
  return success ? { success } : failed('LOCATION_DELIVERY_DEMAND_UNCONFIRMED')
}

/** Tries again when the token was renewed meanwhile: the activation may have gone with the old one. */
export async function activateDelivery() {
  for (let attempt = 0; attempt < 4; attempt++) {
    const mine = run
    if (!mine?.mode) return NOT_ACTIVE
    const { token } = mine
    if (!(await liveDeliveryPermit.prepare(token)).success)
      return failed('LOCATION_DELIVERY_HOLD_UNCONFIRMED')
    const { success, enabled } = await liveDeliveryPermit.activate(token)
    if (!success) return failed('LOCATION_DELIVERY_ACTIVATION_UNCONFIRMED')
    if (run === mine && mine.token === token) {
      mine.delivery = 'ready'
      return { success, locationDelivery: { enabled } }
    }
  }
  return failed('LOCATION_SESSION_ROTATION_UNSTABLE')
}

/** Whether the positions of the sign-in with this token reach the service. */
export const isLocationSessionReady = (token: string | null): boolean =>
  Boolean(run?.mode) &&
  run?.delivery === 'ready' &&
  rotation === null &&
  run.token === token &&
  token === getAuthToken()

export const adjustPace = () => run?.adjustPace()

listen(window, LOCATION_PRIVACY_CLEAR_EVENT, () => {
  isSuspended = true
  privacyStop ??= stop().finally(() => (privacyStop = null))
})
listen(window, LOCATION_PRIVACY_RESUME_EVENT, () => (isSuspended = false))

export const awaitPrivacyCleanup = async (options: ForToken) => privacyStop ?? stop(options)

/** Calls back with every position that goes out. Returns the end of it. */
export const subscribe = subscribers.add

export function getState() {
  const useNative = isNativeLocationRuntime()
  const isActive = Boolean(run?.mode)
  return {
    isActive,
    isBackground: run?.mode === 'native',
    useNative,
    mode: useNative ? 'NATIVE' : 'WEB',
    isNativeAvailable: hasNativePlugin('SmartLocation'),
    nativeListenerConnected: isActive && useNative,
    locationDeliveryPrepared: isActive && run?.delivery !== 'missing',
    locationDeliveryReady: isActive && run?.delivery === 'ready',
    ...progress,
  }
}
