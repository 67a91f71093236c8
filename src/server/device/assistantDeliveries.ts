import { change, initDB } from './deviceDatabase'
import { toStorableValue } from './storable'

/**
 * Answers of the assistant come at least once and must be shown exactly once, whatever tab, reload or lost
 * confirmation lies between. Each is entered here before the service hears that it has arrived. All times are
 * ISO texts.
 */
export interface AssistantDeliveryRecord extends DeliveryIdentity {
  schemaVersion: 2
  /** The answer itself; null once it has been shown, has expired or had to be wiped. */
  result: unknown
  ackState: 'pending' | 'acknowledged' | 'rejected'
  acknowledgedAt: string | null
  acknowledgementFailureCode: string | null
  presentedAt: string | null
  /** Whoever holds the lease shows the answer; nobody else does meanwhile. */
  presentationClaimId: string | null
  presentationClaimedAt: string | null
  presentationClaimExpiresAt: string | null
  updatedAt: string
  expiresAt: string
  payloadExpiresAt: string
  payloadExpiredAt?: string | null
  payloadRejectedAt?: string | null
}

/** What never changes about a delivery. */
export interface DeliveryIdentity {
  storageKey: string
  ownerUserId: string
  /** Stands for the sign-in that the answer belongs to. */
  authSessionDigest: string
  reservationId: string
  deliveryAttemptId: string
  resultDigest: string
  createdAt: string
}

interface PrivacyFence {
  schemaVersion: 2
  ownerUserId: string
  authSessionDigest: string
  operationId: string
  phase: 'scrubbing' | 'scrubbed'
  fencedAt: string
  scrubCompletedAt: string | null
}

const IDENTITY = [
  'storageKey',
  'ownerUserId',
  'authSessionDigest',
  'reservationId',
  'deliveryAttemptId',
  'resultDigest',
  'createdAt',
] as const satisfies (keyof DeliveryIdentity)[]

const MINUTE = 60_000
const DAY = 24 * 60 * MINUTE
const LONGEST_LEASE_MS = 2 * MINUTE
const LONGEST_LIFE_MS = 35 * DAY
const LONGEST_ANSWER_MS = DAY

const NO_LEASE = { presentationClaimId: null, presentationClaimedAt: null, presentationClaimExpiresAt: null }

/** Whether one time is readable and later than the other. */
const isLater = (time: string | null | undefined, than: string) => Date.parse(time ?? '') > Date.parse(than)

const fits = (
  record: AssistantDeliveryRecord | undefined,
  identity: DeliveryIdentity,
): record is AssistantDeliveryRecord =>
  record !== undefined && IDENTITY.every(field => record[field] === identity[field])

/* The fence of a sign-in stands while its answers are wiped, and until answers are allowed again. */

function privacyScope({
  ownerUserId,
  authSessionDigest,
}: {
  ownerUserId: unknown
  authSessionDigest: unknown
}) {
  const owner = String(ownerUserId ?? '')
    .trim()
    .toLowerCase()
  const digest = String(authSessionDigest ?? '')
    .trim()
    .toLowerCase()
  if (!owner || owner.length > 128 || !/^[\da-f]{64}$/.test(digest)) {
    throw new TypeError('Assistant delivery privacy scope is invalid')
  }
  return { owner, digest, fenceKey: `assistant_delivery_privacy_fence_v1:${owner}:${digest}` }
}

export interface ClaimOutcome {
  claimed: boolean
  /** "privacy": answers are being wiped. Otherwise another answer is stored under the same key. */
  conflict: 'privacy' | 'attempt' | 'payload' | null
  record: AssistantDeliveryRecord | null
}

/** Enters an answer; a repeated delivery gets the record that is there already. */
export async function claimAssistantDelivery(delivery: AssistantDeliveryRecord): Promise<ClaimOutcome> {
  const copy = toStorableValue(delivery) as AssistantDeliveryRecord
  const { fenceKey } = privacyScope(copy)
  return change(
    ['assistantDeliveries', 'meta'],
    async (transaction): Promise<ClaimOutcome> => {
      // Read in the same transaction: either the wiping finds this answer, or this claim finds the fence.
      if (await transaction.objectStore('meta').get(fenceKey)) {
        return { claimed: false, conflict: 'privacy', record: null }
      }
      const deliveries = transaction.objectStore('assistantDeliveries')
      const record = await deliveries.get(copy.storageKey)
      if (!record) {
        await deliveries.add(copy)
        return { claimed: true, conflict: null, record: copy }
      }
      const sameAttempt = record.deliveryAttemptId === copy.deliveryAttemptId
      const conflict = !sameAttempt ? 'attempt' : record.resultDigest === copy.resultDigest ? null : 'payload'
      return { claimed: false, conflict, record }
    },
    'Assistant delivery claim aborted',
  )
}

/** The owner's deliveries of all sign-ins; with a digest none while the answers of that sign-in are fenced off. */
export async function listAssistantDeliveries(
  ownerUserId: string,
  options: { authSessionDigest?: string | null } = {},
): Promise<AssistantDeliveryRecord[]> {
  const fenceKey =
    'authSessionDigest' in options && privacyScope({ ownerUserId, ...options } as never).fenceKey
  const transaction = (await initDB()).transaction(['assistantDeliveries', 'meta'])
  if (fenceKey && (await transaction.objectStore('meta').get(fenceKey))) return []
  return transaction.objectStore('assistantDeliveries').index('ownerUserId').getAll(ownerUserId)
}

type Changed = { changes: Partial<AssistantDeliveryRecord>; result: boolean } | null

/** Changes exactly this delivery; null when it is another by now, or when `decide` leaves it as it is. */
const updateDelivery = (
  identity: DeliveryIdentity,
  decide: (record: AssistantDeliveryRecord) => Changed,
): Promise<AssistantDeliveryRecord | null> =>
  change(['assistantDeliveries'], async transaction => {
    const deliveries = transaction.objectStore('assistantDeliveries')
    const record = await deliveries.get(identity.storageKey)
    const decision = fits(record, identity) ? decide(record) : null
    if (!record || !decision) return null
    const changed = { ...record, ...decision.changes }
    await deliveries.put(changed)
    return decision.result ? changed : null
  })

const set = (changes: Partial<AssistantDeliveryRecord>): Changed => ({ changes, result: true })

export const patchAssistantDelivery = (identity: DeliveryIdentity, patch: Partial<AssistantDeliveryRecord>) =>
  updateDelivery(identity, () => {
    const changes = toStorableValue(patch) as Partial<AssistantDeliveryRecord>
    for (const field of IDENTITY) delete changes[field]
    return set(changes)
  })

/** Takes a claim back, as if the answer had never come. */
export const releaseAssistantDeliveryClaim = (identity: DeliveryIdentity): Promise<boolean> =>
  change(['assistantDeliveries'], async transaction => {
    const deliveries = transaction.objectStore('assistantDeliveries')
    if (!fits(await deliveries.get(identity.storageKey), identity)) return false
    await deliveries.delete(identity.storageKey)
    return true
  })

type Lease = Pick<
  AssistantDeliveryRecord,
  'presentationClaimId' | 'presentationClaimedAt' | 'presentationClaimExpiresAt'
>
type LeaseHolder = DeliveryIdentity & { presentationClaimId: string }

const canBeShown = (record: AssistantDeliveryRecord) => record.presentedAt === null && record.result !== null
const isHeldBy = (record: AssistantDeliveryRecord, { presentationClaimId }: LeaseHolder) =>
  record.presentationClaimId === presentationClaimId

/** Before an answer is shown: null when it has been shown, has expired, or is being shown elsewhere. */
export const claimAssistantDeliveryPresentation = (identity: DeliveryIdentity, lease: Lease) =>
  updateDelivery(identity, record => {
    const now = lease.presentationClaimedAt ?? ''
    if (!canBeShown(record) || Number.isNaN(Date.parse(now))) return null
    if (!isLater(record.payloadExpiresAt, now)) {
      return { changes: { result: null, payloadExpiredAt: now, updatedAt: now, ...NO_LEASE }, result: false }
    }
    if (record.presentationClaimId && isLater(record.presentationClaimExpiresAt, now)) return null
    const { presentationClaimId, presentationClaimedAt, presentationClaimExpiresAt } = lease
    return set({ presentationClaimId, presentationClaimedAt, presentationClaimExpiresAt, updatedAt: now })
  })

export const renewAssistantDeliveryPresentationClaim = (
  holder: LeaseHolder,
  { renewedAt, presentationClaimExpiresAt }: { renewedAt: string; presentationClaimExpiresAt: string },
) =>
  updateDelivery(holder, record => {
    const longer = Date.parse(presentationClaimExpiresAt) - Date.parse(renewedAt)
    const allowed =
      canBeShown(record) &&
      isHeldBy(record, holder) &&
      longer > 0 &&
      longer <= LONGEST_LEASE_MS &&
      isLater(record.presentationClaimExpiresAt, renewedAt) &&
      isLater(record.payloadExpiresAt, renewedAt)
    return allowed ? set({ presentationClaimExpiresAt, updatedAt: renewedAt }) : null
  })

export const releaseAssistantDeliveryPresentationClaim = async (
  holder: LeaseHolder & { updatedAt: string },
): Promise<boolean> => {
  const released = await updateDelivery(holder, record =>
    record.presentedAt === null && isHeldBy(record, holder)
      ? set({ ...NO_LEASE, updatedAt: holder.updatedAt })
      : null,
  )
  return released !== null
}

/** The answer has been shown; the record stays, so that it is never shown again. */
export const finalizeAssistantDeliveryPresentation = (
  holder: LeaseHolder,
  { presentedAt, updatedAt }: { presentedAt: string; updatedAt: string },
) =>
  updateDelivery(holder, record =>
    canBeShown(record) && isHeldBy(record, holder)
      ? set({ result: null, presentedAt, updatedAt, ...NO_LEASE })
      : null,
  )

/** Wipes the answers of one sign-in and lets no new ones in until the fence is cleared. */
export async function purgeAssistantDeliveryPlaintext({
  now = new Date(),
  ...scope
}: {
  ownerUserId: string
  authSessionDigest: string
  now?: Date
}) {
  const { owner, digest, fenceKey } = privacyScope(scope)
  if (!(now instanceof Date) || Number.isNaN(now.getTime())) {
    throw new TypeError('Assistant delivery plaintext purge scope is invalid')
  }
  const time = now.toISOString()
  const fence: PrivacyFence = {
    schemaVersion: 2,
    ownerUserId: owner,
    authSessionDigest: digest,
    operationId: crypto.randomUUID(),
    phase: 'scrubbing',
    fencedAt: time,
    scrubCompletedAt: null,
  }
  await change(
    ['meta'],
    transaction => transaction.objectStore('meta').put({ key: fenceKey, value: fence }),
    'Assistant delivery privacy fence write aborted',
  )

  const wiped = await change(
    ['assistantDeliveries'],
    async transaction => {
      const deliveries = transaction.objectStore('assistantDeliveries')
      const ofOwner = await deliveries.index('ownerUserId').getAll(owner)
      const matching = ofOwner.filter(record => record.authSessionDigest === digest)
      for (const record of matching) {
        void deliveries.put({ ...record, result: null, payloadExpiredAt: time, updatedAt: time, ...NO_LEASE })
      }
      return {
        matched: matching.length,
        scrubbed: matching.filter(({ result }) => result !== null && result !== undefined).length,
        releasedClaims: matching.filter(({ presentationClaimId }) => presentationClaimId).length,
      }
    },
    'Assistant delivery plaintext purge aborted',
  )

  const confirmed = await change(
    ['meta'],
    async transaction => {
      const meta = transaction.objectStore('meta')
      const present = (await meta.get(fenceKey))?.value as PrivacyFence | undefined
      if (present?.operationId !== fence.operationId) return false
      await meta.put({ key: fenceKey, value: { ...fence, phase: 'scrubbed', scrubCompletedAt: time } })
      return true
    },
    'Assistant delivery privacy scrub confirmation aborted',
  )
  if (!confirmed) throw new Error('Assistant delivery privacy scrub confirmation was superseded')
  return { ...wiped, privacyOperationId: fence.operationId }
}

/** Lets answers in again; only for whoever has finished the wiping, and after the service has agreed. */
export async function clearAssistantDeliveryPrivacyFence({
  privacyOperationId,
  ...scope
}: {
  ownerUserId: string
  authSessionDigest: string
  privacyOperationId: string
}): Promise<boolean> {
  const { fenceKey } = privacyScope(scope)
  const operationId = String(privacyOperationId ?? '').trim()
  if (!/^[\da-z-]{16,128}$/i.test(operationId)) return false
  return change(
    ['meta'],
    async transaction => {
      const meta = transaction.objectStore('meta')
      const fence = (await meta.get(fenceKey))?.value as PrivacyFence | undefined
      const done = fence?.phase === 'scrubbed' && fence.scrubCompletedAt && fence.operationId === operationId
      if (!done) return false
      await meta.delete(fenceKey)
      return true
    },
    'Assistant delivery privacy fence clear aborted',
  )
}

const DELIVERY_SNAPSHOT_FIELDS = [
  'schemaVersion',
  ...IDENTITY.slice(1),
  'ackState',
  'updatedAt',
  'expiresAt',
  'payloadExpiresAt',
  'presentedAt',
  'presentationClaimId',
  'presentationClaimedAt',
  'presentationClaimExpiresAt',
] as (keyof AssistantDeliveryRecord)[]

export type DeliverySnapshot = Omit<AssistantDeliveryRecord, 'result'> & { resultWasPresent: boolean }

/** Deletes deliveries that nobody has changed since they were read. */
export async function deleteAssistantDeliveries(snapshots: DeliverySnapshot[]): Promise<number> {
  const latest = new Map(
    snapshots.filter(({ storageKey }) => storageKey).map(seen => [seen.storageKey, seen]),
  )
  if (!latest.size) return 0
  return change(['assistantDeliveries'], async transaction => {
    const deliveries = transaction.objectStore('assistantDeliveries')
    let deleted = 0
    for (const [key, seen] of latest) {
      const record = await deliveries.get(key)
      const unchanged =
        record &&
        DELIVERY_SNAPSHOT_FIELDS.every(field => record[field] === seen[field as keyof DeliverySnapshot]) &&
        (record.result !== null && record.result !== undefined) === seen.resultWasPresent
      if (!unchanged) continue
      await deliveries.delete(key)
      deleted++
    }
    return deleted
  })
}

/** Nothing stays longer than it may: records 35 days, answers one. */
export async function sweepExpiredAssistantDeliveries(now = new Date()) {
  if (!(now instanceof Date) || Number.isNaN(now.getTime())) {
    throw new TypeError('Assistant delivery sweep requires a valid Date')
  }
  const time = now.toISOString()
  /** Whether a span is still running, and no longer than it may be. */
  const isRunning = (from: string, until: string, longest: number) => {
    const span = Date.parse(until) - Date.parse(from)
    return span > 0 && span <= longest && isLater(until, time)
  }

  return change(
    ['assistantDeliveries'],
    async transaction => {
      const swept = { deleted: 0, scrubbed: 0 }
      let cursor = await transaction.objectStore('assistantDeliveries').openCursor()
      while (cursor) {
        const record = cursor.value
        const valid =
          record.schemaVersion === 2 &&
          /^[\da-f]{64}$/.test(record.authSessionDigest) &&
          Date.parse(record.createdAt) <= now.getTime() + 5 * MINUTE &&
          isRunning(record.createdAt, record.expiresAt, LONGEST_LIFE_MS)
        const answer = record.result !== null && record.result !== undefined
        const scrub = answer && !isRunning(record.createdAt, record.payloadExpiresAt, LONGEST_ANSWER_MS)
        const release = record.presentationClaimId && !isLater(record.presentationClaimExpiresAt, time)

        if (!valid) {
          await cursor.delete()
          swept.deleted++
        } else if (scrub || release) {
          await cursor.update({
            ...record,
            ...(scrub && { result: null, payloadExpiredAt: time }),
            ...(release && NO_LEASE),
            updatedAt: time,
          })
          if (scrub) swept.scrubbed++
        }
        cursor = await cursor.continue()
      }
      return swept
    },
    'Assistant delivery sweep aborted',
  )
}
