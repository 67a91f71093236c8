/** What the service is told of a position. Any field may be missing. */
export interface ReportedFix {
  lat?: number
  lon?: number
  accuracy?: number | null
  source?: string | null
  confidence?: number | null
  speed?: number | null
  heading?: number | null
  altitude?: number | null
  warningPoints?: number | null
  isSpoofed?: boolean
  isMoving?: boolean
  timestamp?: number | null
  trustEvidenceTimestamp?: number | null
  locationTrustVersion?: number | null
  /** The fix comes from the phone's own location plugin, which can tell how far it is to be trusted. */
  fromNativePlugin?: boolean
  clientPlatform?: string
  locationTrustKind?: string | null
  independentlyVerified?: boolean
  locationTrustBasis?: string
  satellitesUsed?: number
  constellationEvidenceTimestamp?: number
  mockProviderDetected?: boolean
}

const NATIVE_EVIDENCE = [
  'locationTrustBasis',
  'satellitesUsed',
  'constellationEvidenceTimestamp',
  'mockProviderDetected',
] as const

/** The record in which every position reaches the service. */
export type LocationUpdate = ReturnType<typeof buildLocationPayload>

export function buildLocationPayload(fix: ReportedFix = {}) {
  const native = fix.fromNativePlugin === true || fix.clientPlatform === 'android_native'
  const evidence = native ? NATIVE_EVIDENCE.filter(name => name in fix).map(name => [name, fix[name]]) : []
  return {
    latitude: fix.lat,
    longitude: fix.lon,
    accuracy: fix.accuracy ?? null,
    source: fix.source ?? null,
    confidence: fix.confidence ?? null,
    speed: fix.speed ?? null,
    heading: fix.heading ?? null,
    altitude: fix.altitude ?? null,
    warningPoints: fix.warningPoints ?? 0,
    isSpoofed: fix.isSpoofed === true,
    isMoving: fix.isMoving === true,
    timestamp: fix.timestamp ?? null,
    trustEvidenceTimestamp: fix.trustEvidenceTimestamp ?? null,
    locationTrustVersion: fix.locationTrustVersion ?? 1,
    clientPlatform: native ? 'android_native' : 'web',
    locationTrustKind: native ? fix.locationTrustKind || 'unverified' : 'browser_geolocation',
    independentlyVerified: fix.independentlyVerified === true,
    ...(Object.fromEntries(evidence) as Pick<ReportedFix, (typeof NATIVE_EVIDENCE)[number]>),
  }
}

/** Names of sources that only guess where the device is. */
const GUESSED = ['default', 'ip', 'ip_geoip']

/** Whether a position is good enough for the service: measured, exact to 10 km, and at most two minutes old. */
export function isFreshServerLocation(fix: ReportedFix | null | undefined): boolean {
  if (!fix || GUESSED.includes(fix.source?.trim().toLowerCase() ?? '')) return false
  const { accuracy, timestamp } = fix
  if (accuracy != null && !(accuracy <= 10_000)) return false
  return Number.isFinite(timestamp) && timestamp! > 0 && Date.now() - timestamp! <= 120_000
}
