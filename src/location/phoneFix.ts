import { codedError } from '@/lib/codedError'
import { asRecord } from '@/lib/unknown'
import { isValidLatLon, type LocationFix } from './locationFix'
import { readLocationTimestamp, type PresentationOrder } from './locationOrdering'

const FAILURES = [
  'location_unavailable',
  'location_permission_denied',
  'location_untrusted',
  'location_invalid_coordinates',
  'location_spoofing_suspected',
  'location_request_cancelled',
] as const

type LocationFailure = (typeof FAILURES)[number]
export type NativeLocationError = ReturnType<typeof nativeLocationError>

const nativeLocationError = (code: LocationFailure, reason: string = code) =>
  codedError(code, `Location request failed: ${code}`, { name: 'NativeLocationError', reason })

/** What the phone's refusal means; whatever it doesn't name leaves no position. */
export function readPhoneFailure(refusal: unknown): NativeLocationError {
  const { code, reason, message } = Object(refusal)
  const known = FAILURES.find(failure => failure === code) ?? 'location_unavailable'
  return nativeLocationError(known, reason || message)
}

/** The phone's sample as a position. Throws a `NativeLocationError` for what must not be taken for one. */
export function readPhoneFix(told: unknown): LocationFix {
  const { latitude, longitude, ...sample } = asRecord(told)
  if (sample.isSpoofed === true) {
    throw readPhoneFailure({ ...sample, code: 'location_spoofing_suspected' })
  }
  if (sample.code) throw readPhoneFailure(sample)
  const [lat, lon] = [sample.lat ?? latitude, sample.lon ?? longitude]
  if (!isValidLatLon(lat, lon)) throw nativeLocationError('location_invalid_coordinates')
  return {
    ...sample,
    lat: lat as number,
    lon: lon as number,
    timestamp: readLocationTimestamp(sample),
    fromNativePlugin: true,
    clientPlatform: 'android_native',
  }
}

const HOLDS = ['hold_initial', 'hold_uncertain', 'hold_discontinuity', 'hold_reacquiring'] as const

/** The phone shows no new place for now, because it can't tell a move from a forgery. */
export interface SpoofRadioHold {
  state: 'hold'
  decision: (typeof HOLDS)[number]
  timestamp: number
  continuityProven: false
  allowAutoRecenter: false
  serverEligible: false
  localOnly: true
  presentationGeneration?: PresentationOrder['generation']
  presentationSequence?: PresentationOrder['sequence']
}

export function isSpoofRadioHold(told: unknown): told is SpoofRadioHold {
  const hold = asRecord(told)
  return (
    hold.state === 'hold' &&
    HOLDS.some(decision => decision === hold.decision) &&
    Number.isSafeInteger(hold.timestamp) &&
    (hold.timestamp as number) > 0 &&
    hold.localOnly === true &&
    [hold.continuityProven, hold.allowAutoRecenter, hold.serverEligible].every(flag => flag === false)
  )
}
