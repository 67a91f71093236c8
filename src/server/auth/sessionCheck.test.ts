import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { codedError } from '@/lib/codedError'
import { apiService } from '../api/apiService'
import { useAuthStore } from './authStore'
import { offlineCachedSessionEligibility } from './sessionCheck'
import { testToken } from './testToken'

vi.mock('../device/deviceDatabase', () => ({ clearAll: vi.fn() }))

const anna = { id: 'anna', full_name: 'Анна' }
const me = vi.fn()

function openPage(token = testToken()) {
  const stored = { token, refreshToken: testToken(), user: JSON.stringify(anna) }
  for (const [key, value] of Object.entries(stored)) localStorage.setItem(key, value)
  apiService.setToken(token)
  return useAuthStore()
}

beforeEach(() => {
  localStorage.clear()
  setActivePinia(createPinia())
  let last: Promise<unknown> = Promise.resolve()
  const request = (_name: string, _options: object, task: () => Promise<unknown>) =>
    (last = last.then(task, task))
  vi.stubGlobal('navigator', { onLine: true, locks: { request } })
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.spyOn(apiService, 'getMe').mockImplementation(me)
  me.mockReset()
})

const failure = (status: number) => codedError('ERR_BAD_RESPONSE', 'no', { response: { status } })

it.each([
  ['the person', { success: true, data: { user: anna } }, 'verified'],
  ['nothing but the person', anna, 'verified'],
  ['nobody', { success: true }, 'anonymous'],
])('a check that is answered with %s', async (_, reply, state) => {
  me.mockResolvedValue(reply)
  const auth = openPage()
  await auth.checkAuth()
  expect(auth.authBootstrapState).toBe(state)
})

it.each([
  ['goes on with what the device knows', testToken(), 'offline-cached'],
  ['does not with an expired token', testToken({ exp: 1 }), 'anonymous'],
  ["nor with somebody else's", testToken({ id: 'igor' }), 'anonymous'],
])('while the service is down a person %s', async (_, token, state) => {
  me.mockRejectedValue(failure(503))
  const auth = openPage(token)
  await auth.checkAuth()
  expect([auth.authBootstrapState, auth.token]).toEqual([state, token])
})

it('a profile that was changed during the check is the newer one', async () => {
  const auth = openPage()
  me.mockImplementation(async () => {
    auth.user = { ...anna, full_name: 'Анна С.' }
    return anna
  })
  await auth.checkAuth()
  expect([auth.authBootstrapState, auth.user?.full_name]).toEqual(['verified', 'Анна С.'])
})

describe('changes of the profile', () => {
  it('do not undo each other', async () => {
    const auth = openPage()
    auth.user = anna
    vi.spyOn(apiService, 'updateProfile').mockImplementation(async changes => ({
      success: true,
      data: changes,
    }))
    await Promise.all([
      auth.updateProfile({ notify_sound: false }),
      auth.updateProfile({ allow_calls: false }),
    ])
    const changed = { ...anna, notify_sound: false, allow_calls: false }
    expect([auth.user, JSON.parse(localStorage.getItem('user')!)]).toEqual([changed, changed])
  })

  it('say why they were refused', async () => {
    const refusal = codedError('ERR_BAD_REQUEST', 'no', {
      response: { status: 400, data: { message: 'Номер занят' } },
    })
    vi.spyOn(apiService, 'updateProfile').mockRejectedValue(refusal)
    const auth = openPage()
    await expect(auth.updateProfile({ phone: '1' })).rejects.toBe(refusal)
    expect(auth.error).toBe('Номер занят')
  })
})

it.each([
  ['no token', null, 'token-missing'],
  ['half a token', 'a.b', 'token-malformed'],
  ['a token that names only `sub`', testToken({ id: undefined }), 'owner-mismatch'],
])('with %s nobody goes on offline', (_, token, reason) => {
  expect(offlineCachedSessionEligibility({ token, user: anna })).toMatchObject({ eligible: false, reason })
})
