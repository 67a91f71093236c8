import * as v from 'valibot'
import { called, maybe, object, readable, time, uuid, wholeNumber } from '@/lib/defineContract'
import { listOf } from '@/server/api/replies'
import { Person } from '@/server/person'
import { definePublicContract, filledText, optionalText, stars } from '../publicContract'

const PublicReview = v.message(
  object({
    rating: called('review rating', v.pipe(stars, v.integer(), v.minValue(1))),
    id: called('review identity', uuid),
    comment: called('review comment', optionalText(1000)),
    created_at: called('review date', time),
    /** Null when the account is gone. */
    rater: v.nullish(
      v.message(
        object({
          id: called('review rater identity', uuid),
          full_name: called('review rater name', filledText(120)),
          avatar_url: called('review rater avatar', optionalText(2048)),
        }),
        'review rater',
      ),
      null,
    ),
  }),
  'review',
)

const Reviews = definePublicContract(
  v.pipe(
    v.message(
      object({
        success: v.literal(true),
        data: v.array(PublicReview),
        count: called('review count', wholeNumber),
      }),
      'reviews',
    ),
    v.check(({ data, count }) => data.length === count, 'review count'),
  ),
)
/** Of somebody else: people judge them by all that is said. */
export const parseReviews = (reply: unknown): UserReview[] => Reviews.read(reply).data

/** What somebody says of a person after a help. */
const UserReview = object({
  id: v.string(),
  rating: v.pipe(stars, v.minValue(1)),
  comment: maybe(v.string()),
  created_at: maybe(time),
  rater: maybe(object({ ...Person.entries, id: maybe(uuid) })),
})
export type UserReview = v.InferOutput<typeof UserReview>

const OwnReviews = definePublicContract(v.message(readable(UserReview), 'reviews'))
/** Of the signed-in person, who misses nothing else because of one that makes no sense. */
export const readOwnReviews = (reply: unknown): UserReview[] => OwnReviews.read(listOf(reply, 'ratings'))
