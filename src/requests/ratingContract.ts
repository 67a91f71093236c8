import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import { defineContract, eitherSpelling, object, uuid } from '@/lib/defineContract'

/* How far the two people of a request have rated each other. */

const CODE = 'RATING_CONTRACT_INVALID'
const success = v.literal(true)

const RatingStatus = defineContract(
  CODE,
  object({
    success,
    data: object({
      helpRequestId: uuid,
      currentUserHasRated: v.boolean(),
      mutualRatingsComplete: v.boolean(),
      canRate: v.boolean(),
    }),
  }),
)
export type RatingStatus = ReturnType<typeof parseRatingStatus>
const Rating = defineContract(
  CODE,
  object({
    success,
    data: eitherSpelling({ id: uuid, help_request_id: uuid }),
    mutualRatingsComplete: v.boolean(),
  }),
)

function demand(given: string, requestId: string) {
  if (given !== requestId.toLowerCase()) throw codedError(CODE, `${CODE}: the reply is about another request`)
}

export function parseRatingStatus(reply: unknown, requestId: string) {
  const { data } = RatingStatus.read(reply)
  demand(data.helpRequestId, requestId)
  return data
}

/** The reply to a rating that was given. */
export function parseRating(reply: unknown, requestId: string) {
  const { data, mutualRatingsComplete } = Rating.read(reply)
  demand(data.help_request_id, requestId)
  return { mutualRatingsComplete }
}
