/*
 * Checks what `smartLocation` answers when the phone fails and what it hands over when asked.
 * Whatever operation of the plugin is called ends in the single mock `phone.call`, which rejects
 * unless a test says otherwise.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { smartLocation } from './smartLocation'

const phone = vi.hoisted(() => ({ isNative: true, call: vi.fn() }))
vi.mock('@/lib/nativeShell', () => ({
  isNativeShell: () => phone.isNative,
  hasNativePlugin: () => phone.isNative,
  // The name of the operation is bound as the first argument, so assertions see it before the
  // options.
  nativePlugin: () => new Proxy({}, { get: (_, operation) => phone.call.bind(null, operation) }),
}))

beforeEach(() => {
  phone.isNative = true
  phone.call.mockReset().mockRejectedValue(new Error('gone'))
})

it.each([
  ['requestBackgroundLocationPermission', 'BACKGROUND_LOCATION_PERMISSION_REQUEST_FAILED'],
  ['openBackgroundLocationSettings', 'BACKGROUND_LOCATION_SETTINGS_OPEN_FAILED'],
  ['openLocationSourceSettings', 'LOCATION_SOURCE_SETTINGS_OPEN_FAILED'],
] as const)('%s tells that it failed', async (operation, code) => {
  expect(await smartLocation[operation]()).toEqual({ success: false, code })
  const reply = { success: true, locationServicesEnabled: true }
  phone.call.mockResolvedValue(reply)
  // The same object, not a copy: a reply of the phone passes through untouched.
  expect(await smartLocation[operation]()).toBe(reply)
})

it('knows no permission where nothing can be asked', async () => {
  const unsupported = { supported: false, backgroundGranted: false, state: 'unsupported' }
  const status = smartLocation.getBackgroundLocationPermissionStatus
  // Here the phone was asked and failed; in a browser it isn't asked at all, hence the two
  // platforms.
  expect(await status()).toMatchObject({ ...unsupported, platform: 'unknown' })
  phone.isNative = false
  expect(await status()).toMatchObject({ ...unsupported, platform: 'web' })
})

it('lets the phone share its measurements only after a clear yes', async () => {
  // The text `yes` is truthy but not `true`, so `enabled === true` sends false. The code comes
  // from the default rejection, not from the odd value.
  expect(await smartLocation.setMapCoverageContribution('yes' as unknown as boolean)).toEqual({
    success: false,
    code: 'MAP_COVERAGE_CONTRIBUTION_UNAVAILABLE',
  })
  expect(phone.call).toHaveBeenLastCalledWith('setMapCoverageContribution', { enabled: false })
})
