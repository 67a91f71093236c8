import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { codedError } from '@/lib/codedError'
import { stubTabLocks } from '@/lib/testTabLocks'
import { apiService } from '../api/apiService'
import { API_PROBE_SUCCESS_EVENT } from '../connectivity'
import { featureHooks } from '../featureHooks'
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
  vi.useRealTimers()
  localStorage.clear()
  setActivePinia(createPinia())
  stubTabLocks()
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.spyOn(apiService, 'getMe').mockImplementation(me)
  me.mockReset()
})

const failure = (status: number) => codedError('ERR_BAD_RESPONSE', 'no', { response: { status } })

it.each([
  ['the person', { success: true, data: { user: anna } }, 'verified'],
  ['nothing but the person', anna, 'verified'],
  ['nobody', { success: true }, 'anonymous'],
  ['somebody else', { id: 'igor', full_name: 'Игорь' }, 'offline-cached'],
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

it('who went on without the service is confirmed as soon as it answers anybody', async () => {
  me.mockRejectedValueOnce(failure(503)).mockResolvedValue(anna)
  const auth = openPage()
  await auth.checkAuth()
  expect(auth.authBootstrapState).toBe('offline-cached')
  dispatchEvent(new Event(API_PROBE_SUCCESS_EVENT))
  await vi.waitFor(() => expect(auth.authBootstrapState).toBe('verified'))
})

it('a service that broke down over the question is asked once more, also when nobody else asks it', async () => {
  vi.useFakeTimers()
  me.mockRejectedValueOnce(failure(500)).mockResolvedValue(anna)
  const auth = openPage()
  await auth.checkAuth()
  expect(auth.authBootstrapState).toBe('offline-cached')
  vi.advanceTimersByTime(2000)
  await vi.waitFor(() => expect(auth.authBootstrapState).toBe('verified'))
})

it('a start without a sign-in waits for no other tab and loads nothing', async () => {
  const location = vi.spyOn(featureHooks, 'backgroundLocation')
  vi.stubGlobal('navigator', { locks: { request: () => new Promise(() => {}) } })
  apiService.setToken(null)
  const auth = useAuthStore()
  await auth.checkAuth()
  expect(auth.authBootstrapState).toBe('anonymous')
  expect(location).not.toHaveBeenCalled()
})

it('a full storage keeps nobody out', async () => {
  me.mockResolvedValue(anna)
  const auth = openPage()
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full')
  })
  await auth.checkAuth()
  expect([auth.authBootstrapState, auth.user]).toEqual(['offline-cached', anna])
})

it.each(['checkAuth', 'refreshUser'] as const)(
  'a profile that is changed during %s is the newer one',
  async ask => {
    const auth = openPage()
    auth.user = anna
    vi.spyOn(apiService, 'updateProfile').mockImplementation(async data => ({ success: true, data }))
    me.mockImplementation(async () => {
      void auth.updateProfile({ full_name: 'Анна С.' })
      await new Promise(resolve => setTimeout(resolve)) // the change waits for its turn in the storage
      return anna
    })
    await auth[ask]()
    expect(auth.user?.full_name).toBe('Анна С.')
  },
)

it('what was asked last is what holds, whichever reply comes first', async () => {
  const auth = openPage()
  auth.user = anna
  const replies: ((user: object) => void)[] = []
  me.mockImplementation(() => new Promise(resolve => replies.push(resolve)))
  const asked = [auth.refreshUser(), auth.refreshUser(), auth.refreshUser()]
  const [first, second, third] = replies
  const as = (full_name: string) => ({ ...anna, full_name })
  first!(as('1'))
  await asked[0]
  third!(as('3'))
  expect(await asked[2]).toMatchObject({ full_name: '3' })
  second!(as('2'))
  expect(await asked[1]).toMatchObject({ full_name: '3' })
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
