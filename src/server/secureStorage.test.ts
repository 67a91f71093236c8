import { beforeEach, expect, it, vi } from 'vitest'
import { logger } from './logger'
import { secureStorage } from './secureStorage'

const phone = vi.hoisted(() => ({
  isNative: false,
  plugin: {
    set: vi.fn(),
    get: vi.fn(),
    remove: vi.fn(),
    removeIfExact: vi.fn(),
    clear: vi.fn(),
    keys: vi.fn(),
  },
}))
vi.mock('@/lib/nativeShell', () => ({
  isNativeShell: () => phone.isNative,
  nativePlugin: () => phone.plugin,
}))

beforeEach(() => {
  localStorage.clear()
  phone.isNative = false
  vi.spyOn(logger, 'warn').mockImplementation(() => {})
  for (const call of Object.values(phone.plugin)) call.mockReset().mockRejectedValue(new Error('no answer'))
})

it('keeps texts and records in a browser, apart from everything else', async () => {
  localStorage.setItem('theme', 'dark')
  expect(await secureStorage.set('auth_token', 'abc')).toEqual({ success: true })
  await secureStorage.set('settings', { volume: 3 })
  expect(localStorage.getItem('secure_auth_token')).toBe('abc')
  expect(await secureStorage.getJson('settings')).toEqual({ volume: 3 })
  expect(await secureStorage.getJson('auth_token', 'nothing')).toBe('nothing')
  expect((await secureStorage.keys()).sort()).toEqual(['auth_token', 'settings'])

  expect(await secureStorage.removeIfExact('auth_token', 'xyz')).toEqual({ success: true, deleted: false })
  expect(await secureStorage.get('auth_token')).toBe('abc')
  expect(await secureStorage.removeIfExact('auth_token', 'abc')).toEqual({ success: true, deleted: true })
  expect(await secureStorage.clear()).toEqual({ success: true })
  expect(Object.keys(localStorage)).toEqual(['theme'])
})

it('counts only what the phone confirms, and leaves no copy in the browser', async () => {
  phone.isNative = true
  localStorage.setItem('secure_auth_token', 'old')
  expect(await secureStorage.get('auth_token')).toBe('old')
  expect(await secureStorage.set('auth_token', 'abc')).toEqual({
    success: false,
    error: 'NATIVE_SET_UNCONFIRMED',
  })
  expect(localStorage.getItem('secure_auth_token')).toBe('old')
  expect(await secureStorage.removeIfExact('auth_token', 'abc')).toEqual({
    success: false,
    deleted: false,
    error: 'NATIVE_EXACT_REMOVE_UNCONFIRMED',
  })
  expect(await secureStorage.remove('auth_token')).toEqual({
    success: false,
    error: 'NATIVE_REMOVE_UNCONFIRMED',
  })
  expect(localStorage.getItem('secure_auth_token')).toBeNull()
})

it("uses the phone's protected storage in place of the browser's", async () => {
  phone.isNative = true
  phone.plugin.set.mockResolvedValue({ success: true })
  phone.plugin.get.mockResolvedValue({ value: null })
  phone.plugin.removeIfExact.mockResolvedValue({ success: true, deleted: true })
  expect(await secureStorage.set('auth_token', 'abc')).toEqual({ success: true })
  expect(localStorage).toHaveLength(0)
  localStorage.setItem('secure_auth_token', 'old')
  expect(await secureStorage.get('auth_token')).toBeNull()
  expect(await secureStorage.removeIfExact('auth_token', 'abc')).toEqual({ success: true, deleted: true })
  expect(phone.plugin.removeIfExact).toHaveBeenCalledWith({ key: 'auth_token', expectedValue: 'abc' })
})
