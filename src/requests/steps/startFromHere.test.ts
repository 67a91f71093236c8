import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { smartGeolocation } from '@/location/smartGeolocation'
import { apiService } from '@/server/api/apiService'
import { useAuthStore } from '@/server/auth/authStore'
import { DRIVE_KEYS } from '@/server/locationPrivacy'
import { failureText } from '@/shell/errorTexts/failureText'
import { startFromHere } from './routeSteps'

const tracking = vi.hoisted(() => ({
  start: async () => ({ success: true }),
  ensureActiveRequest: async () => ({ success: true }),
  isLocationSessionReady: vi.fn(),
  reserveActiveRequestIntent: (requestId: string) => ({ requestId }),
  isActiveRequestIntentCurrent: () => true,
  clearActiveRequest: vi.fn(),
  cancelActiveRequestIntent: vi.fn(),
}))
vi.mock('@/location/backgroundLocation', () => ({ backgroundLocation: tracking }))

vi.mock('@/location/smartGeolocation', () => ({ smartGeolocation: { getLocation: vi.fn() } }))
vi.mock('@/server/api/apiService', () => ({ apiService: { startEnRoute: vi.fn(), startRoute: vi.fn() } }))

const getLocation = vi.mocked(smartGeolocation.getLocation)
const tellService = vi.mocked(apiService.startEnRoute)
const here = () => ({ lat: 54.7, lon: 20.5, accuracy: 10, source: 'gps', timestamp: Date.now() })

beforeEach(() => {
  setActivePinia(createPinia())
  useAuthStore().$patch({ token: 'token', user: { id: 'igor' } as never })
  tracking.isLocationSessionReady.mockReturnValue(true)
  tracking.clearActiveRequest.mockReset()
  tellService.mockReset().mockResolvedValue({ success: true, data: { eta_minutes: 7 } })
})

it('tells the service from where the helper sets out, and gives its estimate', async () => {
  const fix = here()
  getLocation.mockResolvedValue(fix)
  expect(await startFromHere('request')).toEqual({ eta_minutes: 7 })
  expect(tellService).toHaveBeenCalledWith('request', fix, { authToken: 'token' })
  expect(getLocation, 'waits for more than the next mast').toHaveBeenCalledWith(
    expect.objectContaining({ patient: true }),
  )
})

it.each([
  ['only tells where it was', { ...here(), source: 'cached', confidence: 30 }],
  ['tells nothing, as a phone whose satellites are forged', null],
  [
    'then only knows the radio stations around it',
    { ...here(), fromNativePlugin: true, spoofQuarantine: true },
  ],
])('sets out also where the device %s', async (_, fix) => {
  getLocation.mockResolvedValue(fix)
  const timestamp = new Date().toISOString()
  vi.mocked(apiService.startRoute).mockResolvedValue({
    success: true,
    data: { en_route_started_at: timestamp },
  })
  expect(await startFromHere('request')).toEqual({ timestamp })
  expect(tellService).not.toHaveBeenCalled()
})

it('leaves the map no other drive to go on with', async () => {
  getLocation.mockResolvedValue(here())
  const keep = (kept: object) => localStorage.setItem(DRIVE_KEYS.session, JSON.stringify(kept))
  keep({ source: 'request', requestId: 'request' })
  await startFromHere('request')
  expect(localStorage.getItem(DRIVE_KEYS.session)).not.toBeNull()
  keep({ source: 'manual' })
  const started = startFromHere('request')
  expect(localStorage.getItem(DRIVE_KEYS.session), 'also while the phone finds itself').toBeNull()
  await started
})

it('sets out at once where the phone is put away before it has found itself', async () => {
  getLocation.mockReturnValue(new Promise(() => {}))
  vi.mocked(apiService.startRoute).mockResolvedValue({ success: true, data: {} })
  const started = startFromHere('request')
  await vi.waitFor(() => expect(getLocation).toHaveBeenCalled())
  vi.spyOn(document, 'hidden', 'get').mockReturnValueOnce(true)
  document.dispatchEvent(new Event('visibilitychange'))
  await started
})

it.each([
  ['a guessed place', { confidence: 19 }, true, 'Не удалось определить местоположение'],
  ['a forged place', { isSpoofed: true }, true, 'Геопозиция ещё не подтверждена системой антиспуфинга'],
  ['no way for the position', {}, false, 'Не удалось подтвердить безопасную передачу геопозиции'],
])('begins no drive with %s', async (_, fix, isReady, reason) => {
  getLocation.mockResolvedValue({ ...here(), ...fix })
  tracking.isLocationSessionReady.mockReturnValue(isReady)
  const failure = await startFromHere('request').catch((error: unknown) => error)
  expect(failureText(failure, '')).toBe(reason)
  expect(tellService).not.toHaveBeenCalled()
  expect(tracking.clearActiveRequest).toHaveBeenCalledOnce()
})

it.each([
  [{}, 'Не удалось начать безопасную передачу геопозиции'],
  [{ success: false, message: 'Заявка уже закрыта' }, 'Заявка уже закрыта'],
  [{ success: true, data: { success: false, message: 'Заявка уже закрыта' } }, 'Заявка уже закрыта'],
])('after the answer %j the position goes on: the service may have the drive', async (answer, reason) => {
  getLocation.mockResolvedValue(here())
  tellService.mockResolvedValue(answer)
  const failure = await startFromHere('request').catch((error: unknown) => error)
  expect(failureText(failure, '')).toBe(reason)
  expect(tracking.clearActiveRequest).not.toHaveBeenCalled()
})
