import * as v from 'valibot'
import { defineContract, object, uuid } from '@/lib/defineContract'
import { AskedId, CODE, Friend } from './friendsContract'

/*
 * For screens that tell strangers from friends, or say that they can't. A list of people counts only as a whole there:
 * whoever is missing would seem to be a stranger.
 */

const whole = <Row extends v.GenericSchema>(row: Row) =>
  v.pipe(
    object({ success: v.literal(true), data: v.array(row), count: v.number() }),
    v.check(({ data, count }) => data.length === count),
    v.transform(({ data }) => data),
  )

/** Who is friends with the signed-in person, for screens that tell no more of them. */
export const FriendIdsContract = defineContract(
  CODE,
  v.pipe(
    whole(object({ friend: object({ id: uuid }) })),
    v.transform(rows => rows.map(({ friend }) => friend.id)),
  ),
)

/** The same people, to choose from. */
export const FriendsContract = defineContract(
  CODE,
  v.pipe(
    whole(object({ friend: Friend })),
    v.transform(rows => rows.map(({ friend }) => friend)),
    v.check(friends => new Set(friends.map(({ id }) => id)).size === friends.length),
  ),
)

/** Whom the signed-in person has asked to be a friend, without an answer so far. */
export const AskedIdsContract = defineContract(CODE, whole(AskedId))
