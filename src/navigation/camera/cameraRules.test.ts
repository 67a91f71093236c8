import { expect, it } from 'vitest'
import type { NavigationPosition } from '../navigationPosition'
import {
  buildNavigationCameraPresentation,
  cameraAnimation,
  navigationTargetZoom,
  radioUncertaintyRadius,
  readDisplayPoint,
} from './cameraRules'

const here = { lat: 54.71, lon: 20.51 }
const now = 1_750_000_000_000

/** What the phone shows while satellite positions are being forged. */
const byRadio: NavigationPosition = {
  ...here,
  accuracy: 100,
  confidence: 80,
  timestamp: now,
  trustEvidenceTimestamp: now,
  source: 'wifi',
  radioAnchorSource: 'wifi-fingerprint',
  positionMode: 'spoof_radio_approximate',
  radioMotionDecision: 'continuous',
  deliveryScope: 'local_only',
  continuityProven: true,
  allowAutoRecenter: true,
  fromNativePlugin: true,
  spoofQuarantine: true,
  radioAnchorPresentation: true,
  independentlyVerified: true,
  nativeMotionValidated: true,
  isSpoofed: false,
  localOnly: true,
  serverEligible: false,
}
const reacquired = {
  ...byRadio,
  radioMotionDecision: 'reacquired',
  continuityProven: false,
  allowAutoRecenter: false,
}

it.each([
  [
    { displayLat: 54.72, displayLon: 20.52 },
    { lat: 54.72, lon: 20.52 },
  ],
  [{}, here],
  [{ lat: 91 }, null],
  [{ displayLat: NaN }, null],
])('draws a position with %o at %o', (fields, place) =>
  expect(readDisplayPoint({ ...here, ...fields })).toEqual(place),
)

it.each([
  [0, 17.25, 16.75],
  [5, 17.25, 16.75],
  [7.5, 17, 16.5],
  [10, 17, 16.5],
  [15, 16.5, 16],
  [22.5, 16, 15.5],
  [1000, 15.75, 15.25],
])('shows more of the road at %s m/s', (speed, courseUp, northUp) => {
  expect(navigationTargetZoom(speed, 'course-up')).toBe(courseUp)
  expect(navigationTargetZoom(speed, 'north-up')).toBe(northUp)
})

const onRoute = { routeMatched: true, routeBearing: 90 }
it.each([
  ['along the route', { ...onRoute, speed: 10, heading: 80 }, 90],
  ['along the route, where the device tells no speed', { ...onRoute, speed: null, pace: 10 }, 90],
  ['as measured, when slow', { ...onRoute, speed: 1, heading: 80 }, 80],
  ['as measured, away from the route', { routeBearing: 90, speed: 10, heading: -10 }, 350],
  ['as before, when standing', { ...onRoute, speed: 0.5, heading: 80 }, 45],
  ['along the route, by radio', { ...byRadio, ...onRoute, heading: 80 }, 90],
  ['as before, by radio alone', { ...byRadio, speed: 10, heading: 80 }, 45],
  ['as before, found again by radio', { ...reacquired, ...onRoute }, 45],
])('takes the course %s', (_, fields, course) =>
  expect(buildNavigationCameraPresentation({ ...here, ...fields }, 'course-up', 45)!.course).toBe(course),
)

it('begins in the direction of the route', () => {
  const position = { ...here, ...onRoute, speed: 0 }
  expect(buildNavigationCameraPresentation(position, 'course-up', null)!.course).toBe(90)
})

it.each([
  ['measured', {}, true],
  ['proven by radio', byRadio, true],
  ['found again by radio', reacquired, false],
])('a position that is %s may move the map: %s', (_, fields, may) =>
  expect(buildNavigationCameraPresentation({ ...here, ...fields }, 'north-up', 0)!.allowAutoRecenter).toBe(
    may,
  ),
)

it.each([
  ['forged', { isSpoofed: true }],
  ['by radio that nobody vouches for', { ...byRadio, independentlyVerified: false }],
])('shows no position that is %s', (_, fields) =>
  expect(buildNavigationCameraPresentation({ ...here, ...fields }, 'course-up', 0)).toBeNull(),
)

it.each([
  [1000, 10, 1000],
  [40, 10, 300],
  [9000, 10, 2500],
  [0, 10, 360],
  [1000, 0.5, 360],
])('after %i ms at %s m/s goes on for %i ms', (since, speed, ms) =>
  expect(cameraAnimation(since, speed)).toEqual({ ms, even: speed === 10 }),
)

it.each([
  [10, 800],
  [120, 5000],
  [-5, 100],
])('may be anywhere, %i s after the radio stations placed it, within %i m', (seconds, meters) =>
  expect(radioUncertaintyRadius(byRadio, { now: now + seconds * 1000 })).toBe(meters),
)
it('knows how exact a measured position is', () =>
  expect(radioUncertaintyRadius({ ...here, accuracy: 10 })).toBeNull())
