import { beforeEach, describe, expect, it, vi } from 'vitest'
import { testToken } from '@/server/auth/testToken'
import {
  adminProfile,
  adminSessionStatus,
  invalidateAdminToken,
  logoutAdminSession,
  readAdminSession,
  storeAdminSession,
  verifyAdminSession,
} from './adminSession'
import { answer, storeAsOtherTab, stubService, testSignInReply } from './testAdmin'

const profile = { id: '42', username: 'olga' }
const signedIn = (changes?: object) => {
  const given = testSignInReply(changes)
  storeAdminSession(given.token, given.admin)
  return given
}

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
})

const tokenWith = (claims: object) => testToken({ adminId: '42', jti: 'a', ...claims })

it.each([
  ['two parts', tokenWith({}).replace(/\.[^.]*$/, '')],
  ['an id too long', tokenWith({ jti: 'x'.repeat(129) })],
  ['a tab in its id', tokenWith({ jti: 'a\tb' })],
  ['half a letter in its id', tokenWith({ jti: '\ud800' })],
  ['no administrator', tokenWith({ adminId: undefined })],
  ['another administrator', tokenWith({ adminId: '7' })],
  ['no expiry', tokenWith({ exp: 'soon' })],
])('a token with %s is no session', (_, token) => {
  const { admin } = testSignInReply()
  storeAsOtherTab({ admin, token })
  expect(readAdminSession()).toBeNull()
  expect(storeAdminSession(token, admin)).toBeNull()
})

it('leaves it to the service whether a token has run out: the clock here may be wrong', async () => {
  const { admin } = testSignInReply()
  expect(storeAdminSession(tokenWith({ exp: 1 }), admin)).not.toBeNull()
  stubService(answer(200, { success: true, admin }))
  expect(await verifyAdminSession()).toMatchObject({ kind: 'verified' })
  stubService(answer(401))
  expect(await verifyAdminSession({ force: true })).toMatchObject({ kind: 'revoked' })
})

it('reads the session of earlier versions, but no profile that came with another token', () => {
  const { admin, token } = testSignInReply()
  storeAsOtherTab({ admin, token })
  const session = readAdminSession()!
  expect(session.profile).toMatchObject(profile)
  localStorage.setItem(session.recordKeys.profile, JSON.stringify({ admin, token: 'another' }))
  expect(readAdminSession()).toBeNull()
})

describe('a new sign-in', () => {
  it('leaves nothing of the one before', () => {
    signedIn()
    const { token } = signedIn({ username: 'pavel' })
    expect(readAdminSession()?.token).toBe(token)
    expect(adminProfile.value?.username).toBe('pavel')
    expect(localStorage).toHaveLength(3)
  })

  it('that the storage does not take leaves the one before', () => {
    const { token } = signedIn()
    const setItem = Storage.prototype.setItem
    vi.spyOn(Storage.prototype, 'setItem').mockImplementation(function (this: Storage, key, text) {
      if (key === 'adminToken') throw new DOMException('full', 'QuotaExceededError')
      setItem.call(this, key, text)
    })
    const other = testSignInReply({ username: 'pavel' })
    expect(storeAdminSession(other.token, other.admin)).toBeNull()
    expect(readAdminSession()).toMatchObject({ token, profile })
  })
})

const brokenOff = async () =>
  new Response(new ReadableStream({ start: body => body.error(new TypeError('network error')) }))

describe('the service is asked about the session', () => {
  it.each([
    [
      'confirms it',
      answer(200, { success: true, admin: { ...testSignInReply().admin, role: 'admin' } }),
      'verified',
    ],
    ['fails', answer(503), 'stale'],
    ['is asked too often', answer(429), 'stale'],
    ['cannot be reached', () => Promise.reject(new TypeError('Failed to fetch')), 'stale'],
    ['does not answer', () => new Promise<never>(() => {}), 'stale'],
    ['breaks off', brokenOff, 'stale'],
    ['refuses it', answer(403), 'revoked'],
    ['says nothing', answer(204), 'invalid'],
    ['sends something else', answer(200, 'page'), 'invalid'],
    ['says no', answer(200, { success: false }), 'invalid'],
    [
      'names somebody else',
      answer(200, { success: true, admin: testSignInReply({ id: 7 }).admin }),
      'invalid',
    ],
  ])('and %s', async (_, respond, kind) => {
    const { token } = signedIn()
    stubService(respond)
    const checking = verifyAdminSession({ force: true })
    await vi.advanceTimersByTimeAsync(5000)
    expect(await checking).toMatchObject({ kind })
    const isKept = kind === 'verified' || kind === 'stale'
    expect(readAdminSession()?.profile.role).toBe(
      isKept ? (kind === 'stale' ? 'super_admin' : 'admin') : undefined,
    )
    expect(adminProfile.value).toEqual(readAdminSession()?.profile ?? null)
    expect(adminSessionStatus.value).toBe(isKept ? kind : 'empty')
    expect(localStorage.getItem('adminToken')).toBe(token)
  })

  it('once for all who ask at the same time or within a minute', async () => {
    const { admin } = signedIn()
    const service = stubService(answer(200, { success: true, admin }))
    await Promise.all([verifyAdminSession(), verifyAdminSession({ force: true })])
    await verifyAdminSession()
    expect(service).toHaveBeenCalledTimes(1)
    await verifyAdminSession({ force: true })
    vi.advanceTimersByTime(60_000)
    await verifyAdminSession()
    expect(service).toHaveBeenCalledTimes(3)
  })

  it('and its late answer means nothing to a newer sign-in', async () => {
    signedIn()
    stubService(answer(401))
    const checking = verifyAdminSession()
    const { token } = signedIn()
    expect(await checking).toEqual({ kind: 'superseded' })
    expect(readAdminSession()?.token).toBe(token)
  })
})

it('refuses a token even when the storage takes no mark', () => {
  const { token } = signedIn()
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  invalidateAdminToken(token)
  expect(readAdminSession()).toBeNull()
})

it.each([
  ['accepts it', answer(200, { success: true }), 'acknowledged'],
  ['knows the token no more', answer(401), 'acknowledged'],
  ['fails', answer(500), 'unconfirmed'],
  ['cannot be reached', () => Promise.reject(new TypeError('Failed to fetch')), 'unconfirmed'],
])('signs out at once, also when the service %s', async (_, respond, kind) => {
  signedIn()
  const service = stubService(respond)
  const signingOut = logoutAdminSession()
  expect(localStorage).toHaveLength(0)
  expect(adminProfile.value).toBeNull()
  expect(await signingOut).toMatchObject({ kind })
  expect(service).toHaveBeenCalledWith(
    expect.stringMatching(/\/api\/v1\/admin\/logout$/),
    expect.objectContaining({ method: 'POST', keepalive: true }),
  )
})
