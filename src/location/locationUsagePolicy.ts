import { devicePlatform } from '@/lib/nativeShell'
import { asRecord, isRecord } from '@/lib/unknown'
import { isRoughFix, type LocationFix } from './locationFix'
import { readLocationTimestamp } from './locationOrdering'

/*
 * What a position may be used for. People drive to each other by these positions, so everything that isn't known to
 * be right is refused. Any value may be asked about; nothing here throws.
 */

/** Only there does the phone's own location plugin exist. */
export const isNativeLocationRuntime = () => devicePlatform() === 'android'

interface UsageOptions {
  /** Whether the phone's own plugin is the only source to be believed. */
  isNativeRuntime?: boolean
  now?: number
}

const withDefaults = ({ isNativeRuntime = isNativeLocationRuntime(), now = Date.now() }: UsageOptions) => ({
  isNativeRuntime,
  now,
})

const read = (fix: unknown) => asRecord(fix) as Partial<LocationFix>
const text = (value: unknown) => (typeof value === 'string' ? value.trim().toLowerCase() : '')
const within = (value: unknown, least: number, most: number) =>
  typeof value === 'number' && value >= least && value <= most
const isPositive = (value: unknown, most = Number.MAX_VALUE) =>
  typeof value === 'number' && value > 0 && value <= most
const evidenceTime = (fix: unknown) => readLocationTimestamp(fix, ['trustEvidenceTimestamp'])

/** The first reason that applies. */
const firstOf = <Reason extends string>(reasons: [Reason, boolean][]): Reason | null =>
  reasons.find(([, applies]) => applies)?.[0] ?? null

const sourceOf = (fix: unknown) => text(read(fix).source)
const GUESS = /^(default|ip|ipapi|ip-api|ipwho|ip_.*|.*geoip.*)$/

/** Nobody has measured it: a place known from the internet address, from an earlier time or from nothing. */
export const isGuessedLocation = (fix: unknown) => GUESS.test(sourceOf(fix)) || sourceOf(fix) === 'cached'

/** Nobody has measured it, or only to some kilometres: helpers would be sent to a wrong place. */
export const isVagueLocation = (fix: Pick<LocationFix, 'accuracy'> | null) =>
  isGuessedLocation(fix) || isRoughFix(fix)

/** The phone found its satellites being forged and fell back on the radio stations around it, or says that it did. */
export function hasSpoofRadioProvenance(value: unknown): boolean {
  const fix = read(value)
  return (
    fix.spoofQuarantine === true ||
    fix.radioAnchorPresentation === true ||
    text(fix.positionMode) === 'spoof_radio_approximate' ||
    text(fix.radioAnchorSource) !== '' ||
    text(fix.radioMotionDecision) !== '' ||
    [fix.nativeMotionValidated, fix.continuityProven, fix.allowAutoRecenter].some(
      flag => typeof flag === 'boolean',
    )
  )
}

const RADIO_ANCHOR = /^(unified[-_]fingerprint|fingerprint-crossvalidated|wifi|cell|network)/
const SERVER_RADIO_ANCHOR = /^(unified|wifi)-fingerprint/

/** A rough place by radio stations for which the phone vouches in every respect. */
export function isValidRadioAnchorPresentation(value: unknown): boolean {
  const fix = read(value)
  const anchor = text(fix.radioAnchorSource)
  const decision = text(fix.radioMotionDecision)
  const scope = text(fix.deliveryScope)
  const continuous = decision === 'continuous'
  const stays = scope === 'local_only'
  return (
    (continuous || decision === 'reacquired') &&
    fix.continuityProven === continuous &&
    fix.allowAutoRecenter === continuous &&
    fix.fromNativePlugin === true &&
    fix.spoofQuarantine === true &&
    fix.radioAnchorPresentation === true &&
    fix.independentlyVerified === true &&
    fix.nativeMotionValidated === true &&
    fix.isSpoofed === false &&
    text(fix.positionMode) === 'spoof_radio_approximate' &&
    isPositive(fix.accuracy, 5000) &&
    within(fix.confidence, 50, 100) &&
    isPositive(fix.timestamp) &&
    isPositive(fix.trustEvidenceTimestamp, fix.timestamp! + 10_000) &&
    ['wifi', 'network', 'wifi_rtt_verified'].includes(text(fix.source)) &&
    RADIO_ANCHOR.test(anchor) &&
    (stays || (scope === 'quarantine_radio_server' && SERVER_RADIO_ANCHOR.test(anchor))) &&
    fix.localOnly === stays &&
    fix.serverEligible === !stays
  )
}

const STRICT_SOURCE = 'gps-strict-unanchored'

/** Satellites alone, without any other witness, must agree with each other in everything. */
function isStrictSatelliteFix(value: unknown): boolean {
  const fix = read(value)
  const time = readLocationTimestamp(fix)
  const evidence = evidenceTime(fix)
  return (
    text(fix.locationTrustKind) === 'cross_validated_gnss' &&
    text(fix.locationTrustBasis) === 'strict_unanchored_gnss' &&
    within(fix.accuracy, 1, 35) &&
    within(fix.satellitesUsed, 4, Infinity) &&
    time !== null &&
    within(evidence, time - 5000, time + 10_000) &&
    evidence === readLocationTimestamp(fix, ['constellationEvidenceTimestamp']) &&
    !fix.mockProviderDetected &&
    !fix.warningPoints
  )
}

/** Whether a position may leave the device: a browser's own, or one for which the phone's plugin vouches. */
export function isServerEligibleSample(value: unknown, options: UsageOptions = {}): boolean {
  const { isNativeRuntime, now } = withDefaults(options)
  const fix = read(value)
  if (!isRecord(value) || fix.isSpoofed === true) return false
  if (fix.fromNativePlugin !== true) return !isNativeRuntime
  const time = readLocationTimestamp(fix)
  return (
    fix.independentlyVerified === true &&
    !['', 'unverified'].includes(text(fix.locationTrustKind)) &&
    fix.navigationOnly !== true &&
    fix.serverEligible !== false &&
    !hasSpoofRadioProvenance(fix) &&
    time !== null &&
    within(time, now - 120_000, now + 10_000) &&
    within(evidenceTime(fix), now - 300_000, Math.min(now, time) + 10_000) &&
    (text(fix.source) !== STRICT_SOURCE || isStrictSatelliteFix(fix))
  )
}

export const isServerEligibleOrRadioAnchored = (fix: unknown, options?: UsageOptions): boolean =>
  isValidRadioAnchorPresentation(fix) ||
  (!hasSpoofRadioProvenance(fix) && isServerEligibleSample(fix, options))

interface FreshnessOptions {
  nowMs?: number
  maxAgeMs?: number
  futureToleranceMs?: number
}

/** Why a position, also somebody else's as the service tells it, can't be where they are now. */
export function locationFreshnessRejection(
  fix: unknown,
  { nowMs = Date.now(), maxAgeMs = 180_000, futureToleranceMs = 5000 }: FreshnessOptions = {},
) {
  const given = asRecord(fix)
  const byRadio = hasSpoofRadioProvenance(given)
  const time = byRadio
    ? evidenceTime(given)
    : readLocationTimestamp(given, ['timestamp', 'locationUpdatedAt'])
  const age = time === null ? 0 : nowMs - time
  return firstOf([
    ['missing-location', !isRecord(fix)],
    ['spoofed', given.isSpoofed === true || given.location_is_spoofed === true],
    [
      'warning-threshold',
      [given.warningPoints, given.location_warning_points].some(points => Number(points) >= 50),
    ],
    ['stale-location', given.locationFresh === false],
    ['unverified-ip-or-default', GUESS.test(sourceOf(given))],
    ['cached-unverified', sourceOf(given) === 'cached'],
    ['timestamp-missing', byRadio && time === null],
    ['future-location', age < -futureToleranceMs],
    ['stale-location', age > maxAgeMs],
  ])
}

const LOCAL_NAVIGATION_SOURCE = 'gps-unverified-navigation'

/** The phone gives it out to guide somebody on their own way, and for nothing else. */
function isLocalNavigation(value: unknown): boolean {
  const fix = read(value)
  return (
    fix.fromNativePlugin === true &&
    fix.isSpoofed !== true &&
    fix.navigationOnly === true &&
    fix.localOnly === true &&
    fix.serverEligible === false
  )
}

const NATIVE_SOURCES = [
  'native',
  'gps',
  'fused',
  'wifi_rtt_verified',
  'wifi',
  'network',
  'gps_simulator',
  STRICT_SOURCE,
  LOCAL_NAVIGATION_SOURCE,
]

function usageRejection(value: unknown, options: UsageOptions, maxAgeMs: number) {
  const { isNativeRuntime, now } = withDefaults(options)
  const fix = read(value)
  const source = text(fix.source)
  const forNavigation = fix.navigationOnly === true
  const fromNavigation = source === LOCAL_NAVIGATION_SOURCE
  const localNavigation = isLocalNavigation(fix)
  const isNativeSource =
    NATIVE_SOURCES.includes(source) ||
    (source === 'cell' && isPositive(fix.accuracy) && isServerEligibleSample(fix, options))

  return (
    firstOf([
      ['invalid-strict-gnss-provenance', source === STRICT_SOURCE && !isStrictSatelliteFix(fix)],
      [
        'invalid-spoof-radio-provenance',
        hasSpoofRadioProvenance(fix) && !isValidRadioAnchorPresentation(fix),
      ],
    ]) ??
    locationFreshnessRejection(value, { nowMs: now, maxAgeMs }) ??
    firstOf([
      ['source-missing', source === ''],
      ['non-authoritative-source', source === 'prediction' || source === 'stationary'],
      ['timestamp-missing', readLocationTimestamp(fix) === null],
      [
        'low-confidence',
        !within(fix.confidence, 50, Number.MAX_VALUE) && !(fromNavigation && localNavigation),
      ],
    ]) ??
    (isNativeRuntime
      ? firstOf([
          ['invalid-local-navigation-source', forNavigation && !fromNavigation],
          ['invalid-local-navigation-provenance', fromNavigation && !localNavigation],
          ['non-native-payload', fix.fromNativePlugin !== true && source !== 'gps_simulator'],
          ['non-native-source', !isNativeSource],
        ])
      : null)
  )
}

/** A browser that stands still has no reason to measure again. */
function staysValid(value: unknown, { isNativeRuntime }: { isNativeRuntime: boolean }) {
  const fix = read(value)
  const standing = typeof fix.speed === 'number' && fix.speed < 0.5
  return !isNativeRuntime && fix.fromNativePlugin !== true && standing && within(fix.accuracy, 0, 50)
}

/** Why a position can't serve for navigation or be told to others; null when it can. */
export const locationUsageRejection = (fix: unknown, options: UsageOptions = {}) =>
  usageRejection(fix, options, staysValid(fix, withDefaults(options)) ? 300_000 : 30_000)

export const isServerUsableLocation = (fix: unknown, options?: UsageOptions): boolean =>
  locationUsageRejection(fix, options) === null

/** Good enough for the mark on the map. */
export const isMapDisplayableLocation = (fix: unknown, options: UsageOptions = {}): boolean =>
  usageRejection(fix, options, 180_000) === null

/** Good enough to be kept for later. */
export const isPersistenceEligibleLocation = (fix: unknown, options?: UsageOptions): boolean =>
  !hasSpoofRadioProvenance(fix) &&
  isServerUsableLocation(fix, options) &&
  read(fix).confidence! > 50 &&
  isPositive(read(fix).accuracy) &&
  isServerEligibleSample(fix, options)

export const isPreciseLocation = (
  fix: unknown,
  { maxAccuracyMeters = 50, ...options }: UsageOptions & { maxAccuracyMeters?: number } = {},
): boolean => isPersistenceEligibleLocation(fix, options) && read(fix).accuracy! <= maxAccuracyMeters

export function isRadioApproximateDisplayable(fix: unknown, options: UsageOptions = {}): boolean {
  const { isNativeRuntime, now: nowMs } = withDefaults(options)
  return (
    isNativeRuntime &&
    isValidRadioAnchorPresentation(fix) &&
    isPositive(read(fix).accuracy, 150) &&
    locationFreshnessRejection(fix, { nowMs, maxAgeMs: 120_000 }) === null
  )
}

export const isPreciseOrRadioApproximateLocation = (fix: unknown, options?: UsageOptions): boolean =>
  isPreciseLocation(fix, options) || isRadioApproximateDisplayable(fix, options)

/** Measured just now, not computed ahead from an earlier place. */
const isMeasuredNow = (fix: unknown) => read(fix).isPredicted !== true && read(fix).isStale !== true

export const isCoarseDisplayableLocation = (fix: unknown, options?: UsageOptions): boolean =>
  isMeasuredNow(fix) &&
  !hasSpoofRadioProvenance(fix) &&
  isServerUsableLocation(fix, options) &&
  isPositive(read(fix).accuracy, 150)

/** Good enough to begin a guided drive from. */
export const isDisplayableLocation = (fix: unknown, options?: UsageOptions): boolean =>
  isPreciseOrRadioApproximateLocation(fix, options) || isCoarseDisplayableLocation(fix, options)

export function hasTrustedLocationProvenance(value: unknown): boolean {
  if (hasSpoofRadioProvenance(value)) return isValidRadioAnchorPresentation(value)
  const fix = read(value)
  const vouchedFor = fix.independentlyVerified === true && fix.serverEligible !== false
  return fix.navigationOnly !== true && (fix.fromNativePlugin !== true || vouchedFor)
}

/** The speed to show somebody, or null when it isn't surely theirs at this moment. */
export function locationDisplaySpeedKmh(fix: unknown, options: UsageOptions = {}): number | null {
  const { now } = withDefaults(options)
  const time = readLocationTimestamp(fix)
  const { speed } = read(fix)
  if (time === null || now - time > 10_000 || !isMeasuredNow(fix) || !isPreciseLocation(fix, options))
    return null
  const kmh = typeof speed === 'number' ? speed * 3.6 : NaN
  return kmh >= 0 && kmh < 200 ? kmh : null
}
