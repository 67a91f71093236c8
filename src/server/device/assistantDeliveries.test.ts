import 'fake-indexeddb/auto'
import { beforeEach, describe, expect, it } from 'vitest'
import * as ledger from './assistantDeliveries'
import * as presentations from './assistantPresentations'
import { clearAll } from './deviceDatabase'

const NOW = Date.parse('2026-12-22T10:00:00.000Z')
const HOUR = 3_600_000
const DAY = 24 * HOUR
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
  expiresAt: after(35 * DAY),
  payloadExpiresAt: after(DAY),
  ...changes,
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

it('changes or takes back only the delivery that is meant', async () => {
  await ledger.claimAssistantDelivery(delivery())
  const other = delivery({ deliveryAttemptId: 'd2' })
  expect(await ledger.patchAssistantDelivery(other, { ackState: 'rejected' })).toBeNull()
  expect(await ledger.releaseAssistantDeliveryClaim(other)).toBe(false)
  const patched = await ledger.patchAssistantDelivery(delivery(), {
    ackState: 'acknowledged',
    resultDigest: 'y',
  })
  expect(patched).toEqual(delivery({ ackState: 'acknowledged' }))
  expect(await list()).toEqual([patched])
  expect(await ledger.releaseAssistantDeliveryClaim(delivery())).toBe(true)
  expect(await list()).toEqual([])
})

describe('an answer is shown once', () => {
  /** Whether that tab may show the answer. */
  const claim = async (tab: string, from: number) => {
    const lease = {
      presentationClaimId: tab,
      presentationClaimedAt: after(from),
      presentationClaimExpiresAt: after(from + 60_000),
    }
    return (await presentations.claimAssistantDeliveryPresentation(delivery(), lease)) !== null
  }
  const holder = (presentationClaimId: string) => ({ ...delivery(), presentationClaimId })

  beforeEach(() => ledger.claimAssistantDelivery(delivery()))

  it('by whoever holds the lease', async () => {
    const shown = { presentedAt: after(61_000), updatedAt: after(61_000) }
    const finalize = (tab: string) => presentations.finalizeAssistantDeliveryPresentation(holder(tab), shown)
    expect(await claim('tab 1', 0)).toBe(true)
    expect(await claim('tab 2', 59_999)).toBe(false)
    expect(await claim('tab 2', 60_000)).toBe(true)
    expect(await finalize('tab 1')).toBeNull()
    expect(await finalize('tab 2')).toEqual(delivery({ result: null, ...shown }))
    expect(await claim('tab 3', 200_000)).toBe(false)
  })

  it('by the next one when its holder gives it back', async () => {
    const release = (tab: string) =>
      presentations.releaseAssistantDeliveryPresentationClaim({ ...holder(tab), updatedAt: after(2) })
    await claim('tab 1', 0)
    expect(await release('tab 2')).toBe(false)
    expect(await claim('tab 2', 1)).toBe(false)
    expect(await release('tab 1')).toBe(true)
    expect(await claim('tab 2', 3)).toBe(true)
  })

  it.each([
    ['two minutes more', 'tab', 0, 30_000, 150_000, true],
    ['more than that', 'tab', 0, 30_000, 150_001, false],
    ['another tab', 'other', 0, 30_000, 90_000, false],
    ['an ended lease', 'tab', 0, 60_000, 90_000, false],
    ['an answer whose time is over', 'tab', DAY - 1, DAY, DAY + 1, false],
  ])('and its lease renewed for %s', async (_, tab, claimed, renewed, until, allowed) => {
    await claim('tab', claimed)
    const before = await list()
    const renewal = { renewedAt: after(renewed), presentationClaimExpiresAt: after(until) }
    const record = await presentations.renewAssistantDeliveryPresentationClaim(holder(tab), renewal)
    expect(record?.presentationClaimExpiresAt).toBe(allowed ? after(until) : undefined)
    expect(await list()).toEqual(allowed ? [record] : before)
  })

  it('but not after its time, nor at a time that nobody can read', async () => {
    const lease = {
      presentationClaimId: 'tab',
      presentationClaimedAt: 'soon',
      presentationClaimExpiresAt: after(1),
    }
    expect(await presentations.claimAssistantDeliveryPresentation(delivery(), lease)).toBeNull()
    expect(await list()).toEqual([delivery()])
    expect(await claim('tab', DAY)).toBe(false)
    expect(await list()).toMatchObject([{ result: null, payloadExpiredAt: after(DAY) }])
  })
})

describe('wiping the answers of one sign-in', () => {
  const purge = () => ledger.purgeAssistantDeliveryPlaintext({ ...scope, now: new Date(NOW) })

  it('leaves those of others', async () => {
    const elsewhere = delivery({ storageKey: 'two', authSessionDigest: 'b'.repeat(64) })
    await ledger.claimAssistantDelivery(delivery({ presentationClaimId: 'tab' }))
    await ledger.claimAssistantDelivery(elsewhere)
    expect(await purge()).toMatchObject({ matched: 1, scrubbed: 1, releasedClaims: 1 })
    expect(await list()).toEqual([delivery({ result: null, payloadExpiredAt: after(0) }), elsewhere])
  })

  it('lets none in until whoever has finished it allows that', async () => {
    const first = await purge()
    const { privacyOperationId } = await purge()
    const refused = { claimed: false, conflict: 'privacy', record: null }
    expect(await ledger.claimAssistantDelivery(delivery())).toEqual(refused)
    await ledger.claimAssistantDelivery(delivery({ authSessionDigest: 'b'.repeat(64) }))
    expect(await ledger.listAssistantDeliveries('anna', scope)).toEqual([])

    expect(await ledger.clearAssistantDeliveryPrivacyFence({ ...scope, ...first })).toBe(false)
    expect(await ledger.clearAssistantDeliveryPrivacyFence({ ...scope, privacyOperationId })).toBe(true)
    expect(await ledger.listAssistantDeliveries('anna', scope)).toHaveLength(1)
  })

  it('is finished by the newest of two', async () => {
    const [first, second] = await Promise.allSettled([purge(), purge()])
    expect(first).toMatchObject({ reason: { message: expect.stringContaining('was superseded') } })
    expect(second).toMatchObject({ status: 'fulfilled' })
  })

  it('needs to know which', async () => {
    const purging = ledger.purgeAssistantDeliveryPlaintext({ ...scope, authSessionDigest: 'a' })
    await expect(purging).rejects.toThrow('Assistant delivery privacy scope is invalid')
  })
})

const nothing = { deleted: 0, scrubbed: 0 }
const endedLease = { presentationClaimId: 'tab', presentationClaimExpiresAt: after(HOUR) }
it.each([
  ['a fresh record', {}, nothing, [{ result: {} }]],
  ['a record of the future', { createdAt: after(HOUR + 300_001) }, { deleted: 1, scrubbed: 0 }, []],
  ['an old record', { createdAt: after(-34 * DAY), expiresAt: after(HOUR) }, { deleted: 1, scrubbed: 0 }, []],
  ['a record that would stay too long', { expiresAt: after(36 * DAY) }, { deleted: 1, scrubbed: 0 }, []],
  [
    'an answer that would stay too long',
    { payloadExpiresAt: after(25 * HOUR) },
    { deleted: 0, scrubbed: 1 },
    [{ result: null }],
  ],
  ['an old answer', { payloadExpiresAt: after(HOUR) }, { deleted: 0, scrubbed: 1 }, [{ result: null }]],
  ['a lease that has ended', endedLease, nothing, [{ result: {}, presentationClaimId: null }]],
])('the sweep finds %s', async (_, changes, swept, left) => {
  await ledger.claimAssistantDelivery(delivery(changes))
  expect(await ledger.sweepExpiredAssistantDeliveries(new Date(NOW + HOUR))).toEqual(swept)
  expect(await list()).toMatchObject(left)
})

it('deletes only what nobody has changed since it was read', async () => {
  await ledger.claimAssistantDelivery(delivery())
  await ledger.claimAssistantDelivery(delivery({ storageKey: 'two' }))
  const seen = (await list()).map(record => ({ ...record, resultWasPresent: true }))
  await ledger.patchAssistantDelivery(delivery(), { result: null })
  expect(await ledger.deleteAssistantDeliveries(seen)).toBe(1)
  expect(await list()).toMatchObject([{ storageKey: 'one' }])
})
