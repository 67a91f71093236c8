import { parseLatLon } from '@/lib/parseLatLon'
import type { ReportedFix } from '@/server/locationUpdate'

/** Where the device is, as far as its source can tell, and how far that is to be trusted. */
export interface LocationFix extends ReportedFix {
  lat: number
  lon: number

  /** What was measured, before the point was moved onto the road. */
  rawLatitude?: number
  rawLongitude?: number
  isMapMatched?: boolean
  isPredicted?: boolean
  isStale?: boolean

  /** False when the phone itself holds the fix to be out of date. */
  locationFresh?: boolean
  /** The phone keeps its satellite position back, because somebody may be forging it. */
  gnssWithheld?: boolean

  /** Good enough to show somebody their own way, and for nothing else. */
  navigationOnly?: boolean
  serverEligible?: boolean
  localOnly?: boolean
  deliveryScope?: string

  /* While satellite positions are being forged, the phone shows a rough place by the radio stations around it. */
  spoofQuarantine?: boolean
  radioAnchorPresentation?: boolean
  radioAnchorSource?: string
  positionMode?: string
  nativeMotionValidated?: boolean
  /** "continuous" or "reacquired". */
  radioMotionDecision?: string
  continuityProven?: boolean
  allowAutoRecenter?: boolean
}

/** Until a phone has found satellites it only knows the mast that it hears. Many computers never know more. */
const ROUGH_METERS = 500
export const isRoughFix = (fix: { accuracy?: number | null } | null, meters = ROUGH_METERS) =>
  Number(fix?.accuracy) > meters

/** Below it the device has only guessed. */
export const LEAST_CONFIDENCE = 20

/** False also around 0, 0, which devices tend to say when they know nothing. */
export const isValidLatLon = (lat: unknown, lon: unknown): boolean =>
  typeof lat === 'number' &&
  typeof lon === 'number' &&
  Math.abs(lat) <= 90 &&
  Math.abs(lon) <= 180 &&
  (Math.abs(lat) > 0.01 || Math.abs(lon) > 0.01)

/** A place as it comes from outside; null for what is none. */
export function readPlace(latitude: unknown, longitude: unknown) {
  const place = parseLatLon(latitude, longitude)
  return place && isValidLatLon(place.lat, place.lon) ? place : null
}
