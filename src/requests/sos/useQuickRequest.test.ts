import { createApp, nextTick, ref } from 'vue'
import { createPinia } from 'pinia'
import { createMemoryHistory, createRouter } from 'vue-router'
import { beforeEach, expect, it, vi } from 'vitest'
import { smartGeolocation } from '@/location/smartGeolocation'
import { reverseGeocode } from '@/location/geocoding/geocodingService'
import { apiService } from '@/server/api/apiService'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { useToast } from '@/shell/toasts/useToast'
import { useQuickRequest } from './useQuickRequest'

vi.mock('@/location/smartGeolocation', () => ({ smartGeolocation: { getLocation: vi.fn() } }))
vi.mock('@/location/geocoding/geocodingService', () => ({ reverseGeocode: vi.fn() }))
vi.mock('@/server/api/apiService', () => ({
  apiService: { createHelpRequest: vi.fn(), getRequestConfig: vi.fn(), getMyRequests: async () => [] },
}))

const settings = {
  minAmount: 100,
  maxAmount: 100_000,
  requestsPaused: false,
  problemTypes: [{ value: 'battery' }],
}
const fix = { lat: 54.7265, lon: 20.4871, accuracy: 12, source: 'web', confidence: 90 }
const created = { success: true, data: { id: '6f1d2a52-8d5c-4b1e-9f3a-0a1b2c3d4e5f', status: 'active' } }

const isOpen = ref(false)
let sos: ReturnType<typeof useQuickRequest>
const getLocation = vi.mocked(smartGeolocation.getLocation)
const createHelpRequest = vi.mocked(apiService.createHelpRequest)
const getRequestConfig = vi.mocked(apiService.getRequestConfig)

beforeEach(async () => {
  vi.useFakeTimers()
  getRequestConfig.mockReset().mockResolvedValue({ success: true, data: settings })
  getLocation.mockReset().mockResolvedValue(fix)
  createHelpRequest.mockReset().mockResolvedValue(created)
  vi.mocked(reverseGeocode).mockReset().mockResolvedValue(null)
  useToast().clearAll()

  const path = '/:all(.*)'
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path, component: {} }] })
  const app = createApp({ setup: () => void (sos = useQuickRequest(isOpen)), render: () => null })
  app.use(router).use(createPinia())
  app.mount(document.createElement('div'))
  isOpen.value = true
  await vi.advanceTimersByTimeAsync(0)
  return () => app.unmount()
})

it('names a place by its coordinates where nobody knows a better name', async () => {
  vi.mocked(reverseGeocode).mockResolvedValue({ name: 'Лес ' } as never)
  await sos.create('battery')
  expect(createHelpRequest.mock.lastCall![0]).toMatchObject({
    amount: 500,
    address: 'Координаты: 54.726500, 20.487100',
    location_accuracy: 12,
    location_method: 'web',
    location_confidence: 90,
  })
  expect(isOpen.value).toBe(false)
})

it.each([
  ['nobody knows', async () => null],
  ['was theirs an hour ago', async () => ({ ...fix, source: 'cached' })],
  ['is a guess', async () => ({ ...fix, confidence: 20 })],
  ['is known to some kilometres', async () => ({ ...fix, accuracy: 1800 })],
  ['is never told', () => new Promise<null>(() => {})],
])('asks nobody for help at a place that %s', async (_, locate) => {
  getLocation.mockImplementation(locate)
  void sos.create('battery')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(sos.mistake.value).toMatch(/^Не удалось точно определить, где вы/)
  expect(sos.creating.value).toBe(null)
  expect(createHelpRequest).not.toHaveBeenCalled()
})

it.each([
  [createHttpError(403, { code: 'new_requests_paused', message: 'Пауза' }), 'Новые заявки временно'],
  [createHttpError(403), 'подтвердите номер телефона'],
  [createHttpError(403, { code: 'BLOCKED', message: 'Аккаунт заблокирован' }), 'Аккаунт заблокирован'],
  [createHttpError(409), 'уже есть активная заявка'],
  [createHttpError(429), 'дневной лимит'],
  [createHttpError(500, { message: 'Внутренняя ошибка' }), 'Проверьте «Мои заявки»'],
  [new Error('Network Error'), 'Проверьте «Мои заявки»'],
])('after %o it says what to do', async (error, words) => {
  createHelpRequest.mockRejectedValue(error)
  await sos.create('battery')
  expect(sos.mistake.value).toContain(words)
  expect(isOpen.value).toBe(true)
  expect(useToast().toasts.value).toEqual([])
})

it('is silent once the dialog is closed, and sends nothing any more', async () => {
  getLocation.mockImplementation(async () => {
    isOpen.value = false
    await nextTick()
    return fix
  })
  await sos.create('battery')
  expect(createHelpRequest).not.toHaveBeenCalled()
  expect(useToast().toasts.value).toEqual([])
})

it.each([
  [{ minAmount: '1200' }, { fuel: 1200, towing: 1500 }],
  [{ minAmount: 99 }, undefined],
  [{ maxAmount: 100_001 }, undefined],
  [{ requestsPaused: undefined }, { fuel: 1000, towing: 1500 }],
  [{ problemTypes: null }, undefined],
])('offers what the operators allow: %j', async (changes, rewards) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const problemTypes = ['fuel', 'towing', 'sober_driver'].map(value => ({ value }))
  getRequestConfig.mockResolvedValue({ data: { ...settings, problemTypes, ...changes } })
  await sos.loadSettings()
  expect(sos.settings.value?.rewards).toEqual(rewards)
})
