import { generateUuidV4 } from '@/lib/generateUuidV4'
import { change, read } from './deviceDatabase'
import { toStorableValue } from './storable'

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

export const DELIVERY_IDENTITY_FIELDS = [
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
export const LONGEST_LIFE_MS = 35 * DAY
export const LONGEST_ANSWER_LIFE_MS = DAY

export const NO_LEASE = {
  presentationClaimId: null,
  presentationClaimedAt: null,
  presentationClaimExpiresAt: null,
}
export const answerFieldsClearedAt = (now: string) => ({
  result: null,
  payloadExpiredAt: now,
  updatedAt: now,
})

export const hasAnswer = ({ result }: AssistantDeliveryRecord) => result !== null && result !== undefined

/** Whether a time can be read and is later than the other. */
export const isLaterTime = (time: string | null, than: string) => Date.parse(time ?? '') > Date.parse(than)

export const deliveryIdentityOf = (record: DeliveryIdentity) =>
  Object.fromEntries(DELIVERY_IDENTITY_FIELDS.map(field => [field, record[field]])) as Record<
    (typeof DELIVERY_IDENTITY_FIELDS)[number],
    string
  >

const hasSameDeliveryIdentity = (record: DeliveryIdentity, identity: DeliveryIdentity) =>
  DELIVERY_IDENTITY_FIELDS.every(field => record[field] === identity[field])

function isoText(now: Date, complaint: string): string {
  if (!(now instanceof Date) || Number.isNaN(now.getTime())) throw new TypeError(complaint)
  return now.toISOString()
}

/** One sign-in of one person. */
type PrivacyScope = Pick<DeliveryIdentity, 'ownerUserId' | 'authSessionDigest'>

/** Stands in `meta` from the moment when the answers of a sign-in are wiped until new ones are allowed again. */
interface PrivacyFence extends PrivacyScope {
  schemaVersion: 2
  operationId: string
  phase: 'scrubbing' | 'scrubbed'
  fencedAt: string
  scrubCompletedAt: string | null
}

function privacyScope(scope: { ownerUserId: string; authSessionDigest?: string | null }) {
  const ownerUserId = scope.ownerUserId.trim().toLowerCase()
  const authSessionDigest = scope.authSessionDigest?.trim().toLowerCase() ?? ''
  if (!ownerUserId || ownerUserId.length > 128 || !/^[\da-f]{64}$/.test(authSessionDigest)) {
    throw new TypeError('Assistant delivery privacy scope is invalid')
  }
  const fenceKey = `assistant_delivery_privacy_fence_v1:${ownerUserId}:${authSessionDigest}`
  return { ownerUserId, authSessionDigest, fenceKey }
}

interface ClaimOutcome {
  claimed: boolean
  /** "privacy": answers are being wiped. Otherwise another answer is stored under the same key. */
  conflict: 'privacy' | 'attempt' | 'payload' | null
  record: AssistantDeliveryRecord | null
}

/** Enters an answer; a repeated delivery gets the record that is there already. */
export async function claimAssistantDelivery(delivery: AssistantDeliveryRecord): Promise<ClaimOutcome> {
  // What is stored must be what was digested, which is its JSON.
  const copy: AssistantDeliveryRecord = JSON.parse(JSON.stringify(delivery))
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
      const sameAnswer = record.resultDigest === copy.resultDigest
      const conflict = !sameAttempt ? 'attempt' : !sameAnswer ? 'payload' : null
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
  const scope = 'authSessionDigest' in options ? privacyScope({ ownerUserId, ...options }) : null
  return read(
    ['assistantDeliveries', 'meta'],
    async transaction => {
      if (scope && (await transaction.objectStore('meta').get(scope.fenceKey))) return []
      return transaction.objectStore('assistantDeliveries').index('ownerUserId').getAll(ownerUserId)
    },
    'Assistant delivery list aborted',
  )
}

/** Changes exactly this delivery; null when it is another by now, or when `decide` leaves it as it is. */
export const updateDelivery = (
  identity: DeliveryIdentity,
  decide: (record: AssistantDeliveryRecord) => Partial<AssistantDeliveryRecord> | null,
): Promise<AssistantDeliveryRecord | null> =>
  change(['assistantDeliveries'], async transaction => {
    const deliveries = transaction.objectStore('assistantDeliveries')
    const record = await deliveries.get(identity.storageKey)
    const changes = record && hasSameDeliveryIdentity(record, identity) && decide(record)
    if (!changes) return null
    const changed = { ...record, ...changes }
    for (const field of DELIVERY_IDENTITY_FIELDS) changed[field] = record[field]
    await deliveries.put(changed)
    return changed
  })

export const patchAssistantDelivery = (identity: DeliveryIdentity, patch: Partial<AssistantDeliveryRecord>) =>
  updateDelivery(identity, () => toStorableValue(patch))

/** Takes a claim back, as if the answer had never come. */
export const releaseAssistantDeliveryClaim = (identity: DeliveryIdentity): Promise<boolean> =>
  change(['assistantDeliveries'], async transaction => {
    const deliveries = transaction.objectStore('assistantDeliveries')
    const record = await deliveries.get(identity.storageKey)
    if (!record || !hasSameDeliveryIdentity(record, identity)) return false
    await deliveries.delete(identity.storageKey)
    return true
  })

/** Wipes the answers of one sign-in and lets no new ones in until the fence is cleared. */
export async function purgeAssistantDeliveryPlaintext({
  now = new Date(),
  ...scope
}: PrivacyScope & { now?: Date }) {
  const { ownerUserId, authSessionDigest, fenceKey } = privacyScope(scope)
  const time = isoText(now, 'Assistant delivery plaintext purge scope is invalid')
  const fence: PrivacyFence = {
    schemaVersion: 2,
    ownerUserId,
    authSessionDigest,
    operationId: generateUuidV4(),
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
      const ofOwner = await deliveries.index('ownerUserId').getAll(ownerUserId)
      const matching = ofOwner.filter(record => record.authSessionDigest === authSessionDigest)
      await Promise.all(
        matching.map(record => deliveries.put({ ...record, ...answerFieldsClearedAt(time), ...NO_LEASE })),
      )
      return {
        matched: matching.length,
        scrubbed: matching.filter(hasAnswer).length,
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
}: PrivacyScope & { privacyOperationId: string }): Promise<boolean> {
  const { fenceKey } = privacyScope(scope)
  return change(
    ['meta'],
    async transaction => {
      const meta = transaction.objectStore('meta')
      const fence = (await meta.get(fenceKey))?.value as PrivacyFence | undefined
      if (fence?.phase !== 'scrubbed' || fence.operationId !== privacyOperationId.trim()) return false
      await meta.delete(fenceKey)
      return true
    },
    'Assistant delivery privacy fence clear aborted',
  )
}

const DELIVERY_SNAPSHOT_FIELDS = [
  ...DELIVERY_IDENTITY_FIELDS,
  'schemaVersion',
  'ackState',
  'updatedAt',
  'expiresAt',
  'payloadExpiresAt',
  'presentedAt',
  'presentationClaimId',
  'presentationClaimedAt',
  'presentationClaimExpiresAt',
] as const satisfies (keyof AssistantDeliveryRecord)[]

/** A delivery as somebody has read it, without the answer. */
type DeliverySnapshot = Pick<AssistantDeliveryRecord, (typeof DELIVERY_SNAPSHOT_FIELDS)[number]> & {
  resultWasPresent: boolean
}

const isDeliveryUnchangedSince = (record: AssistantDeliveryRecord, seen: DeliverySnapshot) =>
  DELIVERY_SNAPSHOT_FIELDS.every(field => record[field] === seen[field]) &&
  hasAnswer(record) === seen.resultWasPresent

/** Deletes the deliveries that nobody has changed since they were read, and says how many these were. */
export async function deleteAssistantDeliveries(snapshots: DeliverySnapshot[]): Promise<number> {
  const latest = new Map(snapshots.map(seen => [seen.storageKey, seen]))
  if (!latest.size) return 0
  return change(['assistantDeliveries'], async transaction => {
    const deliveries = transaction.objectStore('assistantDeliveries')
    let deleted = 0
    for (const [key, seen] of latest) {
      const record = await deliveries.get(key)
      if (!record || !isDeliveryUnchangedSince(record, seen)) continue
      await deliveries.delete(key)
      deleted++
    }
    return deleted
  })
}

/** Nothing stays longer than it may: records 35 days, answers one. */
export async function sweepExpiredAssistantDeliveries(now = new Date()) {
  const time = isoText(now, 'Assistant delivery sweep requires a valid Date')

  /** Whether a span is still running, and no longer than it may be. */
  const isRunning = (from: string, until: string, longest: number) => {
    const span = Date.parse(until) - Date.parse(from)
    return span > 0 && span <= longest && isLaterTime(until, time)
  }
  const isValid = (record: AssistantDeliveryRecord) =>
    record.schemaVersion === 2 &&
    /^[\da-f]{64}$/.test(record.authSessionDigest) &&
    Date.parse(record.createdAt) <= now.getTime() + 5 * MINUTE &&
    isRunning(record.createdAt, record.expiresAt, LONGEST_LIFE_MS)

  return change(
    ['assistantDeliveries'],
    async transaction => {
      const swept = { deleted: 0, scrubbed: 0 }
      for await (const cursor of transaction.objectStore('assistantDeliveries')) {
        const record = cursor.value
        if (!isValid(record)) {
          await cursor.delete()
          swept.deleted++
          continue
        }
        const scrub =
          hasAnswer(record) && !isRunning(record.createdAt, record.payloadExpiresAt, LONGEST_ANSWER_LIFE_MS)
        const release = record.presentationClaimId && !isLaterTime(record.presentationClaimExpiresAt, time)
        if (scrub) swept.scrubbed++
        if (scrub || release) {
          const changes = {
            ...(scrub && answerFieldsClearedAt(time)),
            ...(release && NO_LEASE),
            updatedAt: time,
          }
          await cursor.update({ ...record, ...changes })
        }
      }
      return swept
    },
    'Assistant delivery sweep aborted',
  )
}
