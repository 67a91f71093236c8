import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { stubTabLocks } from '@/lib/testTabLocks'
import { apiService } from '../api/apiService'
import { clearForSignIn } from '../device/deviceDatabase'
import { wsService } from '../live/wsService'
import { captureWebPushCredential, storeWebPushCredential } from '../push/webPushCredential'
import { readWebPushOwner, writeWebPushOwner } from '../push/webPushOwner'
import { useAuthStore } from './authStore'
import { SIGN_IN_ID, testToken } from './testToken'

vi.mock('../device/deviceDatabase', () => ({ clearForSignIn: vi.fn(async () => true) }))

beforeEach(() => {
  localStorage.clear()
  setActivePinia(createPinia())
  stubTabLocks()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => {
  vi.unstubAllGlobals()
  wsService.disconnect() // the live connection waits for its turn to begin
})

it('follows somebody whose push messages the service does not end', async () => {
  const data = {
    user: { id: 'anna', is_active: true, email: 'a@b.example' },
    accessToken: testToken(),
    refreshToken: testToken(),
  }
  vi.spyOn(apiService, 'login').mockResolvedValue({ success: true, data })
  const revoke = vi.fn().mockRejectedValue(new TypeError('Failed to fetch'))
  vi.stubGlobal('fetch', revoke)
  writeWebPushOwner('igor')
  localStorage.setItem('kivrel:store:draft:chat-cache:v2:igor:direct:1', 'Код 4512')
  storeWebPushCredential('installation', 'of-igor')

  await useAuthStore().login({ login: 'anna@kivrel.example', password: 'x' }, true, 0)
  expect(revoke).toHaveBeenCalledTimes(2)
  expect(captureWebPushCredential().snapshot).toBeNull()
  expect(readWebPushOwner()).toEqual({ confirmed: true, userId: 'anna', sessionId: SIGN_IN_ID })
  expect(useAuthStore().token).toBe(data.accessToken)
  expect(Object.keys(localStorage).join()).not.toContain('igor')
  expect(clearForSignIn).toHaveBeenCalledExactlyOnceWith('anna')
})
