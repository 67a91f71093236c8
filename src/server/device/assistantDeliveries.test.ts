import 'fake-indexeddb/auto'
import { beforeEach, describe, expect, it } from 'vitest'
import * as ledger from './assistantDeliveries'
import { clearAll } from './deviceDatabase'
import { DAY, delivery, HOUR, isoTimeAfter, NOW, scope } from './testDelivery'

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

describe('wiping the answers of one sign-in', () => {
  const purge = () => ledger.purgeAssistantDeliveryPlaintext({ ...scope, now: new Date(NOW) })

  it('leaves those of others', async () => {
    const elsewhere = delivery({ storageKey: 'two', authSessionDigest: 'b'.repeat(64) })
    await ledger.claimAssistantDelivery(delivery({ presentationClaimId: 'tab' }))
    await ledger.claimAssistantDelivery(elsewhere)
    expect(await purge()).toMatchObject({ matched: 1, scrubbed: 1, releasedClaims: 1 })
    expect(await list()).toEqual([delivery({ result: null, payloadExpiredAt: isoTimeAfter(0) }), elsewhere])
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
const endedLease = { presentationClaimId: 'tab', presentationClaimExpiresAt: isoTimeAfter(HOUR) }
it.each([
  ['a fresh record', {}, nothing, [{ result: {} }]],
  ['a record of the future', { createdAt: isoTimeAfter(HOUR + 300_001) }, { deleted: 1, scrubbed: 0 }, []],
  [
    'an old record',
    { createdAt: isoTimeAfter(-34 * DAY), expiresAt: isoTimeAfter(HOUR) },
    { deleted: 1, scrubbed: 0 },
    [],
  ],
  [
    'a record that would stay too long',
    { expiresAt: isoTimeAfter(36 * DAY) },
    { deleted: 1, scrubbed: 0 },
    [],
  ],
  [
    'an answer that would stay too long',
    { payloadExpiresAt: isoTimeAfter(25 * HOUR) },
    { deleted: 0, scrubbed: 1 },
    [{ result: null }],
  ],
  [
    'an old answer',
    { payloadExpiresAt: isoTimeAfter(HOUR) },
    { deleted: 0, scrubbed: 1 },
    [{ result: null }],
  ],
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
