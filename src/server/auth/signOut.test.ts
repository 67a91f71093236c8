import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { codedError } from '@/lib/codedError'
import { pause } from '@/lib/pause'
import { stubTabLocks } from '@/lib/testTabLocks'
import { apiService } from '../api/apiService'
import * as deviceDatabase from '../device/deviceDatabase'
import { featureHooks } from '../featureHooks'
import { writeWebPushOwner } from '../push/webPushOwner'
import { readAccountDeletionCleanup, setAccountDeletionCleanupMarker } from './accountDeletion'
import { readTokenSignIn } from './authStorage'
import { useAuthStore } from './authStore'
import { SIGN_IN_ID, testToken } from './testToken'
import { withAuthStorageLock } from './withAuthStorageLock'

vi.mock('../device/deviceDatabase', () => ({ clearAll: vi.fn(), clearForSignIn: async () => true }))

const own = testToken()
const igors = testToken({ id: 'igor', sub: 'igor', sid: SIGN_IN_ID.replace('3f', '4f') })
const clearAll = vi.mocked(deviceDatabase.clearAll)
const revoke = vi.fn()

/** A page that has opened with this sign-in in this storage. */
function openPage(storage: Storage, token: string, id: string) {
  const stored = { token, refreshToken: token, user: JSON.stringify({ id }) }
  for (const [key, value] of Object.entries(stored)) storage.setItem(key, value)
  apiService.setToken(token)
  const auth = useAuthStore()
  auth.user = { id }
  return auth
}

beforeEach(() => {
  localStorage.clear()
  sessionStorage.clear()
  setActivePinia(createPinia())
  stubTabLocks()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.spyOn(apiService, 'logoutSession').mockImplementation(revoke)
  revoke.mockReset().mockResolvedValue({ success: true })
  clearAll.mockReset().mockResolvedValue()
})

it('leaves nothing of the account on the device', async () => {
  const auth = openPage(localStorage, own, 'anna')
  localStorage.setItem('kivrel:store:invitations', '[]')
  localStorage.setItem('geo_cache', '{}')
  localStorage.setItem('themeMode', 'dark')
  const result = auth.logout()
  expect([auth.token, auth.user, auth.authBootstrapState]).toEqual([null, null, 'anonymous'])
  expect(Object.values(await result).every(Boolean)).toBe(true)
  expect(Object.keys(localStorage)).toEqual(['themeMode'])
  expect(clearAll).toHaveBeenCalledExactlyOnceWith(null)
  expect(revoke).toHaveBeenCalledWith(own, expect.objectContaining({ authToken: own }))
})

it('ends what the account was doing before anybody else can sign in', async () => {
  const end = vi.fn().mockResolvedValue(undefined)
  vi.spyOn(featureHooks, 'accountEndings', 'get').mockReturnValue([end])
  const leaving = openPage(localStorage, own, 'anna').logout()
  expect(end).toHaveBeenCalledOnce()
  await leaving
})

it("leaves alone what belongs to another tab's person", async () => {
  const auth = openPage(sessionStorage, own, 'anna')
  localStorage.setItem('token', igors)
  await auth.logout()
  expect([sessionStorage.getItem('token'), localStorage.getItem('token')]).toEqual([null, igors])
  expect(clearAll).not.toHaveBeenCalled()
})

it.each([
  ['with the same sign-in', testToken({ jti: 2 }), null],
  ["not with somebody else's", igors, own],
])('ends %s in another tab', async (_, left, token) => {
  const auth = openPage(localStorage, own, 'anna')
  const otherTab = new BroadcastChannel('kivrel:sign-outs')
  otherTab.postMessage(readTokenSignIn(left))
  await pause(50)
  otherTab.close()
  expect([auth.token, revoke.mock.calls.length]).toEqual([token, 0])
  expect(clearAll.mock.calls).toEqual(token ? [] : [[null]])
})

it('leaves no sign-in behind when the page is closed at once, and the rest to the next page', async () => {
  const auth = openPage(localStorage, own, 'anna')
  writeWebPushOwner('anna', SIGN_IN_ID)
  void withAuthStorageLock(() => new Promise(() => {})) // another tab holds it up
  void auth.logout()
  expect(localStorage.getItem('token')).toBeNull()

  setActivePinia(createPinia())
  stubTabLocks()
  useAuthStore()
  await withAuthStorageLock(async () => {})
  expect(clearAll).toHaveBeenCalledOnce()
  expect(Object.keys(localStorage)).toEqual([])
})

it('ends nothing more in a page that is signed out already', async () => {
  const auth = openPage(localStorage, own, 'anna')
  await auth.logout()
  localStorage.setItem('token', igors)
  clearAll.mockClear()
  await auth.logout()
  expect([localStorage.getItem('token'), clearAll.mock.calls.length]).toEqual([igors, 0])
})

it('is not undone by a renewal that ends at the same moment', async () => {
  const auth = openPage(localStorage, own, 'anna')
  const renewed = { accessToken: testToken({ jti: 2 }), refreshToken: testToken({ jti: 3 }) }
  vi.spyOn(apiService, 'refreshToken').mockResolvedValue({ success: true, data: renewed })
  let signingOut: Promise<unknown> | undefined
  const setItem = Storage.prototype.setItem
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(function (this: Storage, key, text) {
    setItem.call(this, key, text)
    if (text === renewed.refreshToken) signingOut = Promise.resolve().then(() => auth.logout())
  })
  expect(await auth.doRefreshToken()).toBeNull()
  await signingOut
  expect([auth.token, localStorage.getItem('token')]).toEqual([null, null])
  expect(clearAll).toHaveBeenCalledOnce()
})

it.each([
  ['did not hear of it', () => Promise.reject(new Error('offline'))],
  ['refuses it in data', async () => ({ success: true, data: { success: false } })],
])('says so when the service %s', async (_, answer) => {
  revoke.mockImplementation(answer)
  const auth = openPage(localStorage, own, 'anna')
  await expect(auth.logout()).rejects.toMatchObject({ code: 'SERVER_SESSION_REVOCATION_UNCONFIRMED' })
  expect(revoke).toHaveBeenCalledTimes(2)
  expect(localStorage.getItem('token')).toBeNull()
})

it('ends and removes what it can, and says so when that was not everything', async () => {
  const stopOlder = vi.fn()
  vi.spyOn(featureHooks, 'backgroundLocation').mockRejectedValue(new Error('not loaded'))
  vi.spyOn(featureHooks, 'backgroundLocationPlugin').mockResolvedValue({ stop: stopOlder })
  clearAll.mockRejectedValue(new Error('busy'))
  const auth = openPage(localStorage, own, 'anna')
  localStorage.setItem('kivrel:store:invitations', '[]')
  await expect(auth.logout()).rejects.toMatchObject({ code: 'LOCAL_DATA_CLEANUP_FAILED' })
  expect([auth.token, Object.keys(localStorage)]).toEqual([null, ['kivrel_unfinished_sign_out_v1']])
  expect(stopOlder).toHaveBeenCalledOnce()
})

it.each<[string, (auth: ReturnType<typeof useAuthStore>) => Promise<unknown>]>([
  ['a screen checks the sign-in', auth => auth.checkAuth()],
  ['somebody fails to sign in', auth => auth.login({ password: 'x' }, false, 0).catch(() => {})],
  ['it is asked for again', auth => auth.logout()],
])('is carried through although %s meanwhile', async (_, disturb) => {
  vi.spyOn(console, 'error').mockReturnValue()
  vi.spyOn(apiService, 'login').mockRejectedValue(codedError('ERR_BAD_REQUEST'))
  vi.spyOn(apiService, 'getMe').mockResolvedValue({ id: 'anna' })
  const auth = openPage(localStorage, own, 'anna')
  writeWebPushOwner('anna', SIGN_IN_ID)
  await Promise.all([auth.logout(), disturb(auth)])
  expect([auth.token, localStorage.getItem('token')]).toEqual([null, null])
  expect(clearAll).toHaveBeenCalledOnce()
})

it('ends only the sign-in whose token was refused', async () => {
  const auth = openPage(localStorage, own, 'anna')
  expect(await auth.logoutRejectedSessionIfCurrent(igors)).toEqual({ success: true, superseded: true })
  expect(auth.token).toBe(own)
  await auth.logoutRejectedSessionIfCurrent(own)
  expect([auth.token, revoke.mock.calls.length]).toEqual([null, 0])
})

it('leaves the next sign-in alone in a page that wakes up, and still sees the storage as it was', async () => {
  const auth = openPage(localStorage, own, 'anna')
  const next = testToken({ sid: SIGN_IN_ID.replace('3f', '4f') })
  localStorage.setItem('token', next)
  const reading = vi.spyOn(Storage.prototype, 'getItem').mockReturnValue(own)
  const ending = auth.logoutRejectedSessionIfCurrent(own)
  reading.mockRestore()
  await ending
  expect([auth.token, localStorage.getItem('token')]).toEqual([null, next])
  expect(clearAll).not.toHaveBeenCalled()
})

it.each<[string, (auth: ReturnType<typeof useAuthStore>) => Promise<unknown>]>([
  ['a request', auth => auth.logoutRejectedSessionIfCurrent(own)],
  ['the start', auth => auth.checkAuth()],
])(
  'keeps what somebody has still to send when the service refuses %s, in the next page, too',
  async (_, end) => {
    vi.spyOn(apiService, 'getMe').mockRejectedValue({ response: { status: 401 } })
    const auth = openPage(localStorage, own, 'anna')
    let letGo = () => {}
    const held = new Promise<void>(resolve => (letGo = resolve))
    void withAuthStorageLock(() => held)
    const ending = end(auth)
    await vi.waitFor(() => expect(auth.token).toBeNull())
    setActivePinia(createPinia())
    useAuthStore()
    letGo()
    await ending
    await withAuthStorageLock(async () => {})
    expect(clearAll.mock.calls).toEqual([['anna'], ['anna']])
    expect(Object.keys(localStorage)).toEqual([])
  },
)

it('takes nothing that is written after the next sign-in, also when it could not be finished before', async () => {
  clearAll.mockRejectedValueOnce(new Error('closed'))
  const auth = openPage(localStorage, own, 'anna')
  await expect(auth.logout()).rejects.toThrow()
  const next = testToken({ jti: 2 })
  const user = { id: 'anna', is_active: true, email: 'a@b.example' }
  const data = { user, accessToken: next, refreshToken: next }
  vi.spyOn(apiService, 'login').mockResolvedValue({ success: true, data })
  await auth.login({ login: 'anna@kivrel.example', password: 'x' }, true, 0)
  await auth.logoutRejectedSessionIfCurrent(next)

  setActivePinia(createPinia())
  useAuthStore()
  await withAuthStorageLock(async () => {})
  expect(clearAll.mock.calls).toEqual([[null], ['anna']])
})

it('keeps nothing for somebody who asks to leave while the service is ending their sign-in', async () => {
  const auth = openPage(localStorage, own, 'anna')
  void auth.logoutRejectedSessionIfCurrent(own)
  await auth.logout()
  expect(clearAll.mock.calls).toEqual([['anna'], [null]])
})

it('keeps nothing in the end for somebody who asks to leave just as another tab is refused', async () => {
  const asked = openPage(localStorage, own, 'anna')
  setActivePinia(createPinia())
  const refused = openPage(localStorage, own, 'anna')
  void withAuthStorageLock(() => new Promise(() => {})) // the page is closed before its turn comes
  void asked.logout()
  await pause(0)
  stubTabLocks()
  await refused.logoutRejectedSessionIfCurrent(own)

  setActivePinia(createPinia())
  useAuthStore()
  await withAuthStorageLock(async () => {})
  expect(clearAll.mock.calls).toEqual([['anna'], [null]])
})

it('after a deletion needs no marker that another tab has removed already', async () => {
  const auth = openPage(localStorage, own, 'anna')
  const result = await auth.logout({ clearWebPushOwnerForDeletedAccount: true })
  expect(result.localDeletedAccountPrivacyCleanupConfirmed).toBe(true)
})

describe('the start finishes the deletion of an account', () => {
  it('that the device still holds', async () => {
    const auth = openPage(localStorage, own, 'anna')
    setAccountDeletionCleanupMarker('anna')
    await auth.checkAuth()
    expect([auth.authBootstrapState, revoke.mock.calls.length]).toEqual(['anonymous', 0])
    expect(localStorage.getItem('token')).toBeNull()
    expect(readAccountDeletionCleanup()).toEqual({ confirmed: true, userId: null })
  })

  it('without disturbing whoever has signed in since', async () => {
    vi.spyOn(apiService, 'getMe').mockResolvedValue({ success: true, data: { id: 'igor' } })
    const auth = openPage(localStorage, igors, 'igor')
    setAccountDeletionCleanupMarker('anna')
    await auth.checkAuth()
    expect(auth.authBootstrapState).toBe('verified')
    expect(readAccountDeletionCleanup().userId).toBeNull()
  })

  it('or touches nothing that is stored until it can', async () => {
    const auth = openPage(localStorage, own, 'anna')
    localStorage.setItem('kivrel_account_deletion_cleanup_v1', '{')
    await expect(auth.checkAuth()).rejects.toMatchObject({ code: 'LOCAL_DATA_CLEANUP_FAILED' })
    expect([auth.token, auth.authBootstrapState, localStorage.getItem('token')]).toEqual([
      null,
      'anonymous',
      own,
    ])
  })
})
