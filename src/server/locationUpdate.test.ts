import { expect, it, vi } from 'vitest'
import { buildLocationPayload, isFreshServerLocation } from './locationUpdate'

it.each([
  [
    'a browser can vouch for nothing',
    { locationTrustKind: 'cross_validated_gnss', satellitesUsed: 9, warningPoints: null },
    { clientPlatform: 'web', locationTrustKind: 'browser_geolocation', warningPoints: 0 },
  ],
  [
    'a phone says nothing of its trust',
    { clientPlatform: 'android_native' },
    { clientPlatform: 'android_native', locationTrustKind: 'unverified' },
  ],
  [
    'a phone has looked for forged positions',
    { fromNativePlugin: true, mockProviderDetected: false },
    { clientPlatform: 'android_native', mockProviderDetected: false },
  ],
])('tells how far a position can be trusted: %s', (_, fix, told) => {
  const payload = buildLocationPayload(fix)
  expect(payload).toMatchObject(told)
  expect('satellitesUsed' in payload).toBe(false)
})

it.each([
  ['exact and new', {}, true],
  ['of unknown accuracy', { accuracy: null }, true],
  ['two minutes old', { timestamp: 880_000 }, true],
  ['older', { timestamp: 879_999 }, false],
  ['without time', { timestamp: null }, false],
  ['guessed from the network', { source: ' IP ' }, false],
  ['too vague', { accuracy: 10_001 }, false],
])('a position that is %s: %s', (_, fix, fresh) => {
  vi.spyOn(Date, 'now').mockReturnValue(1_000_000)
  const good = { source: 'gps', accuracy: 10, timestamp: 1_000_000 }
  expect(isFreshServerLocation({ ...good, ...fix })).toBe(fresh)
})
