import { expect, it } from 'vitest'
import { isAppleTouchDevice, notificationPromptState, type PlatformSnapshot } from './applePlatform'

const IPHONE = 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X)'
const MAC = 'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7)'
const ANDROID = 'Mozilla/5.0 (Linux; Android 14)'

const platform = (given: Partial<PlatformSnapshot>): PlatformSnapshot => ({
  userAgent: ANDROID,
  maxTouchPoints: 5,
  standalone: false,
  native: false,
  notificationApi: true,
  pushApi: true,
  ...given,
})

it.each([
  [IPHONE, 5, true],
  [MAC, 5, true],
  [MAC, 0, false],
  [ANDROID, 5, false],
])('%s with %i touch points: an Apple touch device is %s', (userAgent, maxTouchPoints, expected) =>
  expect(isAppleTouchDevice({ userAgent, maxTouchPoints })).toBe(expected),
)

const withoutPush = { notificationApi: false, pushApi: false }
it.each([
  ['a phone that can ask', {}, 'default', 'ask'],
  ['a person who has refused', {}, 'denied', 'blocked'],
  ['a person who has agreed', {}, 'granted', 'hidden'],
  ['the phone application', { native: true }, 'default', 'hidden'],
  ['Safari on an iPad', { ...withoutPush, userAgent: MAC }, 'default', 'needs_home_screen'],
  [
    'an old installed application',
    { ...withoutPush, userAgent: IPHONE, standalone: true },
    'default',
    'unsupported',
  ],
  ['an old browser', withoutPush, 'default', 'unsupported'],
] as const)('for %s the prompt is right', (_, given, permission, expected) =>
  expect(notificationPromptState(platform(given), permission)).toBe(expected),
)
