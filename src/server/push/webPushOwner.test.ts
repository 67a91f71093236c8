/*
 * Checks who is recorded as the owner of this browser's push messages, and when a sign-in may take
 * that place. Owner and credential both live in `localStorage`, which is emptied before each test.
 * The claims use the real functions for capturing and removing the credential; only its revocation
 * is faked, so that a test can decide whether it succeeds.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { SIGN_IN_ID } from '../auth/testToken'
import {
  captureWebPushCredentialSnapshot,
  removeWebPushCredentialSnapshot,
  storeWebPushCredential,
} from './webPushCredential'
import {
  claimWebPushOwnership,
  readWebPushOwner,
  restoreWebPushOwner,
  writeWebPushOwner,
} from './webPushOwner'

const KEY = 'kivrel_web_push_owner_v1'
const identity = { userId: 'anna', sessionId: SIGN_IN_ID }
const nobody = { confirmed: true, userId: null, sessionId: null }
/**
 * What can't be read differs from nobody only in `confirmed`.
 */
const unreadable = { ...nobody, confirmed: false }

beforeEach(() => localStorage.clear())

// An owner may lack a session id, but one that is present must be well formed: 'today' makes the
// whole record unreadable, while capitals are accepted and come back in lower case.
it.each([
  [null, nobody],
  [{ user_id: 'anna' }, { ...nobody, userId: 'anna' }],
  [
    { user_id: 'anna', session_id: SIGN_IN_ID.toUpperCase() },
    { confirmed: true, ...identity },
  ],
  [{ user_id: 'anna', session_id: 'today' }, unreadable],
  [{ user_id: '../anna' }, unreadable],
  ['anna', unreadable],
])('reads the owner %o', (record, owner) => {
  if (record) localStorage.setItem(KEY, JSON.stringify(record))
  expect(readWebPushOwner()).toEqual(owner)
})

it('puts back who it was before', () => {
  const before = readWebPushOwner()
  // The malformed session id is refused, and the write without one goes through.
  expect([writeWebPushOwner('boris', 'today'), writeWebPushOwner('boris')]).toEqual([false, true])
  const boris = readWebPushOwner()
  // Nobody can be put back as well, which leaves no owner behind.
  expect([restoreWebPushOwner(before), readWebPushOwner()]).toEqual([true, nobody])
  expect([restoreWebPushOwner(boris), readWebPushOwner()]).toEqual([true, boris])
  // An unconfirmed owner isn't restored, and boris stays in place.
  expect([restoreWebPushOwner(unreadable), readWebPushOwner()]).toEqual([false, boris])
})

const claim = (revokeCredential = vi.fn(async () => true)) =>
  claimWebPushOwnership({
    identity,
    captureCredential: captureWebPushCredentialSnapshot,
    revokeCredential,
    removeCredential: removeWebPushCredentialSnapshot,
  })

// A record without a session id gives way to any sign-in of its account, but one that names
// another session does not. For 'itself' `claimed` is false while `owned` is true, because the
// place was already its own.
it.each([
  ['nobody', undefined, undefined, { confirmed: true, owned: true, claimed: true }],
  ['the same account', 'anna', undefined, { confirmed: true, owned: true, claimed: true }],
  ['itself', 'anna', SIGN_IN_ID, { confirmed: true, owned: true, claimed: false }],
  [
    'another sign-in of the account',
    'anna',
    crypto.randomUUID(),
    { confirmed: false, owned: false, claimed: false },
  ],
  ['another account', 'boris', undefined, { confirmed: false, owned: false, claimed: false }],
])('lets a sign-in take the place of %s or refuses', async (_, user, signIn, result) => {
  if (user) writeWebPushOwner(user, signIn)
  const previousOwner = readWebPushOwner()
  expect(await claim()).toEqual({ ...result, previousOwner })
  // A refused claim must leave the previous owner as it was.
  expect(readWebPushOwner()).toEqual(result.owned ? { confirmed: true, ...identity } : previousOwner)
})

it('takes nothing over before the credential that was left is revoked and gone', async () => {
  storeWebPushCredential('browser', 'secret')
  // When the revocation fails, neither the owner nor the credential may change, so that the claim
  // below can try again with the same credential.
  expect(await claim(vi.fn(async () => false))).toMatchObject({ owned: false })
  expect([readWebPushOwner(), captureWebPushCredentialSnapshot().snapshot]).toEqual([
    nobody,
    { platform: 'web', installation_id: 'browser', push_credential: 'secret' },
  ])
  expect(await claim()).toMatchObject({ owned: true })
  expect(captureWebPushCredentialSnapshot()).toEqual({ confirmed: true, snapshot: null })
})

it('leaves a credential that has taken the place of the captured one', () => {
  storeWebPushCredential('browser', 'old')
  const { snapshot } = captureWebPushCredentialSnapshot()
  // Both credentials have the same installation id, so only comparing the credentials themselves
  // shows that the captured one is outdated.
  storeWebPushCredential('browser', 'new')
  expect(removeWebPushCredentialSnapshot(snapshot!)).toEqual({ confirmed: true, removed: false })
  expect(captureWebPushCredentialSnapshot().snapshot?.push_credential).toBe('new')
})
