import { listen } from '@/lib/listen'
import { getAuthToken, getStoredUser } from '@/server/auth/authStorage'
import { wsService } from '@/server/live/wsService'
import { LOCATION_PRIVACY_CLEAR_EVENT, LOCATION_PRIVACY_RESUME_EVENT } from '@/server/locationPrivacy'
import {
  neighbours,
  type LocationDeliveryDemand,
  type LocationRuntime,
  type LocationStart,
  type LocationStop,
} from '@/server/neighbours'
import { plugins } from '@/shell/native/nativePlugins'
import { createIntents, isRequestId, storeActiveRequestId, type ActiveRequestIntent } from './activeRequest'
import { liveDelivery } from './liveDelivery'
import type { LocationFix } from './locationFix'
import { isNativeLocationRuntime } from './locationUsagePolicy'
import { startSendingPositions } from './positionSender'
import { helpRequestIdOf } from './requestTracking'
import { smartGeolocation } from './smartGeolocation'

type Mode = 'native' | 'web' | 'foreground-only'

/** What sends positions now, for one sign-in. Whether a step still counts is told by whether its run is the current one. */
interface Run {
  token: string
  mode: Mode
  /** Something urgent: an interval has become shorter. */
  hurry: () => void
  end: () => void
}

const HELPING = { interval: 1000 }

const failed = (code: string, message?: string) => ({ success: false, code, ...(message && { message }) })
const REPLACED = { ...failed('LOCATION_START_SESSION_REPLACED'), superseded: true }
const NOT_ACTIVE = failed('LOCATION_SESSION_NOT_ACTIVE')

let run: Run | null = null
let starting: { token: string; result: Promise<LocationStart> } | null = null
let rotating: Promise<{ success: boolean }> = Promise.resolve({ success: true })
/** Raised by every stop: a start that was under way belongs to the past. */
let generation = 0
/** Between a sign-out and the next person nothing may begin. */
let isSuspended = false
/** Whose tracking the phone has not confirmed to have ended. */
let unconfirmed: string | null = null
let privacyStop: Promise<LocationStop> | null = null

let activeRequestId: string | null = null
const intents = createIntents()
let ensuring: { intent: ActiveRequestIntent; result: Promise<RequestBinding> } | null = null

let last: LocationFix | null = null
const counts = { syncCount: 0, errorCount: 0, lastSyncTime: null as number | null }
const subscribers = new Set<(fix: LocationFix) => void>()

function publish(fix: LocationFix) {
  last = fix
  for (const subscriber of [...subscribers]) subscriber(fix)
}

/** Starts sending the person's position, as long as they are signed in. */
async function start({ userInitiated = false } = {}): Promise<LocationStart> {
  if (isSuspended) {
    return failed('ACCOUNT_LOCATION_RUNTIME_SUSPENDED', 'Account location runtime is suspended')
  }
  if (!(await rotating).success) return failed('LOCATION_AUTH_ROTATION_FAILED')
  const token = getAuthToken()
  if (!token) return { success: false, message: 'Auth token is required' } as LocationStart
  if (run?.token === token) return { success: true, mode: run.mode }
  if (starting?.token === token) return starting.result

  const result = begin(token, userInitiated).finally(() => {
    if (starting?.result === result) starting = null
  })
  starting = { token, result }
  return result
}

async function begin(token: string, userInitiated: boolean): Promise<LocationStart> {
  if (run && !(await stop({ expectedAuthToken: run.token })).success) {
    return failed('LOCATION_AUTH_OWNER_MISMATCH')
  }
  const mine = generation
  const isCurrent = () => mine === generation && !isSuspended && getAuthToken() === token
  const begun = await (isNativeLocationRuntime() ? startPhone : startBrowser)(token, userInitiated, isCurrent)
  if (!begun.success) return begun
  if (!isCurrent()) {
    if (isNativeLocationRuntime()) await plugins.stopSmartLocationForCurrentAuth(token)
    return REPLACED
  }
  run = begun.mode === 'web' ? runInBrowser(token) : runOnPhone(token, begun.mode as Mode)
  followRequests()
  return begun
}

async function startPhone(
  token: string,
  userInitiated: boolean,
  isCurrent: () => boolean,
): Promise<LocationStart> {
  const owner = await plugins.updateAuthToken(token)
  if (!owner.success || owner.superseded) return failed('LOCATION_AUTH_OWNER_MISMATCH')
  const delivery = await liveDelivery.prepare(token)
  if (!isCurrent()) return REPLACED
  const reply = await plugins.startSmartLocationForCurrentAuth(token, { background: true, userInitiated })
  const isForegroundOnly =
    reply.backgroundConsentDenied || reply.backgroundPermissionDenied || reply.backgroundEnabled === false
  return {
    ...reply,
    mode: isForegroundOnly ? 'foreground-only' : 'native',
    localOnly: delivery.enabled && !delivery.success,
  }
}

async function startBrowser(): Promise<LocationStart> {
  const permission = await navigator.permissions?.query({ name: 'geolocation' }).catch(() => null)
  const isPossible = 'geolocation' in navigator && permission?.state !== 'denied'
  return isPossible ? { success: true, mode: 'web' } : failed('LOCATION_PERMISSION_DENIED')
}

function runInBrowser(token: string): Run {
  const sender = startSendingPositions({
    getRequestId: () => activeRequestId,
    hasSent(fix) {
      counts.syncCount++
      counts.lastSyncTime = Date.now()
      publish(fix)
    },
    hasFailed: () => counts.errorCount++,
    isRefused: () => void stop({ expectedAuthToken: token }),
  })
  return { token, mode: 'web', ...sender }
}

/** The phone sends by itself; here its positions are only shown. */
function runOnPhone(token: string, mode: Mode): Run {
  const listening = smartGeolocation.subscribeRealtime(publish).catch(() => () => {})
  const mine: Run = {
    token,
    mode,
    hurry() {
      const background = mode === 'native'
      void plugins.startSmartLocationForCurrentAuth(mine.token, {
        background,
        ...(activeRequestId !== null && HELPING),
      })
    },
    end: () => void listening.then(end => end()),
  }
  return mine
}

/** A sign-out empties the list of those who listen, so this is done at every start. */
function followRequests() {
  for (const end of ['completed', 'cancelled', 'expired']) wsService.on(`helpRequest:${end}`, forgetRequest)
}
function forgetRequest(event: unknown) {
  const expectedRequestId = helpRequestIdOf(event)
  if (expectedRequestId) void clearActiveRequest({ expectedRequestId })
}

/** Ends the sending at once, then makes sure that the phone has ended it, too. */
async function stop({
  expectedAuthToken,
}: { expectedAuthToken?: string | null } = {}): Promise<LocationStop> {
  const token = run?.token ?? starting?.token ?? unconfirmed
  if (expectedAuthToken && token && token !== expectedAuthToken) {
    return { success: true, superseded: true, stopped: false }
  }
  generation++
  run?.end()
  run = null
  last = null
  intents.cancelAny()
  activeRequestId = null
  const isRequestForgotten = await storeActiveRequestId(null)
  const isEnded = !token || !isNativeLocationRuntime() || (await endOnPhone(token))
  const delivery = token ? await liveDelivery.retire(token) : { enabled: false, success: true }
  const stopped = isEnded && delivery.success
  unconfirmed = stopped ? null : token
  return {
    success: stopped,
    stopped,
    activeRequestCleared: isRequestForgotten,
    locationDelivery: { enabled: delivery.enabled },
    locationDeliveryLocalConfirmed: delivery.success,
    ...(!stopped && { code: 'NATIVE_STOP_CLEANUP_UNCONFIRMED' }),
  }
}

async function endOnPhone(token: string): Promise<boolean> {
  const { success } = await plugins.stopSmartLocationForCurrentAuth(token)
  return success || (await plugins.clearAuthTokenIfCurrent(token)).success
}

/** The sending goes on under the renewed token, without a gap. */
function rotateAuthToken({
  expectedAuthToken,
  replacementAuthToken,
}: {
  expectedAuthToken?: string | null
  replacementAuthToken: string
}) {
  const rotate = async () => {
    if (!run || run.token === replacementAuthToken) return { success: true, rotated: false }
    if (run.token !== expectedAuthToken) return { success: true, rotated: false, superseded: true }
    const mine = run
    if (isNativeLocationRuntime()) {
      const owner = await plugins.updateAuthToken(replacementAuthToken)
      if (!owner.success) return { success: false, rotated: false }
    }
    const { success } = await liveDelivery.rotate(mine.token, replacementAuthToken)
    mine.token = replacementAuthToken
    return { success, rotated: true, trackingPreserved: true, mode: mine.mode }
  }
  const result = rotating.then(rotate)
  rotating = result.catch(() => ({ success: false }))
  return result
}

/** Makes sure that the service gets the positions. */
async function confirmLocationDeliveryDemand({
  expectedAuthToken = run?.token,
}: { expectedAuthToken?: string | null } = {}): Promise<LocationDeliveryDemand> {
  if (!run) return NOT_ACTIVE
  if (run.token !== expectedAuthToken) {
    return { ...failed('LOCATION_SESSION_SUPERSEDED'), superseded: true }
  }
  const { success } = await liveDelivery.activate(run.token)
  return success ? { success } : failed('LOCATION_DELIVERY_DEMAND_UNCONFIRMED')
}

const isLocationSessionReady = (token: string | null) =>
  !isSuspended && !starting && Boolean(token) && run?.token === token && token === getAuthToken()

export interface RequestBinding {
  success: boolean
  applied?: boolean
  superseded?: boolean
  code?: string
}

/** Sends the position every second for a request that the person drives to, and tells when that is certain. */
async function ensureActiveRequest(
  requestId: string,
  { intent, userInitiated = false, maxAttempts = 2 }: EnsureOptions,
): Promise<RequestBinding> {
  if (!isRequestId(requestId)) return failed('ACTIVE_REQUEST_ID_REQUIRED')
  if (ensuring?.intent === intent) return ensuring.result
  const result = bind(requestId, intent, userInitiated, Math.min(3, Math.max(1, maxAttempts))).finally(() => {
    if (ensuring?.result === result) ensuring = null
  })
  ensuring = { intent, result }
  return result
}

interface EnsureOptions {
  intent: ActiveRequestIntent
  userInitiated?: boolean
  maxAttempts?: number
}

async function bind(
  requestId: string,
  intent: ActiveRequestIntent,
  userInitiated: boolean,
  attempts: number,
): Promise<RequestBinding> {
  const superseded = { ...failed('ACTIVE_REQUEST_INTENT_SUPERSEDED'), superseded: true }
  let failure: RequestBinding = NOT_ACTIVE
  for (let attempt = 0; attempt < attempts; attempt++) {
    if (!intents.isCurrent(intent)) return superseded
    const started = await start({ userInitiated })
    if (!intents.isCurrent(intent)) return superseded
    if (!started.success || !run) {
      failure = { ...NOT_ACTIVE, ...started, success: false }
      continue
    }
    if (!(await storeActiveRequestId(requestId))) {
      failure = failed('ACTIVE_REQUEST_WRITE_FAILED')
      continue
    }
    if (!intents.isCurrent(intent)) return superseded
    activeRequestId = requestId
    run?.hurry()
    const demand = await confirmLocationDeliveryDemand()
    if (!intents.isCurrent(intent)) return superseded
    if (demand.success) return { success: true, applied: true }
    failure = demand
  }
  await clearActiveRequest({ expectedRequestId: requestId, expectedIntent: intent })
  return failure
}

/** The drive to a request is over: positions become rare again, or end for somebody who isn't ready to help. */
async function clearActiveRequest({
  expectedRequestId,
  expectedIntent,
}: { expectedRequestId?: string; expectedIntent?: ActiveRequestIntent } = {}) {
  const requestId = expectedRequestId ?? activeRequestId
  const isOutdated = expectedIntent && !intents.isCurrent(expectedIntent)
  if (isOutdated || !requestId) return { success: true, applied: false, activeRequestId }
  intents.cancelForRequest(requestId)
  const applied = requestId === activeRequestId
  if (applied) {
    activeRequestId = null
    await storeActiveRequestId(null)
  }
  if (run && !activeRequestId) {
    if (getStoredUser()?.is_available_to_help === true) run.hurry()
    else await stop({ expectedAuthToken: run.token })
  }
  return { success: true, applied, activeRequestId }
}

listen(window, LOCATION_PRIVACY_CLEAR_EVENT, () => {
  isSuspended = true
  privacyStop ??= stop().finally(() => (privacyStop = null))
})
listen(window, LOCATION_PRIVACY_RESUME_EVENT, () => (isSuspended = false))

/** Keeps the position of a helper flowing to the service, and nobody's after they have gone. */
export const backgroundLocation = {
  start,
  stop,
  rotateAuthToken,
  confirmLocationDeliveryDemand,
  isLocationSessionReady,
  awaitPrivacyCleanup: async (options: { expectedAuthToken?: string | null }) => privacyStop ?? stop(options),

  /** Calls back with every position that is sent. Returns the end of it. */
  subscribe(subscriber: (fix: LocationFix) => void): () => void {
    subscribers.add(subscriber)
    return () => void subscribers.delete(subscriber)
  },
  getState: () => ({
    isActive: run !== null,
    isBackground: run?.mode === 'native',
    useNative: isNativeLocationRuntime(),
    mode: isNativeLocationRuntime() ? 'NATIVE' : 'WEB',
    lastLocation: last,
    ...counts,
  }),

  ensureActiveRequest,
  clearActiveRequest,
  getActiveRequestId: () => activeRequestId,
  reserveActiveRequestIntent: intents.reserve,
  reserveRestoredActiveRequestIntent: intents.reserveRestored,
  isActiveRequestIntentCurrent: intents.isCurrent,
  cancelActiveRequestIntent: intents.cancel,
  cancelActiveRequestIntentForRequest: intents.cancelForRequest,
} satisfies LocationRuntime & Record<string, unknown>

// From now on a sign-out has something to end.
neighbours.backgroundLocation = async () => backgroundLocation
