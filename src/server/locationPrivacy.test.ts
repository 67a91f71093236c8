import { expect, it, vi } from 'vitest'
import { listen } from '@/lib/listen'
import { clearLocationPrivacyKeys, LOCATION_PRIVACY_CLEAR_EVENT } from './locationPrivacy'

it('removes where somebody was, in the places named, and tells the location services', () => {
  for (const storage of [localStorage, sessionStorage]) {
    for (const key of ['geo_cache', 'osm_state', 'theme']) storage.setItem(key, 'x')
  }
  const told = vi.fn()
  const stop = listen(window, LOCATION_PRIVACY_CLEAR_EVENT, told)
  clearLocationPrivacyKeys({ local: false })
  expect([localStorage.length, Object.keys(sessionStorage)]).toEqual([3, ['theme']])
  clearLocationPrivacyKeys()
  expect([Object.keys(localStorage), told.mock.calls.length]).toEqual([['theme'], 2])
  stop()
})
