import { expect, it } from 'vitest'
import { normalizeBackgroundLocationPermission } from './backgroundLocationPermission'

const android = { supported: true, platform: 'android', foregroundGranted: true, backgroundRequired: true }

it.each([
  ['no answer', null, 'unsupported'],
  ['another system', { ...android, platform: 'ios' }, 'unsupported'],
  ['no location at all', { ...android, foregroundGranted: false, backgroundGranted: true }, 'denied'],
  ['the location in use only', android, 'foreground-only'],
  ['all of it', { ...android, backgroundGranted: true }, 'granted'],
  ['a version that knows no difference', { ...android, backgroundRequired: false }, 'granted'],
] as const)('takes %s for "%s"', (_, told, state) =>
  expect(normalizeBackgroundLocationPermission(told).state).toBe(state),
)
