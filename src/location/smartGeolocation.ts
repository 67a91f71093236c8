import { listen } from '@/lib/listen'
import { hasNativePlugin } from '@/lib/nativeShell'
import { pause } from '@/lib/pause'
import { localStore } from '@/lib/safeStorage'
import { asRecord, parseJson } from '@/lib/unknown'
import { phoneGeolocation } from '@/phone/smartLocation'
import {
  LOCATION_PRIVACY_CLEAR_EVENT,
  LOCATION_PRIVACY_KEYS,
  LOCATION_PRIVACY_RESUME_EVENT,
} from '@/server/locationPrivacy'
import { settings } from '@/settings'
import { BROWSER_OPTIONS, measureExactly, measurePosition, watchPosition } from './browserPosition'
import { watchSensors, type SensorReadings } from './deviceSensors'
import { locateByIp } from './ipLocation'
import { diagnoseLocation, type LocationDiagnosticsReport } from './locationDiagnosis'
import { isValidLatLon, type LocationFix } from './locationFix'
import { readLocationTimestamp, runInPresentationContext } from './locationOrdering'
import {
  isGuessedLocation,
  isNativeLocationRuntime,
  isPersistenceEligibleLocation,
  isPreciseLocation,
} from './locationUsagePolicy'
import { isSpoofRadioHold, readPhoneFailure, readPhoneFix, type SpoofRadioHold } from './phoneFix'
import { createPhoneListening } from './phoneListening'

declare global {
  /** Whoever turns something with the phone puts it here. */
  var _onCompassUpdate: ((heading: number, time: number) => void) | null | undefined
}

/** What is known of the device's whereabouts while one person uses it. */
interface Stay {
  last: LocationFix | null
  /** The last forged position that was refused. */
  blocked: { at: number; reason: string } | null
  permissionDenied: boolean
  compass: SensorReadings['compass']
}

const newStay = (): Stay => ({ last: null, blocked: null, permissionDenied: false, compass: null })

/** Null from a sign-out until the next person is there. An answer to a question of an earlier stay is dropped. */
let stay: Stay | null = newStay()

function remember(mine: Stay, fix: LocationFix) {
  // What was measured is better than any later guess.
  if (!isGuessedLocation(fix) || !mine.last || isGuessedLocation(mine.last)) mine.last = fix
}

/** Keeps in mind why the phone gives no position. */
function heed(mine: Stay, refusal: unknown) {
  const failure = readPhoneFailure(refusal)
  if (failure.code === 'location_permission_denied') mine.permissionDenied = true
  if (failure.code === 'location_spoofing_suspected')
    mine.blocked = { at: Date.now(), reason: failure.reason }
  return failure
}

interface Subscriber {
  hearFix?: (fix: LocationFix) => void
  hearHold?: (hold: SpoofRadioHold) => void
}

const phone = createPhoneListening<Subscriber>({
  location(sample) {
    if (!stay) return
    try {
      const fix = readPhoneFix(sample)
      stay.permissionDenied = false
      remember(stay, fix)
      runInPresentationContext(sample, () => phone.tell(subscriber => subscriber.hearFix?.(fix)))
    } catch (refusal) {
      heed(stay, refusal)
    }
  },

  spoofRadioMotionState(hold) {
    if (!stay || !isSpoofRadioHold(hold)) return
    runInPresentationContext(hold, () => phone.tell(subscriber => subscriber.hearHold?.(hold)))
  },

  compass(reading) {
    const { heading } = asRecord(reading)
    if (!stay || typeof heading !== 'number' || !Number.isFinite(heading)) return
    const at = readLocationTimestamp(reading) ?? Date.now()
    stay.compass = { heading, at }
    globalThis._onCompassUpdate?.(heading, at)
  },
})

/** The watches of the browser that run, each by its end. */
const watches = new Set<() => void>()

listen(window, LOCATION_PRIVACY_CLEAR_EVENT, () => {
  stay = null
  phone.end()
  watches.forEach(end => end())
  watches.clear()
})
listen(window, LOCATION_PRIVACY_RESUME_EVENT, () => {
  stay ??= newStay()
})

const KEPT = LOCATION_PRIVACY_KEYS.lastFix
const KEPT_MS = 2 * 3600_000

function keep({ lat, lon, accuracy }: LocationFix) {
  localStore.write(KEPT, JSON.stringify({ lat, lon, accuracy, timestamp: Date.now() }))
}

/** Where the device was not long ago, with the time at which it was there. */
function readKept(): LocationFix | null {
  const { lat, lon, accuracy, timestamp } = asRecord(parseJson(localStore.read(KEPT))) as Partial<LocationFix>
  const age = Date.now() - Number(timestamp)
  if (!isValidLatLon(lat, lon) || !(age >= 0 && age < KEPT_MS)) return null
  return { lat: lat!, lon: lon!, accuracy, timestamp, source: 'cached', confidence: 30 }
}

/** Where a map begins when nothing at all is known. Never anybody's position. */
const defaultPoint = (): LocationFix => ({
  ...settings.mapStart,
  accuracy: 100_000,
  source: 'default',
  confidence: 5,
  timestamp: Date.now(),
})

interface Search {
  /** Whether the town that the internet address belongs to is better than nothing. */
  allowCoarseFallback: boolean
  /** Whether a browser that knows nothing may answer with the default point. */
  allowDefault?: boolean
  /** Whether a phone’s browser that knows it only roughly takes some seconds more. Then it answers all the same. */
  patient?: boolean
  highAccuracy?: boolean
  timeout?: number
}

async function searchInBrowser(
  { allowCoarseFallback, allowDefault = false, patient, highAccuracy = true, timeout }: Search,
  mine: Stay,
) {
  const asked = { ...BROWSER_OPTIONS, enableHighAccuracy: highAccuracy, ...(timeout && { timeout }) }
  const measured = await (patient ? measureExactly : measurePosition)(asked)
  if (mine !== stay) return null
  if (measured && isPersistenceEligibleLocation(measured)) keep(measured)
  const found = measured ?? (allowCoarseFallback ? await locateByIp() : null) ?? readKept()
  return found ?? (allowDefault ? defaultPoint() : null)
}

async function askPhone({ timeout = 30_000 }: Search, mine: Stay) {
  try {
    const fix = readPhoneFix(await phoneGeolocation.getLocation(timeout))
    mine.permissionDenied = false
    return fix
  } catch (refusal) {
    throw heed(mine, refusal)
  }
}

/** The best position to be had now, or null. Rejects only with what the phone says. */
async function search(options: Search): Promise<LocationFix | null> {
  const mine = stay
  if (!mine) return null
  try {
    const fix = await (isNativeLocationRuntime() ? askPhone : searchInBrowser)(options, mine)
    if (mine !== stay) return null
    if (fix) remember(mine, fix)
    return fix
  } catch (failure) {
    if (mine !== stay) return null
    throw failure
  }
}

/** Where this device is. Callers ask the usage policy what a position is good for. */
export const smartGeolocation = {
  /** Rejects only when asked to, and only with a `NativeLocationError`. */
  async getLocation({
    throwOnFailure = false,
    allowCoarseFallback = true,
    patient,
  }: { throwOnFailure?: boolean } & Partial<Pick<Search, 'allowCoarseFallback' | 'patient'>> = {}) {
    try {
      return await search({ allowCoarseFallback, allowDefault: true, patient })
    } catch (failure) {
      if (throwOnFailure) throw failure
      return null
    }
  },

  /** A position in the form that browsers give it, never the default point. Rejects when there is none. */
  async getCurrentPosition({
    allowCoarseFallback = false,
    ...asked
  }: Omit<Partial<Search>, 'allowDefault'> = {}) {
    const fix = await search({ allowCoarseFallback, ...asked }).catch(() => null)
    if (!fix) throw new Error('Geolocation unavailable')
    const { lat: latitude, lon: longitude, accuracy, speed, heading } = fix
    return { ...fix, coords: { latitude, longitude, accuracy, speed, heading } }
  },

  getLastPosition: (): LocationFix | null => stay?.last ?? null,

  getState: () => ({ isNative: isNativeLocationRuntime(), nativeReady: hasNativePlugin('SmartLocation') }),

  isNativeMode: () => isNativeLocationRuntime() && hasNativePlugin('SmartLocation'),

  isLocationPermissionDenied: () => stay?.permissionDenied === true,

  /** Resolves to the end of the subscription. Rejects when the phone can't be listened to. */
  async subscribeRealtime(hearFix: (fix: LocationFix) => void): Promise<() => void> {
    const mine = stay
    if (!mine) return () => {}
    if (isNativeLocationRuntime()) {
      const subscriber = { hearFix }
      await phone.join(subscriber)
      return () => phone.leave(subscriber)
    }
    const end = watchPosition(fix => {
      remember(mine, fix)
      if (isPreciseLocation(fix)) keep(fix)
      hearFix(fix)
    })
    watches.add(end)
    return () => {
      watches.delete(end)
      end()
    }
  },

  /** Tells when the phone holds its position still because it can't tell a move from a forgery. */
  subscribeSpoofRadioMotionState(hearHold: (hold: SpoofRadioHold) => void): () => void {
    const subscriber = { hearHold }
    if (stay && isNativeLocationRuntime()) phone.join(subscriber).catch(() => {})
    return () => phone.leave(subscriber)
  },

  rebindRealtime: async (): Promise<boolean> => isNativeLocationRuntime() && phone.rebind(),

  /** What an operator is shown of the positioning of the device they hold. Never rejects. */
  async runDiagnostics(): Promise<LocationDiagnosticsReport> {
    const { readings, end } = watchSensors()
    const sensorsHaveTold = pause(300)
    const began = Date.now()
    const fix = await smartGeolocation.getLocation({ allowCoarseFallback: false })
    const durationMs = Date.now() - began
    await sensorsHaveTold
    end()
    return diagnoseLocation({
      fix,
      durationMs,
      last: stay?.last ?? null,
      blocked: stay?.blocked ?? null,
      sensors: { ...readings, compass: readings.compass ?? stay?.compass ?? null },
    })
  },

  /** Nothing is recorded of anybody's positions. */
  debug: { getStats: () => null, getErrors: (): never[] => [] },
}
