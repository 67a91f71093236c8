import { beforeEach, describe, expect, it, vi } from 'vitest'
import { SIGN_IN_ID, testToken } from './testToken'

const OTHER_SIGN_IN = SIGN_IN_ID.replace('3f', '4f')
const own = testToken({ jti: 1 })
const renewed = testToken({ jti: 2 })
const foreign = testToken({ sid: OTHER_SIGN_IN })
const anna = JSON.stringify({ id: 'anna' })

/** Each test opens a new page: what a page has claimed lasts as long as itself. */
const openPage = () => import('./authStorage')
let page: Awaited<ReturnType<typeof openPage>>
beforeEach(async () => {
  localStorage.clear()
  sessionStorage.clear()
  vi.resetModules()
  page = await openPage()
})
const store = (storage: Storage, entries: object) =>
  Object.entries(entries).forEach(([key, value]) => storage.setItem(key, value as string))

it.each([
  ['a token of the tab', { token: own, rememberMe: 'true' }, { token: renewed }, 'session'],
  ['the choice not to be remembered', { token: own, rememberMe: 'false' }, {}, 'session'],
  ['a sign-in without a choice', { user: anna }, {}, 'persistent'],
  ['nothing at all', {}, {}, 'session'],
])('finds the present sign-in by %s', (_, persistent, session, place) => {
  store(localStorage, persistent)
  store(sessionStorage, session)
  expect(page.currentAuthPlace()).toBe(place)
})

describe('a page keeps to the sign-in that it began with', () => {
  it.each([
    ['another tab has renewed it', { token: renewed, refreshToken: 'r2' }, 'r2', 'anna'],
    ['somebody has signed in anew in another tab', { token: foreign, refreshToken: 'r2' }, null, undefined],
  ])('when %s', (_, changes, refreshToken, userId) => {
    store(localStorage, { token: own, refreshToken: 'r1', user: anna })
    expect(page.claimStoredToken()).toBe(own)
    expect(page.getRefreshToken()).toBe('r1')
    store(localStorage, changes)
    expect(page.getAuthToken()).toBe(own)
    expect(page.getRefreshToken()).toBe(refreshToken)
    expect(page.getStoredUser()?.id).toBe(userId)
  })

  it('that has only a refresh token, until there is an access token', () => {
    store(localStorage, { refreshToken: renewed, user: anna })
    expect(page.claimStoredToken()).toBeNull()
    expect(page.getRefreshToken()).toBe(renewed)
    page.claimAuthToken(null)
    expect(page.getRefreshToken()).toBeNull()
  })
})

it.each([
  ['the sign-in', { token: own, refreshToken: 'r', user: anna, secure_auth_token: own }, 'empty', []],
  ['what another tab has made of it', { token: renewed, refreshToken: 'r' }, 'empty', []],
  ['what is left of it', { refreshToken: renewed, user: anna }, 'empty', []],
  ['an old copy beside another sign-in', { token: foreign, secure_auth_token: own }, 'other', ['token']],
])('a sign-out removes %s', (_, stored, outcome, left) => {
  store(localStorage, stored)
  expect(page.clearStoredSignIn('persistent', page.readTokenSignIn(own))).toBe(outcome)
  expect(Object.keys(localStorage)).toEqual(left)
})

it.each([
  ['of the account', { token: own, user: anna }, true, 0],
  ['of another account', { token: testToken({ id: 'igor' }) }, true, 1],
  ['of nobody', {}, true, 0],
  ['that contradicts itself', { token: own, user: JSON.stringify({ id: 'igor' }) }, false, 2],
  ['that is broken', { token: own, user: '{' }, false, 2],
])('the deletion of an account clears a storage %s as far as is right', (_, stored, confirmed, left) => {
  store(localStorage, stored)
  expect(page.clearAccountAuthStorage('persistent', 'anna')).toBe(confirmed)
  expect(localStorage).toHaveLength(left)
})

it('a forbidden storage gives no sign-in and confirms nothing', () => {
  vi.spyOn(Storage.prototype, 'getItem').mockImplementation(() => {
    throw new DOMException('forbidden')
  })
  expect(page.claimStoredToken()).toBeUndefined()
  expect(page.getAuthToken()).toBeNull()
  expect(page.findStoredSignIn(own)).toBeUndefined()
  expect(page.clearStoredSignIn('persistent', page.readTokenSignIn(own))).toBe('unconfirmed')
})
