import { expect, it } from 'vitest'
import { markerMotion, moveHelper, readHelper, readPosition, renewHelper } from './helper'

const NOW = Date.parse('2026-01-02T10:00:00Z')
const listed = (news: object = {}) =>
  readHelper({
    id: 7,
    last_location_lat: '54.7',
    last_location_lon: 20.5,
    last_location_updated: new Date(NOW).toISOString(),
    ...news,
  })!
/** Tells the helper of the list live, `ms` after it, that they are some metres further north. */
function tell(event: object, { ms = 1_000, meters = 20 } = {}) {
  const place = { latitude: 54.7 + meters / 111_195, longitude: 20.5, timestamp: NOW + ms }
  const position = readPosition({ ...place, ...event })
  return position && moveHelper(listed(), position, NOW + ms)
}

it.each([
  ['a new place', {}, true],
  ['one without a time', { timestamp: undefined }, true],
  ['one as rough as may be', { accuracy: 500 }, true],
  ['one that is too rough', { accuracy: 501 }, false],
  ['one that is hardly suspicious', { warningPoints: 49 }, true],
  ['one that is probably forged', { warningPoints: 50 }, false],
  ['a forged one', { isSpoofed: true }, false],
  ['no place', { latitude: undefined }, false],
  ['the place of devices that know nothing', { latitude: 0, longitude: 0 }, false],
  ['one of before', { timestamp: NOW - 1 }, false],
  ['the same again', { timestamp: NOW }, false],
])('takes %s for what it is', (_, event, isNews) => expect(Boolean(tell(event))).toBe(isNews))

it('survives a time that no calendar knows, and the one after it', () => {
  const helper = tell({ timestamp: 8e18 })!
  expect(helper.at).toBe(NOW)
  expect(
    moveHelper(tell({ timestamp: 8e15 })!, readPosition({ latitude: 1, longitude: 1, timestamp: NOW })!, NOW),
  ).toBeTruthy()
})

it.each([
  ['drives for as long as the way took', {}, { ms: 1_000, even: true }],
  ['drives no longer than that looks like driving', { ms: 9_000 }, { ms: 3_000, even: true }],
  ['jumps where nobody can have driven', { meters: 200 }, { ms: 0 }],
  ['jumps after a long silence', { ms: 15_001 }, { ms: 0 }],
])('%s', (_, way: { ms?: number; meters?: number }, motion) => {
  const ms = way.ms ?? 1_000
  expect(markerMotion(listed(), tell({}, way)!, NOW + ms)).toEqual(motion)
})

it('stands still under the unrest of its position', () => {
  expect(tell({}, { meters: 0.9 })!.place).toEqual({ lat: 54.7, lon: 20.5 })
  expect(tell({}, { meters: 1.1 })!.place.lat).toBeGreaterThan(54.7)
})

it('believes the helper more than an older list', () => {
  const helper = tell({})!
  const later = (ms: number) =>
    listed({ is_online: false, last_location_updated: new Date(NOW + ms).toISOString() })
  expect(renewHelper(helper, later(2_000), NOW + 5_999), 'they have only just told').toBe(helper)
  expect(renewHelper(helper, later(0), NOW + 6_000), 'the list is older').toBe(helper)
  expect(renewHelper(helper, later(2_000), NOW + 6_000).told.is_online).toBe(false)
  expect(renewHelper(helper, later(2_000), NOW - 60_000).told.is_online, 'the clock was set back').toBe(false)
})
