import { nextTick } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { measurePosition, requestLocationPermission, watchPosition } from './browserPosition'
import { locationAccess } from './locationAccess'

const permission = Object.assign(new EventTarget(), { state: 'prompt' })
function decide(state: 'granted' | 'denied') {
  permission.state = state
  permission.dispatchEvent(new Event('change'))
}

/** What the person, or their device, answers: no code is a position. */
let refusal: number | null
const geolocation = {
  getCurrentPosition: vi.fn((tell: (position: object) => void, fail: (error: { code: number }) => void) =>
    refusal ? fail({ code: refusal }) : tell({ coords: { latitude: 54.7, longitude: 20.5 }, timestamp: 1 }),
  ),
  watchPosition: vi.fn(() => 7),
  clearWatch: vi.fn(),
}

beforeEach(() => {
  permission.state = 'prompt'
  locationAccess.value = 'open'
  vi.clearAllMocks()
  vi.stubGlobal('navigator', { geolocation, permissions: { query: async () => permission } })
})

it.each([
  ['gives a position', 'prompt', null, true, 'open'],
  ['has none just now', 'prompt', 2, true, 'open'],
  ['was closed without an answer', 'prompt', 1, false, 'asks'],
  ['was told no', 'denied', 1, false, 'refused'],
])('knows what to do when the browser %s', async (_, state, code, may, access) => {
  Object.assign(permission, { state })
  refusal = code
  expect([await requestLocationPermission(), locationAccess.value]).toEqual([may, access])
})

it('asks nobody again who has refused, unless they want something that needs it', async () => {
  refusal = 1
  await requestLocationPermission()
  expect(await requestLocationPermission()).toBe(false)
  expect(geolocation.getCurrentPosition).toHaveBeenCalledTimes(1)
  refusal = null
  expect(await requestLocationPermission({ userInitiated: true })).toBe(true)
  expect(locationAccess.value).toBe('open')
})

it('goes on watching once it is allowed again', async () => {
  const end = watchPosition(() => {})
  decide('denied')
  await nextTick()
  expect(locationAccess.value).toBe('refused')
  decide('granted')
  await nextTick()
  expect([locationAccess.value, geolocation.watchPosition.mock.calls.length]).toEqual(['open', 2])
  end()
})

it('looks anew for a device at rest, which says nothing by itself, once the browser has answered', async () => {
  refusal = null
  const end = watchPosition(() => {})
  await measurePosition({})
  expect(geolocation.clearWatch).not.toHaveBeenCalled()
  await measurePosition({})
  expect(geolocation.clearWatch).toHaveBeenCalledTimes(1)
  end()
})
