/*
 * Runs the revocation list and the revocation by credential against a stubbed `fetch`, with the
 * list in the real `localStorage`. The clock is fake, so `created_at` changes only where a test
 * moves it, and both the age limit and the deadline can be reached at once. `record` and `flush`
 * go through the exported functions, while `pending` reads the raw stored list and so shows what
 * was really written back.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { logger } from '../logger'
import { testToken } from '../auth/testToken'
import {
  flushPendingPushRevocations,
  recordPendingPushRevocation,
  removePendingPushRevocationsOf,
  revokePushInstallation,
} from './pushRevocations'

const service = vi.fn<typeof fetch>()
/**
 * An empty body counts as consent: it can't be parsed, and `askPushService` then passes null to
 * `accepted`.
 */
const done = () => new Response()
const refused = () => new Response(null, { status: 503 })
/**
 * The status is 200 here, so only the body tells that the service refuses.
 */
const refusedInWords = () => Response.json({ success: false })
const sent = () => service.mock.calls.map(([, request]) => JSON.parse(String(request?.body)))

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('fetch', service.mockReset())
  vi.spyOn(logger, 'warn').mockImplementation(() => {})
  localStorage.clear()
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const record = (userId: string, installation_id: string, lifecycleGeneration?: number) =>
  recordPendingPushRevocation({
    userId,
    registrationMetadata: { installation_id, platform: 'web' },
    lifecycleGeneration,
  })
const pending = () =>
  JSON.parse(localStorage.getItem('kivrel_pending_push_revocations_v1') ?? '[]').map(
    (entry: { id: string }) => entry.id,
  )
/**
 * The options come last, so a test can replace the token as well as add a credential.
 */
const flush = (options: object = {}) =>
  flushPendingPushRevocations({ authToken: testToken(), apiUrl: '/api/v1/users/fcm-token', ...options })

it('keeps the newest eight installations, each once', () => {
  // The second '2' replaces the first and moves to the end, giving 1, 3, 4, 5, 6, 7, 8, 2. Then
  // '9' makes nine entries, and '1' at the front falls out.
  for (const name of ['1', '2', '3', '4', '5', '6', '7', '8', '2', '9']) record('anna', name)
  expect(pending()).toEqual(['3', '4', '5', '6', '7', '8', '2', '9'].map(name => `anna:web:${name}`))
})

it('asks only for the person of the token, and keeps what the service did not confirm', async () => {
  ;['lost', 'refused', 'phone'].forEach(name => record('anna', name))
  record('boris', 'his')
  // The answers are used up in the order of recording: 'lost' gets a network error, 'refused' a
  // 503 and 'phone' a success.
  service.mockRejectedValueOnce(new TypeError('Failed to fetch'))
  service.mockResolvedValueOnce(refused()).mockResolvedValueOnce(done())
  const credential = { pushCredential: 'secret', credentialInstallationId: 'phone', lifecycleGeneration: 3 }

  // Three of anna's entries are tried and one is dropped; boris's entry is not asked for, but
  // counts among the three that remain.
  expect(await flush(credential)).toEqual({ attempted: 3, revoked: 1, remaining: 3 })
  expect(pending()).toEqual(['anna:web:lost', 'anna:web:refused', 'boris:web:his'])
  // The credential and its generation go only with 'phone', the installation that they belong to.
  expect(sent()).toEqual([
    { installation_id: 'lost', platform: 'web' },
    { installation_id: 'refused', platform: 'web' },
    { installation_id: 'phone', platform: 'web', lifecycle_generation: 3, push_credential: 'secret' },
  ])
  const headers = { Authorization: `Bearer ${testToken()}`, 'Content-Type': 'application/json' }
  expect(service).toHaveBeenCalledWith(
    '/api/v1/users/fcm-token',
    expect.objectContaining({ method: 'DELETE', headers }),
  )
})

it('keeps what is recorded while the service is being asked', async () => {
  record('anna', 'phone', 1)
  service.mockImplementation(async () => {
    // The clock must move, or the second record of 'phone' would have the id and the time of the
    // revoked one and be dropped with it.
    vi.advanceTimersByTime(1000)
    record('anna', 'phone', 2)
    record('anna', 'tablet')
    return done()
  })
  expect(await flush()).toEqual({ attempted: 1, revoked: 1, remaining: 2 })
  expect(pending()).toEqual(['anna:web:phone', 'anna:web:tablet'])
})

it('does not wait for ever for a service that is silent', async () => {
  record('anna', 'phone')
  // This answer ignores the abort signal too, so the flush can end only by its own deadline.
  service.mockReturnValue(new Promise(() => {}))
  const flushing = flush()
  await vi.advanceTimersByTimeAsync(2500)
  expect(await flushing).toEqual({ attempted: 1, revoked: 0, remaining: 1 })
  expect(service.mock.lastCall?.[1]?.signal?.aborted).toBe(true)
})

it('forgets what is older than thirty days, and asks nothing without a user id in the token', async () => {
  record('anna', 'old')
  vi.advanceTimersByTime(1)
  record('anna', 'new')
  // 'old' is now thirty days and one millisecond old and expires; 'new' is exactly thirty days old
  // and stays, because the limit itself still counts as fresh.
  vi.advanceTimersByTime(30 * 24 * 60 * 60_000)
  // Nobody's entries are due without a user id, yet the flush still writes the list back, which is
  // how 'old' leaves the storage.
  const result = await flush({ authToken: testToken({ id: undefined }) })
  expect(result).toEqual({ attempted: 0, revoked: 0, remaining: 1 })
  expect([pending(), service.mock.calls]).toEqual([['anna:web:new'], []])
})

it('says whether nothing of a deleted account is left', () => {
  record('anna', 'phone')
  record('boris', 'his')
  expect([removePendingPushRevocationsOf('anna'), pending()]).toEqual([true, ['boris:web:his']])
  // When the shorter list can't be stored, boris's entry is still there, so the answer must be
  // false.
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  expect(removePendingPushRevocationsOf('boris')).toBe(false)
})

// Each row gives a label, the credential (null for no snapshot at all), the service's answers in
// order, the expected result and the number of requests.
it.each([
  ['nothing to revoke', null, [], true, 0],
  ['a second attempt that succeeds', 'secret', [refused, done], true, 2],
  ['two failures', 'secret', [refused, refusedInWords], false, 2],
  ['a broken credential', '', [], false, 0],
])('revokes an installation without a sign-in: %s', async (_, push_credential, answers, revoked, asked) => {
  for (const answer of answers) service.mockResolvedValueOnce(answer())
  const snapshot = push_credential === null ? null : { installation_id: 'phone', push_credential }
  expect(await revokePushInstallation({ apiUrl: '/revoke', snapshot })).toBe(revoked)
  expect(sent()).toEqual(Array(asked).fill({ installation_id: 'phone', platform: 'web', push_credential }))
  for (const [, request] of service.mock.calls) expect(request?.headers).not.toHaveProperty('Authorization')
})
