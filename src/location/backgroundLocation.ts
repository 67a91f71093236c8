import { watch } from 'vue'
import { limit } from '@/lib/limit'
import { listen } from '@/lib/listen'
import { plugins } from '@/phone/nativePlugins'
import { getAuthToken, getStoredUser, STORED_USER } from '@/server/auth/authStorage'
import { featureHooks, type LocationRuntime } from '@/server/featureHooks'
import { helpRequestIdOf } from '@/server/live/events'
import { wsService } from '@/server/live/wsService'
import { activeRequest, activeRequestIntents, isRequestId, type ActiveRequestIntent } from './activeRequest'
import { locationAccess } from './locationAccess'
import * as locationRun from './locationRun'
import { failed } from './locationRun'

interface RequestBinding {
  success: boolean
  applied?: boolean
  superseded?: boolean
  code?: string
  locationDelivery?: { enabled: boolean }
}

/** From then on nobody needs to see where the helper is, whatever became of the reply to their own report. */
const ENDS_OF_A_DRIVE = [
  'helper:arrived_self',
  'helpRequest:completed',
  'helpRequest:cancelled',
  'helpRequest:expired',
] as const

async function start(options?: { userInitiated?: boolean }) {
  // A sign-out has emptied the list of those who listen.
  for (const end of ENDS_OF_A_DRIVE) wsService.on(end, forgetRequest)
  wsService.on('socket:connected', catchUp)
  return locationRun.start(options)
}

function forgetRequest(event: unknown) {
  const expectedRequestId = helpRequestIdOf(event)
  if (expectedRequestId) void clearActiveRequest({ expectedRequestId })
}

/** Asks the service whether the drive is over. Whoever begins one hands it over: `requests` lies above `location`. */
let checkDriveEnded = async (_requestId: string) => false

/** While there was no connection, the end of the drive was told to nobody. */
async function catchUp() {
  const expectedRequestId = activeRequest.id()
  if (!expectedRequestId || !(await checkDriveEnded(expectedRequestId).catch(() => false))) return
  await clearActiveRequest({ expectedRequestId })
}

let ensuring: { intent: ActiveRequestIntent; result: Promise<RequestBinding> } | null = null

/** Sends the position every second for a request that the person drives to, and tells when that is certain. */
async function ensureActiveRequest(
  requestId: string,
  {
    intent,
    checkEnded,
    userInitiated = false,
    maxAttempts = 2,
  }: {
    intent: ActiveRequestIntent
    checkEnded: typeof checkDriveEnded
    userInitiated?: boolean
    maxAttempts?: number
  },
): Promise<RequestBinding> {
  if (!isRequestId(requestId)) return failed('ACTIVE_REQUEST_ID_REQUIRED')
  if (ensuring?.intent === intent) return ensuring.result
  checkDriveEnded = checkEnded
  const result = bindInAttempts(intent, userInitiated, limit(maxAttempts, 1, 3)).finally(() => {
    if (ensuring?.result === result) ensuring = null
  })
  ensuring = { intent, result }
  return result
}

/** The intent stays: its owner tells by it whether the person still waits to hear of a failure. */
async function bindInAttempts(intent: ActiveRequestIntent, userInitiated: boolean, attempts: number) {
  const wasBound = activeRequest.isBoundBy(intent)
  let binding: RequestBinding
  do binding = await bind(intent, userInitiated)
  while (!binding.success && !binding.superseded && --attempts > 0)
  if (!binding.success && !wasBound && activeRequest.isBoundBy(intent)) await release()
  return binding
}

async function bind(intent: ActiveRequestIntent, userInitiated: boolean): Promise<RequestBinding> {
  const superseded = { ...failed('ACTIVE_REQUEST_INTENT_SUPERSEDED'), superseded: true }
  if (!activeRequestIntents.isCurrent(intent)) return superseded
  const { success, code = 'LOCATION_SESSION_NOT_ACTIVE' } = await start({ userInitiated })
  if (!activeRequestIntents.isCurrent(intent)) return superseded
  if (!success) return failed(code)
  const isKept = await activeRequest.bind(intent)
  if (!activeRequestIntents.isCurrent(intent)) return superseded
  if (!isKept) return failed('ACTIVE_REQUEST_WRITE_FAILED')
  locationRun.adjustPace()
  const delivery = await locationRun.activateDelivery()
  if (!activeRequestIntents.isCurrent(intent)) return superseded
  return delivery.success ? { ...delivery, applied: true } : delivery
}

async function release() {
  await activeRequest.unbind()
  await stopUnlessWanted()
  locationRun.adjustPace()
}

const isWanted = () =>
  Boolean(activeRequest.id()) ||
  activeRequestIntents.isHeld() ||
  getStoredUser()?.is_available_to_help === true

/** Nobody's position is sent who is neither on the way to a request nor ready for one. */
async function stopUnlessWanted() {
  if (!isWanted() && locationRun.getState().isActive) await locationRun.stop()
}
// The person may have withdrawn their readiness in another tab.
listen(window, 'storage', ({ key, newValue }) => {
  if (key === STORED_USER && newValue) void stopUnlessWanted()
})

// Whoever wanted to be found before they allowed it.
watch(locationAccess, access => {
  if (access === 'open' && isWanted()) void start()
})

/** The drive to a request is over: positions become rare again, or end. */
async function clearActiveRequest({
  expectedRequestId = activeRequest.id() ?? undefined,
  expectedIntent,
}: { expectedRequestId?: string; expectedIntent?: ActiveRequestIntent } = {}) {
  const isOutdated = expectedIntent && !activeRequestIntents.isCurrent(expectedIntent)
  const applied = !isOutdated && expectedRequestId !== undefined && expectedRequestId === activeRequest.id()
  if (!isOutdated && expectedRequestId) cancelActiveRequestIntentForRequest(expectedRequestId)
  if (applied) await release()
  return { success: true, applied, activeRequestId: activeRequest.id() }
}

/** The drive during which the phone ended the application is over. The phone may have gone on tracking for it. */
async function forgetInterruptedRequest() {
  if (activeRequestIntents.isHeld()) return
  await activeRequest.unbind()
  if (!isWanted()) await plugins.stopSmartLocationForCurrentAuth(getAuthToken())
}

/** Also who has lost their intent to a newer one says so here at the end: then nobody may be left to send for. */
function cancelActiveRequestIntent(intent: ActiveRequestIntent): boolean {
  const isCancelled = activeRequestIntents.cancel(intent)
  void stopUnlessWanted()
  return isCancelled
}

function cancelActiveRequestIntentForRequest(requestId: string): boolean {
  const isCancelled = activeRequestIntents.cancelForRequest(requestId)
  if (isCancelled) void stopUnlessWanted()
  return isCancelled
}

/** Keeps the position of a helper flowing to the service, and nobody's after they have gone. */
export const backgroundLocation = {
  start,
  stop: locationRun.stop,
  stopUnlessWanted,
  rotateAuthToken: locationRun.rotateAuthToken,
  confirmLocationDeliveryDemand: locationRun.confirmLocationDeliveryDemand,
  isLocationSessionReady: locationRun.isLocationSessionReady,
  awaitPrivacyCleanup: locationRun.awaitPrivacyCleanup,
  subscribe: locationRun.subscribe,
  getState: locationRun.getState,

  ensureActiveRequest,
  clearActiveRequest,
  forgetInterruptedRequest,
  getActiveRequestId: activeRequest.id,
  reserveActiveRequestIntent: activeRequestIntents.reserve,
  reserveRestoredActiveRequestIntent: activeRequestIntents.reserveRestored,
  isActiveRequestIntentCurrent: activeRequestIntents.isCurrent,
  cancelActiveRequestIntent,
  cancelActiveRequestIntentForRequest,
} satisfies LocationRuntime & Record<string, unknown>

// From now on a sign-out has something to end.
featureHooks.backgroundLocation = async () => backgroundLocation
