import { watch, type Ref } from 'vue'
import { isPhoneBrowser } from '@/lib/isPhoneBrowser'
import { listen } from '@/lib/listen'
import { localStore } from '@/lib/safeStorage'
import type { ActiveRequestIntent } from '@/location/activeRequest'
import { backgroundLocation } from '@/location/backgroundLocation'
import { locationAccess } from '@/location/locationAccess'
import { LEAST_CONFIDENCE } from '@/location/locationFix'
import { hasSpoofRadioProvenance, isServerEligibleSample } from '@/location/locationUsagePolicy'
import { isSendable } from '@/location/positionSender'
import { smartGeolocation } from '@/location/smartGeolocation'
import { useAuthStore } from '@/server/auth/authStore'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { endKeptDrive } from '../endKeptDrive'
import type { HelpRequest } from '../helpRequest'
import helpingTexts from '../helping/helpingTexts'
import { classifyRouteMutationTracking } from '../requestTracking'
import { checkDriveEnded } from './endOfHelp'

/* The position of the person who drives to a request: whoever waits there sees them come. */

/** The last drive that was begun on this device, also after a restart. */
const DRIVE = 'drivenRequest'

/**
 * A computer that opens a drive begun elsewhere stands at home: whoever waits would see the helper jump between it and
 * the car. A phone goes along, wherever the drive was begun.
 */
export const isDrivenElsewhere = ({ id }: HelpRequest) => !isPhoneBrowser() && localStore.read(DRIVE) !== id

const refusal = (message: string) => createHttpError(200, { message })

/**
 * The position is on its way before the service hears of the drive: a requester who is told "on the way" sees where.
 * It is taken back only when the service surely has no drive.
 */
export async function setOutWithTracking(
  requestId: string,
  /** Tells the service, once `prepare` has found out what it is to be told. */
  prepare: () => Promise<() => Promise<unknown>>,
  /** What to say when nobody can be sure in the end that the position arrives. */
  unconfirmed = helpingTexts('locationStartError'),
) {
  localStore.write(DRIVE, requestId)
  // At once: the map may be open before the phone has found itself.
  endKeptDrive(requestId)
  const intent = backgroundLocation.reserveActiveRequestIntent(requestId)
  let dispatched = false
  let responseResolved = false
  try {
    const tell = await sendPosition(requestId, intent, prepare, unconfirmed)
    dispatched = true
    const reply = await tell()
    responseResolved = true
    return reply
  } catch (error) {
    const { rollbackAllowed } = classifyRouteMutationTracking({ dispatched, responseResolved, error })
    if (rollbackAllowed) {
      await backgroundLocation.clearActiveRequest({ expectedRequestId: requestId, expectedIntent: intent })
      // Also when the request has ended while the person was still asked for their position.
      backgroundLocation.cancelActiveRequestIntent(intent)
    }
    throw error
  }
}

async function sendPosition<Prepared>(
  requestId: string,
  intent: ActiveRequestIntent,
  prepare: () => Promise<Prepared>,
  unconfirmed: string,
) {
  const auth = useAuthStore()
  const session = auth.captureAuthSession()
  const check = (
    { success, superseded }: { success?: boolean; superseded?: boolean },
    reason = helpingTexts('locationStartError'),
  ) => {
    // Another drive has been started since, or another person has signed in.
    const isGivenUp =
      superseded ||
      !auth.isAuthSessionCurrent(session) ||
      (success && !backgroundLocation.isActiveRequestIntentCurrent(intent))
    // Beside the button they read how to allow their position.
    const isRefused = !success && locationAccess.value !== 'open'
    if (isGivenUp || isRefused) throw new DOMException('The drive was given up', 'AbortError')
    if (!success) throw refusal(reason)
  }
  const userInitiated = true
  check(await backgroundLocation.start({ userInitiated }))
  const prepared = await prepare()
  const drive = { intent, checkEnded: checkDriveEnded, userInitiated }
  check(await backgroundLocation.ensureActiveRequest(requestId, drive))
  check({ success: backgroundLocation.isLocationSessionReady(auth.token) }, unconfirmed)
  return prepared
}

/** Whoever has pressed may put the phone away at once. That stops the page, and nobody would hear that they come. */
const putAway = (signal: AbortSignal) =>
  new Promise<null>(resolve => {
    const look = () => document.hidden && resolve(null)
    look()
    listen(document, 'visibilitychange', look, { signal })
  })

/**
 * Where the drive begins. An old or guessed place would promise the requester a wrong time. Where satellites are jammed,
 * a browser only tells where it was, and the phone's application nothing, or what the radio stations around it say: null.
 */
export async function locateDriveStart() {
  // Taken out of a pocket, a phone knows only the next mast for some seconds. The navigator waits for more anyway.
  const locating = smartGeolocation.getLocation({ allowCoarseFallback: false, patient: true })
  const waiting = new AbortController()
  const fix = await Promise.race([locating, putAway(waiting.signal)])
  waiting.abort()
  if (!fix) return null
  if ((fix.confidence ?? 100) < LEAST_CONFIDENCE) throw refusal(helpingTexts('placeUnknown'))
  if (isSendable(fix)) return fix
  if (isServerEligibleSample(fix) || hasSpoofRadioProvenance(fix)) return null
  throw refusal(helpingTexts('placeUnconfirmed'))
}

/**
 * Sends the helper's position again for a drive under way, as after a reload or a lost reply, unless a newer drive has
 * begun. False if that failed.
 */
export async function resumePositions(requestId: string): Promise<boolean> {
  if (backgroundLocation.getActiveRequestId()) return true
  const intent = backgroundLocation.reserveRestoredActiveRequestIntent(requestId)
  if (!intent) return true
  const binding = backgroundLocation.ensureActiveRequest(requestId, { intent, checkEnded: checkDriveEnded })
  const bound = await binding.catch(() => null)
  if (!bound?.success) backgroundLocation.cancelActiveRequestIntent(intent)
  return bound?.success === true
}

/**
 * Resumes the positions of a drive that a screen finds under way. The drives are given anew with all that it loads, and
 * are undefined until it knows them.
 */
export function useResumedDrive(drives: Readonly<Ref<readonly HelpRequest[] | undefined>>) {
  /** Only as the screen opens or after a step: a drive that shows up by itself is one with another device. */
  let mayDriveHere = true
  watch([drives, locationAccess], () => {
    if (!drives.value) return
    const drive = mayDriveHere && drives.value[0]
    mayDriveHere = Boolean(drive)
    if (drive && !isDrivenElsewhere(drive)) void resumePositions(drive.id)
  })
  return { expectDrive: () => void (mayDriveHere = true) }
}
