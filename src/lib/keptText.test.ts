import { Capacitor } from '@capacitor/core'
import { nextTick } from 'vue'
import { expect, it, vi } from 'vitest'
import { keptText } from './keptText'

it.each([
  ['the phone’s own application, which the phone has ended', true, 'Стою у моста'],
  ['a tab that was closed', false, ''],
])('leaves of what was written in %s', async (_, isNative, left) => {
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(isNative)
  keptText(`form${isNative}`).value = 'Стою у моста'
  await nextTick()
  sessionStorage.clear()
  vi.resetModules()
  const { keptText: keptAfterwards } = await import('./keptText')
  expect(keptAfterwards(`form${isNative}`).value).toBe(left)
})
