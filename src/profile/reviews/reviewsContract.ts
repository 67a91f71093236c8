import * as v from 'valibot'
import {
  lenient,
  lenientList,
  object,
  time,
  trimmedText,
  uuid,
  wholeNumber,
  withMessage,
} from '@/lib/defineContract'
import { readReplyList } from '@/server/api/replies'
import { Person, personName } from '@/server/person'
import { definePublicContract, optionalText, starRating } from '../publicContract'

const PublicReview = v.message(
  object({
    rating: withMessage('review rating', v.pipe(starRating, v.integer(), v.minValue(1))),
    id: withMessage('review identity', uuid),
    comment: v.message(trimmedText, 'review comment'),
    created_at: withMessage('review date', time),
    /** Null when the account is gone. */
    rater: v.nullish(
      v.message(
        object({
          id: withMessage('review rater identity', uuid),
          full_name: v.message(personName, 'review rater name'),
          avatar_url: withMessage('review rater avatar', optionalText(2048)),
        }),
        'review rater',
      ),
      null,
    ),
  }),
  'review',
)

const Reviews = definePublicContract(
  v.message(
    object({
      success: v.literal(true),
      data: v.array(PublicReview),
      count: withMessage('review count', wholeNumber),
    }),
    'reviews',
  ),
)
/** Of somebody else: people judge them by all that is said. */
export const parseReviews = (reply: unknown): UserReview[] => Reviews.read(reply).data

/** What somebody says of a person after a help. */
const UserReview = object({
  id: v.string(),
  rating: v.pipe(starRating, v.minValue(1)),
  comment: lenient(v.string()),
  created_at: lenient(time),
  rater: lenient(object({ ...Person.entries, id: lenient(uuid) })),
})
export type UserReview = v.InferOutput<typeof UserReview>

const OwnReviews = definePublicContract(v.message(lenientList(UserReview), 'reviews'))
/** Of the signed-in person, who misses nothing else because of one that makes no sense. */
export const readOwnReviews = (reply: unknown): UserReview[] =>
  OwnReviews.read(readReplyList(reply, 'ratings'))
