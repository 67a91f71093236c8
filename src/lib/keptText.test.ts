import { Capacitor } from '@capacitor/core'
import { nextTick } from 'vue'
import { expect, it, vi } from 'vitest'
import { keptText } from './keptText'

it.each([
  ['the phone’s own application, which the phone has ended', true, false, 'Стою у моста'],
  ['the same on the home screen', false, true, 'Стою у моста'],
  ['a tab that was closed', false, false, ''],
])('leaves of what was written in %s', async (place, isNative, matches, left) => {
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(isNative)
  vi.stubGlobal('matchMedia', () => ({ matches }))
  keptText(place).value = 'Стою у моста'
  await nextTick()
  sessionStorage.clear()
  vi.resetModules()
  const { keptText: keptAfterwards } = await import('./keptText')
  expect(keptAfterwards(place).value).toBe(left)
})
