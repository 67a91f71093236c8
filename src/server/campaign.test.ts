import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { buildRegistrationAttribution, captureUtmParams, clearUtmParams } from './campaign'

const shell = vi.hoisted(() => ({ platform: 'web' }))
vi.mock('@/lib/nativeShell', () => ({
  isNativeShell: () => shell.platform !== 'web',
  devicePlatform: () => shell.platform,
}))

const land = (address: string) => {
  history.replaceState(null, '', address)
  return captureUtmParams()
}

beforeEach(() => vi.useFakeTimers({ now: new Date('2026-05-01T10:00:00Z') }))
afterEach(() => {
  vi.useRealTimers()
  localStorage.clear()
  shell.platform = 'web'
})

it('remembers campaign and inviting person until they are told', () => {
  const utm = { utm_source: 'vk', captured_at: '2026-05-01T10:00:00.000Z', landing_page: '/register' }
  expect(land('/register?utm_source=vk&utm_medium=&ref=%20abc')).toEqual({ utm, referral: ' abc' })
  // A later way in without a campaign leaves the earlier one.
  expect(land('/?referral_code=def')).toEqual({ utm: null, referral: 'def' })

  const told = { utm_source: 'vk', utm_medium: null, referral_code: 'DEF', registration_source: 'web' }
  expect(buildRegistrationAttribution()).toMatchObject(told)
  clearUtmParams()
  expect(buildRegistrationAttribution()).toMatchObject({ utm_source: null, referral_code: null })
})

it('forgets a campaign after 30 days', () => {
  land('/?utm_source=vk')
  vi.setSystemTime(new Date('2026-05-31T10:00:00Z'))
  expect(buildRegistrationAttribution().utm_source).toBe('vk')
  vi.setSystemTime(new Date('2026-05-31T10:00:01Z'))
  expect(buildRegistrationAttribution().utm_source).toBeNull()
  expect(localStorage).toHaveLength(0)
})

it('says when the storage keeps nothing, so that the address stays as it is', () => {
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  expect(land('/?utm_source=vk')).toEqual({ utm: null, referral: null })
  expect(warn).toHaveBeenCalledOnce()
})

it.each([
  ['Linux; Android 13; Pixel 7 Build/TQ3A', 'android', 'Pixel 7 Build/TQ3A', 'Android 13'],
  ['iPhone; CPU iPhone OS 16_5_1 like Mac OS X', 'ios', 'iPhone', 'iOS 16.5.1'],
  ['iPad; CPU OS 15_2 like Mac OS X', 'ios', 'iPad', 'iOS 15.2'],
  ['Windows NT 10.0; Win64; x64', 'desktop', 'Windows PC', 'Windows 10/11'],
  ['Windows NT 5.1', 'desktop', 'Windows PC', 'Windows 5.1'],
  ['Macintosh; Intel Mac OS X 10_15_7', 'desktop', 'Mac', 'macOS 10.15.7'],
  ['X11; Linux x86_64', 'desktop', 'Linux PC', 'Linux'],
  ['X11; CrOS', 'desktop', null, null],
])('describes the device of "%s"', (system, device_type, device_model, os_version) => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(`Mozilla/5.0 (${system}) AppleWebKit/537.36`)
  expect(buildRegistrationAttribution()).toMatchObject({ device_type, device_model, os_version })
  shell.platform = 'android'
  const inApp = { registration_source: 'android', device_type: 'android', device_model }
  expect(buildRegistrationAttribution()).toMatchObject(inApp)
})
