import 'fake-indexeddb/auto'
import { beforeEach, describe, expect, it } from 'vitest'
import * as ledger from './assistantDeliveries'
import { clearAll } from './deviceDatabase'

const NOW = Date.parse('2026-12-22T10:00:00.000Z')
const HOUR = 3_600_000
const after = (ms: number) => new Date(NOW + ms).toISOString()
const scope = { ownerUserId: 'anna', authSessionDigest: 'a'.repeat(64) }

const delivery = (changes: Partial<ledger.AssistantDeliveryRecord> = {}): ledger.AssistantDeliveryRecord => ({
  ...scope,
  schemaVersion: 2,
  storageKey: 'one',
  reservationId: 'r1',
  deliveryAttemptId: 'd1',
  resultDigest: 'x',
  result: { text: 'Проверьте клеммы' },
  ackState: 'pending',
  acknowledgedAt: null,
  acknowledgementFailureCode: null,
  presentedAt: null,
  presentationClaimId: null,
  presentationClaimedAt: null,
  presentationClaimExpiresAt: null,
  createdAt: after(0),
  updatedAt: after(0),
  expiresAt: after(35 * 24 * HOUR),
  payloadExpiresAt: after(24 * HOUR),
  ...changes,
})
const lease = (id: string, from: number, until = from + 60_000) => ({
  presentationClaimId: id,
  presentationClaimedAt: after(from),
  presentationClaimExpiresAt: after(until),
})
const list = () => ledger.listAssistantDeliveries('anna')

beforeEach(clearAll)

it.each([
  ['again', {}, { claimed: false, conflict: null }],
  ['by another attempt', { deliveryAttemptId: 'd2' }, { claimed: false, conflict: 'attempt' }],
  ['with another answer', { resultDigest: 'y' }, { claimed: false, conflict: 'payload' }],
  ['for the first time', { storageKey: 'two' }, { claimed: true, conflict: null }],
])('an answer that comes %s', async (_, changes, outcome) => {
  await ledger.claimAssistantDelivery(delivery())
  expect(await ledger.claimAssistantDelivery(delivery(changes))).toMatchObject(outcome)
})

describe('an answer is shown once', () => {
  beforeEach(() => ledger.claimAssistantDelivery(delivery()))

  it('by whoever holds the lease', async () => {
    expect(await ledger.claimAssistantDeliveryPresentation(delivery(), lease('tab 1', 0))).not.toBeNull()
    expect(await ledger.claimAssistantDeliveryPresentation(delivery(), lease('tab 2', 59_999))).toBeNull()
    expect(await ledger.claimAssistantDeliveryPresentation(delivery(), lease('tab 2', 60_000))).not.toBeNull()
    const shown = { presentedAt: after(61_000), updatedAt: after(61_000) }
    const holder = (presentationClaimId: string) => ({ ...delivery(), presentationClaimId })
    expect(await ledger.finalizeAssistantDeliveryPresentation(holder('tab 1'), shown)).toBeNull()
    expect(await ledger.finalizeAssistantDeliveryPresentation(holder('tab 2'), shown)).toMatchObject({
      result: null,
    })
    expect(await ledger.claimAssistantDeliveryPresentation(delivery(), lease('tab 3', 200_000))).toBeNull()
  })

  it.each([
    ['two minutes more', 30_000, 150_000, true],
    ['more than that', 30_000, 150_001, false],
    ['an ended lease', 60_000, 90_000, false],
  ])('and its lease renewed for %s', async (_, renewed, until, allowed) => {
    await ledger.claimAssistantDeliveryPresentation(delivery(), lease('tab', 0))
    const holder = { ...delivery(), presentationClaimId: 'tab' }
    const renewal = { renewedAt: after(renewed), presentationClaimExpiresAt: after(until) }
    expect((await ledger.renewAssistantDeliveryPresentationClaim(holder, renewal)) !== null).toBe(allowed)
  })

  it('but not after its time', async () => {
    const late = lease('tab', 24 * HOUR)
    expect(await ledger.claimAssistantDeliveryPresentation(delivery(), late)).toBeNull()
    expect(await list()).toMatchObject([{ result: null, payloadExpiredAt: after(24 * HOUR) }])
  })
})

it('wipes the answers of one sign-in and lets none in until that is allowed again', async () => {
  const elsewhere = { storageKey: 'two', authSessionDigest: 'b'.repeat(64) }
  await ledger.claimAssistantDelivery(delivery())
  await ledger.claimAssistantDelivery(delivery(elsewhere))
  const first = await ledger.purgeAssistantDeliveryPlaintext({ ...scope, now: new Date(NOW) })
  expect(first).toMatchObject({ matched: 1, scrubbed: 1, releasedClaims: 0 })
  expect((await list()).map(({ result }) => result !== null)).toEqual([false, true])
  expect(await ledger.claimAssistantDelivery(delivery({ storageKey: 'three' }))).toMatchObject({
    conflict: 'privacy',
  })
  expect(await ledger.listAssistantDeliveries('anna', scope)).toEqual([])

  const { privacyOperationId } = await ledger.purgeAssistantDeliveryPlaintext(scope)
  expect(await ledger.clearAssistantDeliveryPrivacyFence({ ...scope, ...first })).toBe(false)
  expect(await ledger.clearAssistantDeliveryPrivacyFence({ ...scope, privacyOperationId })).toBe(true)
  expect(await ledger.listAssistantDeliveries('anna', scope)).toHaveLength(2)
  await expect(ledger.purgeAssistantDeliveryPlaintext({ ...scope, authSessionDigest: 'a' })).rejects.toThrow(
    'Assistant delivery privacy scope is invalid',
  )
})

it.each([
  ['a fresh record', {}, { deleted: 0, scrubbed: 0 }],
  ['a record of the future', { createdAt: after(HOUR + 300_001) }, { deleted: 1 }],
  ['an old record', { createdAt: after(-36 * 24 * HOUR), expiresAt: after(-HOUR) }, { deleted: 1 }],
  ['an answer that may stay too long', { payloadExpiresAt: after(25 * HOUR) }, { deleted: 0, scrubbed: 1 }],
  [
    'an old answer',
    { createdAt: after(-24 * HOUR), payloadExpiresAt: after(0), expiresAt: after(HOUR * 2) },
    { deleted: 0, scrubbed: 1 },
  ],
])('the sweep finds %s', async (_, changes, swept) => {
  await ledger.claimAssistantDelivery(delivery(changes))
  expect(await ledger.sweepExpiredAssistantDeliveries(new Date(NOW + HOUR))).toMatchObject(swept)
})

it('deletes only what nobody has changed since it was read', async () => {
  await ledger.claimAssistantDelivery(delivery())
  await ledger.claimAssistantDelivery(delivery({ storageKey: 'two' }))
  const seen = (await list()).map(({ result, ...record }) => ({
    ...record,
    resultWasPresent: result !== null,
  }))
  await ledger.patchAssistantDelivery(delivery(), { ackState: 'acknowledged', storageKey: 'other' })
  expect(await ledger.deleteAssistantDeliveries(seen)).toBe(1)
  expect(await list()).toMatchObject([{ storageKey: 'one', ackState: 'acknowledged' }])
})
