import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import { defineContract, eitherSpelling, object, uuid } from '@/lib/defineContract'
import { accepted } from '@/shell/loading/replies'
import { Asked, CODE, Friend } from './friendsContract'

/*
 * For screens that tell strangers from friends, or say that they can't. A list of people counts only as a whole there:
 * whoever is missing would seem to be a stranger.
 */

const success = v.literal(true)
const whole = <Row extends v.GenericSchema>(row: Row) =>
  v.pipe(
    object({ success, data: v.array(row), count: v.number() }),
    v.check(({ data, count }) => data.length === count),
    v.transform(({ data }) => data),
  )

/** Who is friends with the signed-in person, for screens that tell no more of them. */
export const FriendIds = defineContract(
  CODE,
  v.pipe(
    whole(object({ friend: object({ id: uuid }) })),
    v.transform(rows => rows.map(({ friend }) => friend.id)),
  ),
)

/** The same people, to choose from. */
export const Friends = defineContract(
  CODE,
  v.pipe(
    whole(object({ friend: Friend })),
    v.transform(rows => rows.map(({ friend }) => friend)),
    v.check(friends => new Set(friends.map(({ id }) => id)).size === friends.length),
  ),
)

/** Whom the signed-in person has asked to be a friend, without an answer so far. */
export const AskedIds = defineContract(CODE, whole(Asked))

const FriendRequest = defineContract(
  CODE,
  object({
    success,
    data: eitherSpelling({
      id: uuid,
      user_id: uuid,
      friend_id: uuid,
      status: v.picklist(['pending', 'accepted']),
    }),
  }),
)
/** What has become of asking this very person. */
export function readFriendRequest(reply: unknown, askedId: string) {
  const { user_id, friend_id, status } = FriendRequest.read(accepted(reply)).data
  if ([user_id, friend_id].includes(askedId.toLowerCase())) return status === 'accepted' ? 'friend' : 'asked'
  throw codedError(CODE, `${CODE}: the reply is about somebody else`)
}
