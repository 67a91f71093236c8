/*
 * Checks which vibration reaches the browser and which call reaches the phone's plugin, with both
 * replaced by recording mocks. The feedback setting is switched on again before each test, because
 * remoteConfig is shared by all of them.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { haptics } from './haptics'
import { remoteConfig } from './remoteConfig'

/**
 * Vitest lifts vi.mock above the imports, so the object its factory uses has to be hoisted as
 * well.
 */
const phone = vi.hoisted(() => ({
  isNative: false,
  plugin: { vibrate: vi.fn(), impact: vi.fn(), notification: vi.fn() },
}))
vi.mock('@/lib/nativeShell', () => ({
  isNativeShell: () => phone.isNative,
  nativePlugin: () => phone.plugin,
}))

const vibrate = vi.fn()
beforeEach(() => {
  phone.isNative = false
  vibrate.mockReset()
  Object.assign(navigator, { vibrate })
  remoteConfig.applyConfig({ ui: { hapticFeedback: true } })
})

it('vibrates where there is no finer feedback', async () => {
  await haptics.vibrate()
  await haptics.impact('heavy')
  // An unknown style falls back to medium, hence the 50 below.
  await haptics.impact('gentle' as 'light')
  await haptics.notification('error')
  await haptics.selection()
  expect(vibrate.mock.calls.flat()).toEqual([100, 100, 50, [100, 100, 100, 100, 200], 20])
})

it("uses the phone's own feedback, and the browser's when that fails", async () => {
  phone.isNative = true
  phone.plugin.impact.mockResolvedValue(undefined)
  phone.plugin.notification.mockRejectedValue(new Error('UNIMPLEMENTED'))
  await haptics.impact()
  await haptics.notification('warning')
  expect(phone.plugin.impact).toHaveBeenCalledWith({ style: 'MEDIUM' })
  expect(phone.plugin.notification).toHaveBeenCalledWith({ type: 'WARNING' })
  expect(vibrate.mock.calls).toEqual([[[100, 100, 100]]])
})

it('keeps still when feedback is switched off, and can still be silenced', async () => {
  remoteConfig.applyConfig({ ui: { hapticFeedback: false } })
  await haptics.vibratePattern([50, 50])
  await haptics.cancel()
  // The pattern was dropped, but cancel does not look at the setting and sends its 0.
  expect(vibrate.mock.calls).toEqual([[0]])
})
