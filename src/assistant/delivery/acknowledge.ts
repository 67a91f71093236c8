import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import { defineContract, uuid4 } from '@/lib/defineContract'
import { pause } from '@/lib/pause'
import { apiService } from '@/server/api/apiService'
import { isUnanswered, refusalCode, statusOf } from '@/server/api/requestErrors'
import { patchAssistantDelivery, type AssistantDeliveryRecord } from '@/server/device/assistantDeliveries'
import { RESPONSE_INVALID } from './deliveryEnvelope'
import { isoTimeFromNow } from './keptDeliveries'

/** On a dead line nobody waits longer for an answer that is there already. */
const LONGEST_WAIT_MS = 3000

/**
 * Tells the service that an answer has arrived, and gives its record as it is then. Null when nobody has answered: the
 * message may still go through by itself, or is sent another time.
 */
export const acknowledge = (record: AssistantDeliveryRecord): Promise<AssistantDeliveryRecord | null> =>
  Promise.race([tellService(record), pause(LONGEST_WAIT_MS).then(() => null)])

async function tellService(record: AssistantDeliveryRecord): Promise<AssistantDeliveryRecord | null> {
  const { reservationId, deliveryAttemptId } = record
  try {
    const reply = await apiService.acknowledgeAssistantDelivery({ reservationId, deliveryAttemptId })
    acknowledgementOf(record).read(reply)
    const now = isoTimeFromNow()
    const heard = { ackState: 'acknowledged', acknowledgedAt: now, updatedAt: now } as const
    return (await patchAssistantDelivery(record, heard)) ?? record
  } catch (failure) {
    if (isUnanswered(failure)) return null
    const refusal = finalRefusal(failure)
    return refusal ? reject(record, refusal) : record
  }
}

/** The reply has to be about exactly this delivery. */
const acknowledgementOf = ({ reservationId, deliveryAttemptId }: AssistantDeliveryRecord) =>
  defineContract(
    RESPONSE_INVALID,
    v.strictObject({
      success: v.literal(true),
      assistant: v.strictObject({
        acknowledged: v.literal(true),
        reservationId: v.pipe(uuid4, v.literal(reservationId)),
        deliveryAttemptId: v.pipe(uuid4, v.literal(deliveryAttemptId)),
        duplicate: v.boolean(),
      }),
    }),
  )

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

/** The service doesn't stand by this answer, so nobody may read it. */
async function reject(record: AssistantDeliveryRecord, acknowledgementFailureCode: string) {
  const now = isoTimeFromNow()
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
