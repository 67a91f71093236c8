import * as v from 'valibot'
import { defineContract, object } from '@/lib/defineContract'
import { isRecord } from '@/lib/unknown'
import { REQUEST_STATUSES, type HelpRequest } from '../helpRequest'
import { id } from '../helpRequestContract'

/* What the service says of the help that somebody has given. One broken row makes a reply worthless. */

const CODE = 'MY_HELPS_CONTRACT_INVALID'
const words = v.pipe(v.string(), v.trim(), v.nonEmpty())
const SHOWN = ['accepted', 'in_progress', 'completed'] as const
export type HelpStatus = (typeof SHOWN)[number]

const success = v.literal(true)

/** Some names come in two spellings, such as `helper_id` and `helperId`. */
const row = <Entries extends v.ObjectEntries>(entries: Entries) =>
  v.pipe(
    v.custom<Record<string, unknown>>(isRecord),
    v.transform(given => {
      const known = Object.entries(given).filter(([, value]) => value !== null && value !== undefined)
      return Object.fromEntries(known.map(([name, value]) => [snakeCase(name), value]))
    }),
    v.looseObject(entries),
  )
const snakeCase = (name: string) => name.replace(/[A-Z]/g, letter => `_${letter.toLowerCase()}`)

const owner = { id, helper_id: id, status: v.picklist(REQUEST_STATUSES) }
const Shown = v.pipe(
  v.looseObject({
    ...owner,
    user_id: id,
    user: v.nullish(v.looseObject({ id })),
    problem_type: words,
    description: words,
  }),
  v.check(({ user, user_id }) => !user || user.id === user_id),
)

/** The requests that the signed-in person was chosen for, as long as they are under way or done. */
export function parseMyHelps(
  reply: unknown,
  currentUserId: string,
): (HelpRequest & { status: HelpStatus })[] {
  const help_request = v.pipe(
    row(owner),
    v.check(request => request.helper_id === currentUserId.toLowerCase()),
  )
  const Responses = defineContract(
    CODE,
    object({ success, data: v.array(row({ id, status: v.literal('accepted'), help_request })) }),
  )
  const requests = Responses.read(reply).data.map(response => response.help_request)
  const shown = requests.filter(({ status }) => (SHOWN as readonly string[]).includes(status))
  return defineContract(CODE, v.array(Shown)).read(shown) as unknown as (HelpRequest & {
    status: HelpStatus
  })[]
}

const Friends = defineContract(
  CODE,
  v.pipe(
    object({ success, data: v.array(object({ friend: object({ id }) })), count: v.number() }),
    v.check(({ data, count }) => data.length === count),
  ),
)
export const parseFriendIds = (reply: unknown) =>
  new Set(Friends.read(reply).data.map(({ friend }) => friend.id))

const SentRequests = defineContract(
  CODE,
  v.pipe(
    object({
      success,
      data: v.array(
        v.pipe(
          object({ id, user_id: id, friend_id: id, status: v.literal('pending'), receiver: object({ id }) }),
          v.check(({ friend_id, receiver }) => friend_id === receiver.id),
        ),
      ),
      count: v.number(),
    }),
    v.check(({ data, count }) => data.length === count),
  ),
)
export const parseSentFriendIds = (reply: unknown) =>
  new Set(SentRequests.read(reply).data.map(({ friend_id }) => friend_id))

const RatingStatus = defineContract(
  CODE,
  object({
    success,
    data: object({
      helpRequestId: id,
      currentUserHasRated: v.boolean(),
      mutualRatingsComplete: v.boolean(),
      canRate: v.boolean(),
    }),
  }),
)
const RatingReply = defineContract(
  CODE,
  object({ success, data: row({ id, help_request_id: id }), mutualRatingsComplete: v.boolean() }),
)
const FriendReply = defineContract(
  CODE,
  object({
    success,
    data: row({ id, user_id: id, friend_id: id, status: v.picklist(['pending', 'accepted']) }),
  }),
)

const about = (given: string, asked: string) => {
  if (given !== asked.toLowerCase()) throw new Error(`${CODE}: the reply is about ${given}, not ${asked}`)
}

export function parseRatingStatus(reply: unknown, requestId: string) {
  const { data } = RatingStatus.read(reply)
  about(data.helpRequestId, requestId)
  return data
}

export function parseRating(reply: unknown, requestId: string) {
  const { data, mutualRatingsComplete } = RatingReply.read(reply)
  about(data.help_request_id, requestId)
  return { mutualRatingsComplete }
}

/** Accepted at once when the other one had asked, too. */
export function parseFriendRequest(reply: unknown, userId: string) {
  const { user_id, friend_id, status } = FriendReply.read(reply).data
  about(user_id === userId.toLowerCase() ? user_id : friend_id, userId)
  return status
}
