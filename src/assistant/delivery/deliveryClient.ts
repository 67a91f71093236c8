import { codedError } from '@/lib/codedError'
import { generateUuidV4 } from '@/lib/generateUuidV4'
import {
  claimAssistantDelivery,
  deliveryIdentityOf,
  hasAnswer,
  LONGEST_ANSWER_LIFE_MS,
  LONGEST_LIFE_MS,
  NO_LEASE,
  releaseAssistantDeliveryClaim,
  type AssistantDeliveryRecord,
  type DeliveryIdentity,
} from '@/server/device/assistantDeliveries'
import { soon } from '@/server/device/deviceDatabase'
import { acknowledge } from './acknowledge'
import {
  parseAssistantDeliveryEnvelope,
  RESPONSE_INVALID,
  type AssistantDeliveryResult,
} from './deliveryEnvelope'
import {
  computeAssistantSessionDigest,
  requireCurrentSession,
  sha256Hex,
  type DeliverySession,
} from './deliverySession'
import { isoTimeFromNow, readAnswer, reconcile } from './keptDeliveries'
import {
  claimAssistantDeliveryPresentation,
  finalizeAssistantDeliveryPresentation,
  LONGEST_LEASE_MS,
  releaseAssistantDeliveryPresentationClaim,
  renewAssistantDeliveryPresentationClaim,
} from './presentations'

/*
 * An answer is stored on the device before the service hears that it has arrived, so nothing between the two can lose it.
 * It is shown under a claim, by one window at a time, and wiped once it has been seen.
 */

export const ASSISTANT_DELIVERY_POLICY = {
  identityRetentionMs: LONGEST_LIFE_MS,
  payloadRetentionMs: LONGEST_ANSWER_LIFE_MS,
  presentationClaimLeaseMs: LONGEST_LEASE_MS,
  presentationClaimHeartbeatMs: 30_000,
} as const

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

const candidateOf = (record: AssistantDeliveryRecord, duplicate = false): AssistantDeliveryCandidate => ({
  ...deliveryIdentityOf(record),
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
  const delivery = parseAssistantDeliveryEnvelope(envelope)
  const session = await computeAssistantSessionDigest(ownerUserId)
  const { record, isNew } = await store(delivery, session)
  /** Somebody else may have signed in meanwhile: nothing of the answer stays for them. */
  async function ensureSession() {
    if (isNew && !session.isCurrent()) await releaseAssistantDeliveryClaim(record)
    requireCurrentSession(session)
  }

  await ensureSession()
  const told = record.ackState === 'pending' && (await acknowledge(record))
  await ensureSession()
  await reconcile(session)
  await ensureSession()
  return candidateOf(told || record, !isNew)
}

async function store(
  { canonical, ...delivery }: ReturnType<typeof parseAssistantDeliveryEnvelope>,
  session: DeliverySession,
) {
  const { ownerUserId, authSessionDigest } = session
  const resultDigest = await sha256Hex(canonical)
  requireCurrentSession(session)
  const now = Date.now()
  const storing = claimAssistantDelivery({
    schemaVersion: 2,
    storageKey: `assistant-delivery.v1:${ownerUserId}:${delivery.reservationId}`,
    ownerUserId,
    authSessionDigest,
    ...delivery,
    resultDigest,
    ackState: 'pending',
    acknowledgedAt: null,
    acknowledgementFailureCode: null,
    presentedAt: null,
    ...NO_LEASE,
    createdAt: isoTimeFromNow(0, now),
    updatedAt: isoTimeFromNow(0, now),
    expiresAt: isoTimeFromNow(ASSISTANT_DELIVERY_POLICY.identityRetentionMs, now),
    payloadExpiresAt: isoTimeFromNow(ASSISTANT_DELIVERY_POLICY.payloadRetentionMs, now),
  })
  const { claimed, conflict, record } = await soon(storing).catch(cause => {
    throw codedError('ASSISTANT_DELIVERY_NOT_KEPT', undefined, { cause })
  })
  if (conflict) throw codedError(CONFLICTS[conflict])
  if (record?.authSessionDigest !== authSessionDigest) {
    throw codedError('ASSISTANT_DELIVERY_PERSISTENCE_UNCONFIRMED')
  }
  return { record, isNew: claimed }
}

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
  /** Where one gets no answer, the others wouldn't either. */
  let isSilent = false
  for (const stored of await soon(reconcile(session))) {
    requireCurrentSession(session)
    let record = stored
    if (stored.ackState === 'pending' && !isSilent) {
      const told = await acknowledge(stored)
      isSilent = !told
      record = told ?? stored
    }
    const candidate = candidateOf(record)
    if (candidate.acknowledgementPending) pendingAcknowledgements++
    if (candidate.presentationAvailable) deliveries.push(candidate)
  }
  requireCurrentSession(session)
  return { deliveries, pendingAcknowledgements }
}

/** Takes the right to show an answer; null when another window shows it, or when it is gone. */
export async function claimPresentation(
  candidate: AssistantDeliveryCandidate,
): Promise<ClaimedDelivery | null> {
  const session = await sessionOf(candidate)
  if (!candidate.presentationAvailable) throw codedError(RESPONSE_INVALID)
  const presentationClaimId = generateUuidV4()
  const record = await claimAssistantDeliveryPresentation(candidate, {
    presentationClaimId,
    presentationClaimedAt: isoTimeFromNow(),
    presentationClaimExpiresAt: isoTimeFromNow(ASSISTANT_DELIVERY_POLICY.presentationClaimLeaseMs),
  })
  if (!record) return null
  try {
    requireCurrentSession(session)
    const claimed = { ...candidateOf(record), result: await readAnswer(record), presentationClaimId }
    return (await renewPresentation(claimed)) ? claimed : null
  } catch (failure) {
    await giveBack({ ...candidate, presentationClaimId }).catch(() => {})
    throw failure
  }
}

type Claim = DeliveryIdentity & Pick<ClaimedDelivery, 'presentationClaimId'>
const giveBack = (claim: Claim) =>
  releaseAssistantDeliveryPresentationClaim({ ...claim, updatedAt: isoTimeFromNow() })

/** False when the claim is lost: another window may show the answer by now. */
export async function renewPresentation(claimed: ClaimedDelivery): Promise<boolean> {
  const session = await sessionOf(claimed)
  const now = Date.now()
  const record = await renewAssistantDeliveryPresentationClaim(claimed, {
    renewedAt: isoTimeFromNow(0, now),
    presentationClaimExpiresAt: isoTimeFromNow(ASSISTANT_DELIVERY_POLICY.presentationClaimLeaseMs, now),
  })
  requireCurrentSession(session)
  return record !== null
}

/** Gives an answer back that nobody has seen to the end. */
export async function releasePresentation(claim: Claim): Promise<boolean> {
  await sessionOf(claim)
  return giveBack(claim)
}

/** The answer has been seen: its text goes from the device. */
export async function markPresented(claimed: ClaimedDelivery): Promise<boolean> {
  const session = await sessionOf(claimed)
  const now = isoTimeFromNow()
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
