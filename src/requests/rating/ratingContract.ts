import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import { defineContract, eitherCaseObject, lenient, object, uuid } from '@/lib/defineContract'
import { mergedFields } from '@/server/api/replies'

/* How far the two people of a request have rated each other. */

const CODE = 'RATING_CONTRACT_INVALID'

/** Whether the signed-in person has rated is all that most screens need to know. */
const RatingStatus = defineContract(
  CODE,
  object({
    currentUserHasRated: v.boolean(),
    helpRequestId: lenient(uuid),
    mutualRatingsComplete: lenient(v.boolean()),
    canRate: lenient(v.boolean()),
  }),
)
export type RatingStatus = ReturnType<typeof parseRatingStatus>
const RatingReply = defineContract(
  CODE,
  object({
    success: v.literal(true),
    data: eitherCaseObject({ id: uuid, help_request_id: uuid }),
    mutualRatingsComplete: v.boolean(),
  }),
)

function demand(given: string, requestId: string) {
  if (given !== requestId.toLowerCase()) throw codedError(CODE, `${CODE}: the reply is about another request`)
}

export function parseRatingStatus(reply: unknown, requestId: string) {
  const status = RatingStatus.read(mergedFields(reply))
  if (status.helpRequestId) demand(status.helpRequestId, requestId)
  return status
}

/** The reply to a rating that was given. */
export function parseRatingReply(reply: unknown, requestId: string) {
  const { data, mutualRatingsComplete } = RatingReply.read(reply)
  demand(data.help_request_id, requestId)
  return { mutualRatingsComplete }
}
