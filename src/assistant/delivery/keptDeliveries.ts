import { codedError } from '@/lib/codedError'
import {
  deleteAssistantDeliveries,
  hasAnswer,
  listAssistantDeliveries,
  sweepExpiredAssistantDeliveries,
  type AssistantDeliveryRecord,
} from '@/server/device/assistantDeliveries'
import {
  parseAssistantDeliveryEnvelope,
  RESPONSE_INVALID,
  TRANSPORT_VERSION,
  type AssistantDeliveryResult,
} from './deliveryEnvelope'
import { sha256Hex, type DeliverySession } from './deliverySession'

const MOST_RECORDS = 100

/**
 * The time `ms` from now, as an ISO text. Both ends of a span need the same `now`: one that is a millisecond too long
 * isn't valid.
 */
export const isoTimeFromNow = (ms = 0, now = Date.now()) => new Date(now + ms).toISOString()

/** The deliveries of a sign-in that may stay on this device, newest first; the others of it go. */
export async function reconcile(session: DeliverySession): Promise<AssistantDeliveryRecord[]> {
  await sweepExpiredAssistantDeliveries()
  const ofOwner = await listAssistantDeliveries(session.ownerUserId, session)
  const ours = ofOwner.filter(record => record.authSessionDigest === session.authSessionDigest)
  const soundness = await Promise.all(ours.map(isSound))
  const kept = ours
    .filter((_, index) => soundness[index])
    .sort((one, other) => other.createdAt.localeCompare(one.createdAt))
    .slice(0, MOST_RECORDS)
  const over = ours.filter(record => !kept.includes(record))
  await deleteAssistantDeliveries(over.map(record => ({ ...record, resultWasPresent: hasAnswer(record) })))
  return kept
}

const isSound = async (record: AssistantDeliveryRecord) =>
  !hasAnswer(record) || readAnswer(record).then(Boolean, () => false)

/** A stored answer, checked as strictly as when it arrived. */
export async function readAnswer(record: AssistantDeliveryRecord): Promise<AssistantDeliveryResult> {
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
