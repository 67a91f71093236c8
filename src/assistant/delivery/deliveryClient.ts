import { codedError } from '@/lib/codedError'
import { generateUuidV4 } from '@/lib/generateUuidV4'
import { pause } from '@/lib/pause'
import { apiService } from '@/server/api/apiService'
import { isCancellationError, statusOf } from '@/server/api/requestErrors'
import {
  claimAssistantDelivery,
  deleteAssistantDeliveries,
  hasAnswer,
  listAssistantDeliveries,
  NO_LEASE,
  patchAssistantDelivery,
  releaseAssistantDeliveryClaim,
  type AssistantDeliveryRecord,
  type DeliveryIdentity,
} from '@/server/device/assistantDeliveries'
import {
  claimAssistantDeliveryPresentation,
  finalizeAssistantDeliveryPresentation,
  releaseAssistantDeliveryPresentationClaim,
  renewAssistantDeliveryPresentationClaim,
} from '@/server/device/assistantPresentations'
import { refusalCode } from '@/shell/loading/replies'
import { parseAcknowledgement } from './acknowledgement'
import {
  parseAssistantDeliveryEnvelope,
  RESPONSE_INVALID,
  TRANSPORT_VERSION,
  type AssistantDeliveryResult,
} from './deliveryEnvelope'
import {
  computeAssistantSessionDigest,
  requireCurrentSession,
  sha256Hex,
  type DeliverySession,
} from './deliverySession'

/*
 * An answer is stored on the device before the service hears that it has arrived, so nothing between the two can lose it.
 * It is shown under a claim, by one window at a time, and wiped once it has been seen.
 */

const DAY = 24 * 60 * 60_000
export const ASSISTANT_DELIVERY_POLICY = {
  maxRecordsPerOwner: 100,
  identityRetentionMs: 35 * DAY,
  payloadRetentionMs: DAY,
  presentationClaimLeaseMs: 120_000,
  presentationClaimHeartbeatMs: 30_000,
} as const
/** A device's clock may have gone back a little. */
const CLOCK_TOLERANCE_MS = 5 * 60_000
/** On a dead line nobody waits longer for an answer that is there already. */
const LONGEST_ACKNOWLEDGEMENT_MS = 3000

/** An answer that is kept on this device. Its text is read only by whoever holds the claim. */
export interface AssistantDeliveryCandidate extends DeliveryIdentity {
  /** The service doesn't know yet that it has arrived. */
  acknowledgementPending: boolean
  acknowledgementRejected: boolean
  /** False for one that has been shown, or had to be wiped. */
  presentationAvailable: boolean
  /** It had arrived before. */
  duplicate: boolean
}
export interface ClaimedDelivery extends AssistantDeliveryCandidate {
  result: AssistantDeliveryResult
  presentationClaimId: string
}

/** The time in `ms` from now. */
const after = (ms = 0) => new Date(Date.now() + ms).toISOString()
const isPast = (time: string) => Date.parse(time) <= Date.now()

const identityOf = ({
  storageKey,
  ownerUserId,
  authSessionDigest,
  reservationId,
  deliveryAttemptId,
  resultDigest,
  createdAt,
}: DeliveryIdentity): DeliveryIdentity => ({
  storageKey,
  ownerUserId,
  authSessionDigest,
  reservationId,
  deliveryAttemptId,
  resultDigest,
  createdAt,
})

const candidateOf = (record: AssistantDeliveryRecord, duplicate = false): AssistantDeliveryCandidate => ({
  ...identityOf(record),
  acknowledgementPending: record.ackState === 'pending',
  acknowledgementRejected: record.ackState === 'rejected',
  presentationAvailable: !duplicate && !record.presentedAt && hasAnswer(record),
  duplicate,
})

/** Takes an answer in: stored, then confirmed to the service. */
export async function acceptEnvelope(
  ownerUserId: string,
  envelope: unknown,
): Promise<AssistantDeliveryCandidate> {
  const { canonical, reservationId, deliveryAttemptId, result } = parseAssistantDeliveryEnvelope(envelope)
  const session = await computeAssistantSessionDigest(ownerUserId)
  const { ownerUserId: owner, authSessionDigest } = session
  const resultDigest = await sha256Hex(canonical)
  requireCurrentSession(session)

  const { claimed, conflict, record } = await claimAssistantDelivery({
    schemaVersion: 2,
    storageKey: storageKeyOf(owner, reservationId),
    ownerUserId: owner,
    authSessionDigest,
    reservationId,
    deliveryAttemptId,
    resultDigest,
    result,
    ackState: 'pending',
    acknowledgedAt: null,
    acknowledgementFailureCode: null,
    presentedAt: null,
    ...NO_LEASE,
    createdAt: after(),
    updatedAt: after(),
    expiresAt: after(ASSISTANT_DELIVERY_POLICY.identityRetentionMs),
    payloadExpiresAt: after(ASSISTANT_DELIVERY_POLICY.payloadRetentionMs),
  })
  /** Somebody else may have signed in meanwhile: nothing of the answer stays for them. */
  async function ensureSession() {
    if (session.isCurrent()) return
    if (claimed) await releaseAssistantDeliveryClaim(record!)
    requireCurrentSession(session)
  }
  await ensureSession()
  if (conflict) throw codedError(CONFLICTS[conflict])
  if (!record || !isValid(record, session)) throw codedError('ASSISTANT_DELIVERY_PERSISTENCE_UNCONFIRMED')

  const acknowledged = await acknowledge(record, session)
  await ensureSession()
  await reconcile(session)
  await ensureSession()
  return candidateOf(acknowledged, !claimed)
}

const storageKeyOf = (ownerUserId: string, reservationId: string) =>
  `assistant-delivery.v1:${ownerUserId}:${reservationId}`

const CONFLICTS = {
  privacy: 'ASSISTANT_DELIVERY_PRIVACY_FENCED',
  attempt: 'ASSISTANT_DELIVERY_ATTEMPT_CONFLICT',
  payload: 'ASSISTANT_DELIVERY_PAYLOAD_CONFLICT',
}

/** The answers of this sign-in that nobody has seen yet, newest first. What the service hasn't heard of is told again. */
export async function resume(ownerUserId: string) {
  const session = await computeAssistantSessionDigest(ownerUserId)
  const deliveries: AssistantDeliveryCandidate[] = []
  let pendingAcknowledgements = 0
  for (const record of await reconcile(session)) {
    // Where one gets no answer, the others wouldn't either.
    const told = pendingAcknowledgements ? record : await acknowledge(record, session)
    if (!session.isCurrent()) return { deliveries: [], pendingAcknowledgements: 0 }
    if (told.ackState === 'pending') pendingAcknowledgements++
    const candidate = candidateOf(told)
    if (candidate.presentationAvailable) deliveries.push(candidate)
  }
  return { deliveries, pendingAcknowledgements }
}

/** Takes the right to show an answer; null when another window shows it, or when it is gone. */
export async function claimPresentation(
  candidate: AssistantDeliveryCandidate,
): Promise<ClaimedDelivery | null> {
  const session = await sessionOf(candidate)
  if (!candidate.presentationAvailable) throw codedError(RESPONSE_INVALID)
  const holder = { ...identityOf(candidate), presentationClaimId: generateUuidV4() }
  const { presentationClaimId } = holder
  const record = await claimAssistantDeliveryPresentation(holder, {
    presentationClaimId,
    presentationClaimedAt: after(),
    presentationClaimExpiresAt: after(ASSISTANT_DELIVERY_POLICY.presentationClaimLeaseMs),
  })
  if (!record) return null
  try {
    requireCurrentSession(session)
    if (!isValid(record, session)) throw codedError('ASSISTANT_DELIVERY_PRESENTATION_CLAIM_UNCONFIRMED')
    const result = await readStoredResult(record)
    const claimed = { ...candidateOf(record), result, presentationClaimId }
    return (await renewPresentation(claimed)) ? claimed : null
  } catch (failure) {
    await releaseAssistantDeliveryPresentationClaim({ ...holder, updatedAt: after() }).catch(() => {})
    throw failure
  }
}

/** False when the claim is lost: another window may show the answer by now. */
export async function renewPresentation(claimed: ClaimedDelivery): Promise<boolean> {
  const session = await sessionOf(claimed)
  const record = await renewAssistantDeliveryPresentationClaim(claimed, {
    renewedAt: after(),
    presentationClaimExpiresAt: after(ASSISTANT_DELIVERY_POLICY.presentationClaimLeaseMs),
  })
  requireCurrentSession(session)
  return record !== null
}

/** Gives an answer back that nobody has seen to the end. */
export async function releasePresentation(claimed: ClaimedDelivery): Promise<boolean> {
  await sessionOf(claimed)
  return releaseAssistantDeliveryPresentationClaim({ ...claimed, updatedAt: after() })
}

/** The answer has been seen: its text goes from the device. */
export async function markPresented(claimed: ClaimedDelivery): Promise<boolean> {
  const session = await sessionOf(claimed)
  const now = after()
  const record = await finalizeAssistantDeliveryPresentation(claimed, { presentedAt: now, updatedAt: now })
  requireCurrentSession(session)
  return record !== null
}

/** The present sign-in, if the answer belongs to it. */
async function sessionOf({ ownerUserId, authSessionDigest }: DeliveryIdentity): Promise<DeliverySession> {
  const session = await computeAssistantSessionDigest(ownerUserId)
  if (session.authSessionDigest !== authSessionDigest) throw codedError('ASSISTANT_DELIVERY_SESSION_CHANGED')
  return session
}

/** Refusals after which it would be useless to tell the service once more. */
function finalRefusal(failure: unknown): string | null {
  const code = refusalCode(failure)
  switch (statusOf(failure)) {
    case 401:
      return 'ASSISTANT_SESSION_REVOKED'
    case 409:
      return ['ASSISTANT_DELIVERY_ACK_INVALID', 'ASSISTANT_SESSION_CHANGED'].includes(code) ? code : null
    case 400:
      return code === 'ASSISTANT_HTTP_DELIVERY_REQUEST_INVALID' ? code : null
    default:
      return null
  }
}

/** Tells the service that an answer has arrived. Without a word from it the record stays as it is. */
async function acknowledge(
  record: AssistantDeliveryRecord,
  session: DeliverySession,
): Promise<AssistantDeliveryRecord> {
  if (record.ackState !== 'pending' || !session.isCurrent()) return record
  // It goes on by itself when nobody waits for it any more.
  return Promise.race([tellService(record), pause(LONGEST_ACKNOWLEDGEMENT_MS).then(() => record)])
}

async function tellService(record: AssistantDeliveryRecord): Promise<AssistantDeliveryRecord> {
  const { reservationId, deliveryAttemptId } = record
  const about = { reservationId, deliveryAttemptId }
  let refusal: string | null = null
  try {
    const reply = await apiService.acknowledgeAssistantDelivery(about)
    parseAcknowledgement(reply, about)
    const heard = { ackState: 'acknowledged', acknowledgedAt: after(), updatedAt: after() } as const
    return (await patchAssistantDelivery(record, heard)) ?? record
  } catch (failure) {
    refusal = isCancellationError(failure) ? null : finalRefusal(failure)
  }
  if (!refusal) return record
  return reject(record, refusal)
}

/** The service doesn't stand by this answer, so nobody may read it. */
async function reject(record: AssistantDeliveryRecord, acknowledgementFailureCode: string) {
  const now = after()
  const rejected = await patchAssistantDelivery(record, {
    ackState: 'rejected',
    acknowledgementFailureCode,
    result: null,
    payloadRejectedAt: now,
    updatedAt: now,
  }).catch(() => null)
  if (!rejected) throw codedError('ASSISTANT_DELIVERY_REJECTED_PAYLOAD_CLEANUP_FAILED')
  return rejected
}

/** The records of a sign-in that may stay, newest first. All others of it go, and so do answers after their day. */
async function reconcile(session: DeliverySession): Promise<AssistantDeliveryRecord[]> {
  const all = await listAssistantDeliveries(session.ownerUserId, session)
  const ours = all.filter(record => record.authSessionDigest === session.authSessionDigest)
  const kept: AssistantDeliveryRecord[] = []
  const over: AssistantDeliveryRecord[] = []
  for (const record of ours) {
    const present = isValid(record, session) && !isPast(record.expiresAt) ? await tidy(record) : null
    if (present) kept.push(present)
    else over.push(record)
  }
  kept.sort((one, other) => other.createdAt.localeCompare(one.createdAt))
  over.push(...kept.splice(ASSISTANT_DELIVERY_POLICY.maxRecordsPerOwner))
  await deleteAssistantDeliveries(over.map(record => ({ ...record, resultWasPresent: hasAnswer(record) })))
  return kept
}

/** Without an answer that may no longer be read; null when what is stored isn't what had arrived. */
async function tidy(record: AssistantDeliveryRecord): Promise<AssistantDeliveryRecord | null> {
  if (!hasAnswer(record)) return record
  if (record.ackState === 'rejected') return reject(record, record.acknowledgementFailureCode ?? '')
  try {
    await readStoredResult(record)
    if (!isPast(record.payloadExpiresAt)) return record
    const now = after()
    return await patchAssistantDelivery(record, { result: null, payloadExpiredAt: now, updatedAt: now })
  } catch {
    return null
  }
}

/** A stored answer, checked as strictly as when it arrived. */
async function readStoredResult(record: AssistantDeliveryRecord): Promise<AssistantDeliveryResult> {
  const { reservationId, deliveryAttemptId, resultDigest } = record
  const { result, canonical } = parseAssistantDeliveryEnvelope({
    success: true,
    assistant: {
      transportVersion: TRANSPORT_VERSION,
      reservationId,
      deliveryAttemptId,
      acknowledgementRequired: true,
      result: record.result,
    },
  })
  if ((await sha256Hex(canonical)) !== resultDigest) throw codedError(RESPONSE_INVALID)
  return result
}

/** Whether a record belongs to this sign-in and lives no longer than it may. */
function isValid(
  record: AssistantDeliveryRecord,
  { ownerUserId, authSessionDigest }: DeliverySession,
): boolean {
  const created = Date.parse(record.createdAt)
  const livesUpTo = (until: string, longest: number) => {
    const life = Date.parse(until) - created
    return life > 0 && life <= longest
  }
  return (
    record.schemaVersion === 2 &&
    record.ownerUserId === ownerUserId &&
    record.authSessionDigest === authSessionDigest &&
    record.storageKey === storageKeyOf(ownerUserId, record.reservationId) &&
    created <= Date.now() + CLOCK_TOLERANCE_MS &&
    livesUpTo(record.expiresAt, ASSISTANT_DELIVERY_POLICY.identityRetentionMs) &&
    livesUpTo(record.payloadExpiresAt, ASSISTANT_DELIVERY_POLICY.payloadRetentionMs)
  )
}
