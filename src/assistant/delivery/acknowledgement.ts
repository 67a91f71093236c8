import * as v from 'valibot'
import { defineContract } from '@/lib/defineContract'
import { RESPONSE_INVALID, uuid4 } from './deliveryEnvelope'

interface Delivery {
  reservationId: string
  deliveryAttemptId: string
}

/** What the service answers to the news that an answer has arrived: exactly about this one. */
export const parseAcknowledgement = (reply: unknown, { reservationId, deliveryAttemptId }: Delivery) =>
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
  ).read(reply)
