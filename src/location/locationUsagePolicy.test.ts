import { describe, expect, it } from 'vitest'
import {
  hasTrustedLocationProvenance,
  isCoarseDisplayableLocation,
  isDisplayableLocation,
  isMapDisplayableLocation,
  isPersistenceEligibleLocation,
  isPreciseLocation,
  isRadioApproximateDisplayable,
  isServerEligibleOrRadioAnchored,
  isServerEligibleSample,
  isValidRadioAnchorPresentation,
  locationDisplaySpeedKmh,
  locationFreshnessRejection,
  locationUsageRejection,
} from './locationUsagePolicy'

const now = 1_700_000_000_000
const ago = (seconds: number) => now - seconds * 1000
const inBrowser = { isNativeRuntime: false, now }
const onPhone = { isNativeRuntime: true, now }

const browser = { lat: 55, lon: 37, source: 'web', accuracy: 20, confidence: 90, timestamp: now }
const phone = {
  ...browser,
  source: 'gps',
  fromNativePlugin: true,
  independentlyVerified: true,
  locationTrustKind: 'fused',
  trustEvidenceTimestamp: now,
}
const strict = {
  ...phone,
  source: 'gps-strict-unanchored',
  locationTrustKind: 'cross_validated_gnss',
  locationTrustBasis: 'strict_unanchored_gnss',
  satellitesUsed: 4,
  constellationEvidenceTimestamp: now,
}
const navigation = {
  ...phone,
  source: 'gps-unverified-navigation',
  confidence: 10,
  navigationOnly: true,
  localOnly: true,
  serverEligible: false,
}
const anchor = {
  ...phone,
  source: 'wifi',
  accuracy: 150,
  isSpoofed: false,
  spoofQuarantine: true,
  radioAnchorPresentation: true,
  radioAnchorSource: 'wifi-fingerprint',
  radioMotionDecision: 'continuous',
  positionMode: 'spoof_radio_approximate',
  nativeMotionValidated: true,
  continuityProven: true,
  allowAutoRecenter: true,
  deliveryScope: 'local_only',
  localOnly: true,
  serverEligible: false,
}
const reacquired = { radioMotionDecision: 'reacquired', continuityProven: false, allowAutoRecenter: false }
const forServer = { deliveryScope: 'quarantine_radio_server', localOnly: false, serverEligible: true }

type Change = Record<string, unknown>
type Neighbours = [what: string, refused: Change, passes: Change][]

/** Each line breaks one condition; its neighbour only just keeps it. */
function expectNeighbours(fix: object, holds: (fix: object) => boolean, cases: Neighbours) {
  it.each(cases)('%s', (_, refused, passes) => {
    expect([holds({ ...fix, ...refused }), holds({ ...fix, ...passes })]).toEqual([false, true])
  })
}

describe('a rough place by radio stations is vouched for', () => {
  expectNeighbours(anchor, isValidRadioAnchorPresentation, [
    ['by a decision', { radioMotionDecision: 'hold' }, { radioMotionDecision: ' Continuous ' }],
    ['with the flags of that decision', { ...reacquired, allowAutoRecenter: true }, reacquired],
    ['by the phone', { fromNativePlugin: false }, {}],
    ['in quarantine', { spoofQuarantine: undefined }, {}],
    ['expressly not forged', { isSpoofed: undefined }, {}],
    ['with a verified move', { nativeMotionValidated: false }, {}],
    ['within 5 km', { accuracy: 5001 }, { accuracy: 5000 }],
    ['with confidence', { confidence: 49 }, { confidence: 50 }],
    ['by evidence of its time', { timestamp: ago(11) }, { timestamp: ago(10) }],
    ['by a radio source', { source: 'gps' }, { source: 'wifi_rtt_verified' }],
    ['by known stations', { radioAnchorSource: 'gps' }, { radioAnchorSource: 'Cell-7' }],
    ['for one scope', { serverEligible: true }, forServer],
    [
      'for the service only by fingerprints',
      { ...forServer, radioAnchorSource: 'cell' },
      { ...forServer, radioAnchorSource: 'unified-fingerprint-2' },
    ],
  ])
})

describe('a position of the phone may reach the service', () => {
  expectNeighbours(phone, fix => isServerEligibleSample(fix, onPhone), [
    ['from its plugin', { fromNativePlugin: undefined }, {}],
    ['when verified', { independentlyVerified: false }, {}],
    ['when trusted', { locationTrustKind: 'Unverified' }, {}],
    ['when not forged', { isSpoofed: true }, { isSpoofed: false }],
    ['when not for navigation only', { navigationOnly: true }, { navigationOnly: false }],
    ['when not withheld', { serverEligible: false }, { serverEligible: true }],
    ['without a radio anchor', { continuityProven: false }, {}],
    [
      'for two minutes',
      { timestamp: ago(121), trustEvidenceTimestamp: ago(121) },
      { timestamp: ago(120), trustEvidenceTimestamp: ago(120) },
    ],
    ['when not of the future', { timestamp: ago(-11) }, { timestamp: ago(-10) }],
    [
      'with evidence of 5 minutes',
      { trustEvidenceTimestamp: ago(301) },
      { trustEvidenceTimestamp: ago(300) },
    ],
    ['with evidence not after it', { timestamp: ago(11) }, { timestamp: ago(10) }],
  ])
  expectNeighbours(strict, fix => isServerEligibleSample(fix, onPhone), [
    ['by satellites alone: four', { satellitesUsed: 3 }, {}],
    ['by satellites alone: exact', { accuracy: 36 }, { accuracy: 35 }],
    ['by satellites alone: witnessed at once', { constellationEvidenceTimestamp: ago(1) }, {}],
    ['by satellites alone: at its time', { timestamp: ago(-6) }, { timestamp: ago(-5) }],
    ['by satellites alone: no forger about', { mockProviderDetected: true }, { mockProviderDetected: false }],
    ['by satellites alone: no warnings', { warningPoints: 1 }, { warningPoints: 0 }],
  ])

  it('and so may one of a browser, but only in a browser', () => {
    expect([inBrowser, onPhone].map(place => isServerEligibleSample(browser, place))).toEqual([true, false])
    expect(isServerEligibleSample({ ...browser, isSpoofed: true }, inBrowser)).toBe(false)
    expect(isServerEligibleSample(null, inBrowser)).toBe(false)
  })

  it('or one by radio stations, when that is vouched for', () => {
    const mayPass = (fix: object) => isServerEligibleOrRadioAnchored(fix, inBrowser)
    expect([anchor, { ...anchor, source: 'gps' }, browser].map(mayPass)).toEqual([true, false, true])
    expect(mayPass({ ...browser, continuityProven: true })).toBe(false)
  })
})

describe('a position is refused as no longer true', () => {
  const reasonFor = (fix: unknown) => locationFreshnessRejection(fix, { nowMs: now })

  it.each<[string, Change, Change]>([
    ['spoofed', { isSpoofed: true }, { isSpoofed: false }],
    ['spoofed', { location_is_spoofed: true }, {}],
    ['warning-threshold', { warningPoints: 50 }, { warningPoints: 49 }],
    ['warning-threshold', { location_warning_points: 50 }, { location_warning_points: null }],
    ['stale-location', { locationFresh: false }, { locationFresh: true }],
    ['unverified-ip-or-default', { source: 'default' }, { source: undefined }],
    ['unverified-ip-or-default', { source: ' IP-API' }, { source: 'ship' }],
    ['unverified-ip-or-default', { source: 'ip' }, { source: 'inertial' }],
    ['unverified-ip-or-default', { source: 'my_geoip_2' }, { source: 'geo' }],
    ['cached-unverified', { source: 'cached' }, {}],
    ['timestamp-missing', { spoofQuarantine: true }, { timestamp: undefined }],
    ['future-location', { timestamp: ago(-6) }, { timestamp: ago(-5) }],
    ['stale-location', { timestamp: ago(181) }, { timestamp: ago(180) }],
    [
      'stale-location',
      { timestamp: undefined, locationUpdatedAt: new Date(ago(181)).toISOString() },
      { timestamp: undefined, locationUpdatedAt: new Date(ago(180)).toISOString() },
    ],
    ['stale-location', { ...anchor, trustEvidenceTimestamp: ago(181) }, { ...anchor, timestamp: ago(999) }],
  ])('%s: %j, but not %j', (reason, refused, passes) => {
    expect([reasonFor({ ...browser, ...refused }), reasonFor({ ...browser, ...passes })]).toEqual([
      reason,
      null,
    ])
  })

  it('and when there is none', () => {
    expect([null, undefined, 'Moscow', []].map(reasonFor)).toEqual(Array(4).fill('missing-location'))
  })
})

describe('a position can serve neither navigation nor others', () => {
  it.each<[string, object, Change, Change]>([
    ['invalid-strict-gnss-provenance', strict, { satellitesUsed: 3 }, {}],
    ['invalid-spoof-radio-provenance', anchor, { isSpoofed: true }, {}],
    ['spoofed', phone, { isSpoofed: true }, {}],
    ['stale-location', phone, { timestamp: ago(31) }, { timestamp: ago(30) }],
    ['source-missing', phone, { source: ' ' }, {}],
    ['non-authoritative-source', phone, { source: 'prediction' }, {}],
    ['timestamp-missing', phone, { timestamp: 'yesterday' }, { timestamp: now / 1000 }],
    ['low-confidence', phone, { confidence: 49 }, { confidence: 50 }],
    ['low-confidence', phone, { confidence: undefined }, {}],
    ['invalid-local-navigation-source', phone, { navigationOnly: true }, { navigationOnly: false }],
    ['invalid-local-navigation-provenance', navigation, { confidence: 50, localOnly: false }, {}],
    ['non-native-payload', phone, { fromNativePlugin: false }, { source: 'gps_simulator' }],
    ['non-native-source', phone, { source: 'web' }, { source: 'fused' }],
    ['non-native-source', phone, { source: 'cell', accuracy: null }, { source: 'cell' }],
  ])('%s', (reason, fix, refused, passes) => {
    expect(locationUsageRejection({ ...fix, ...refused }, onPhone)).toBe(reason)
    expect(locationUsageRejection({ ...fix, ...passes }, onPhone)).toBe(null)
  })

  it('after half a minute, or after five for a browser that stands still', () => {
    const standing = { ...browser, speed: 0.4, accuracy: 50, timestamp: ago(300) }
    const moments = [
      standing,
      { ...standing, timestamp: ago(301) },
      { ...standing, speed: 0.5 },
      { ...standing, speed: null },
      { ...standing, accuracy: 51 },
    ]
    expect(moments.map(fix => locationUsageRejection(fix, inBrowser))).toEqual([
      null,
      ...Array(4).fill('stale-location'),
    ])
    expect(isMapDisplayableLocation({ ...browser, timestamp: ago(180) }, inBrowser)).toBe(true)
  })
})

describe('what a position is good for', () => {
  it.each<[string, (fix: object) => boolean, object, Change, Change]>([
    [
      'keeping',
      fix => isPersistenceEligibleLocation(fix, inBrowser),
      browser,
      { confidence: 50 },
      { confidence: 51 },
    ],
    [
      'keeping',
      fix => isPersistenceEligibleLocation(fix, inBrowser),
      browser,
      { accuracy: 0 },
      { accuracy: 1 },
    ],
    ['keeping', fix => isPersistenceEligibleLocation(fix, onPhone), phone, anchor, {}],
    ['exact use', fix => isPreciseLocation(fix, inBrowser), browser, { accuracy: 51 }, { accuracy: 50 }],
    [
      'a place by radio',
      fix => isRadioApproximateDisplayable(fix, onPhone),
      anchor,
      { accuracy: 151 },
      { accuracy: 150 },
    ],
    [
      'a place by radio',
      fix => isRadioApproximateDisplayable(fix, onPhone),
      anchor,
      { trustEvidenceTimestamp: ago(121) },
      { trustEvidenceTimestamp: ago(120) },
    ],
    [
      'a rough place',
      fix => isCoarseDisplayableLocation(fix, inBrowser),
      browser,
      { isPredicted: true },
      { accuracy: 150 },
    ],
    ['showing', fix => isDisplayableLocation(fix, onPhone), anchor, { accuracy: 151 }, {}],
    ['trust', hasTrustedLocationProvenance, phone, { independentlyVerified: false }, browser],
    ['trust', hasTrustedLocationProvenance, phone, navigation, anchor],
  ])('%s', (_, isGood, fix, refused, passes) => {
    expect([isGood({ ...fix, ...refused }), isGood({ ...fix, ...passes })]).toEqual([false, true])
  })

  it.each([
    [{ speed: 10 }, 36],
    [{ speed: 0 }, 0],
    [{ speed: 56 }, null],
    [{ speed: -1 }, null],
    [{ speed: true }, null],
    [{ speed: '' }, null],
    [{ speed: 10, timestamp: ago(10) }, 36],
    [{ speed: 10, timestamp: ago(11) }, null],
    [{ speed: 10, accuracy: 51 }, null],
    [{ speed: 10, isStale: true }, null],
  ])('showing the speed: %j is %j km/h', (change, kmh) => {
    expect(locationDisplaySpeedKmh({ ...browser, ...change }, inBrowser)).toBe(kmh)
  })
})
