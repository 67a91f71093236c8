import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import { defineContract, eitherSpelling, maybe, object, uuid } from '@/lib/defineContract'
import { Person } from '@/server/person'

const CODE = 'FRIENDS_CONTRACT_INVALID'
const success = v.literal(true)

/** A list of people counts only as a whole: whoever is missing would seem to be a stranger. */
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

const Friend = object({
  ...Person.entries,
  full_name: v.nullish(v.pipe(v.string(), v.maxLength(200), v.trim())),
  is_available_to_help: maybe(v.boolean()),
  is_online: maybe(v.boolean()),
})

/** As the signed-in person sees it. */
export const Friendships = defineContract(
  CODE,
  v.pipe(
    whole(
      object({
        friendship_id: uuid,
        /** Theirs alone: the friend has groups of their own. */
        group_name: maybe(v.string()),
        accepted_at: maybe(v.string()),
        friend: object({ ...Friend.entries, last_seen: maybe(v.string()) }),
      }),
    ),
    v.transform(rows => rows.map(({ friendship_id: id, ...friendship }) => ({ id, ...friendship }))),
  ),
)
export type Friendship = ReturnType<typeof Friendships.read>[number]

/** Who wants to be a friend of the signed-in person. */
export const FriendRequests = defineContract(
  CODE,
  whole(
    object({
      id: uuid,
      message: maybe(v.string()),
      sender: object({ ...Person.entries, total_helps_given: maybe(v.number()) }),
    }),
  ),
)
export type FriendRequest = ReturnType<typeof FriendRequests.read>[number]

/** The service has done what was asked. */
export const Done = defineContract(CODE, object({ success }))

/** Whom the signed-in person has blocked. The service counts the blocks, and here an entry has the person's id. */
export const BlockedPeople = defineContract(
  CODE,
  v.pipe(
    object({
      success,
      data: object({
        data: v.array(object({ blocked_user: object({ id: uuid, full_name: maybe(v.string()) }) })),
      }),
    }),
    v.transform(({ data }) => data.data.map(({ blocked_user }) => blocked_user)),
  ),
)
export type BlockedPerson = ReturnType<typeof BlockedPeople.read>[number]

/** People that a search has found, and how they stand to the signed-in person. */
export const FoundPeople = defineContract(
  CODE,
  v.pipe(
    object({
      success,
      data: v.array(
        object({
          ...Person.entries,
          total_helps_given: maybe(v.number()),
          is_available_to_help: maybe(v.boolean()),
          friendship_status: maybe(v.string()),
          is_request_sender: maybe(v.boolean()),
        }),
      ),
    }),
    v.transform(({ data }) => data),
  ),
)
export type FoundPerson = ReturnType<typeof FoundPeople.read>[number]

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
export const AskedIds = defineContract(
  CODE,
  v.pipe(
    whole(
      v.pipe(
        object({
          id: uuid,
          user_id: uuid,
          friend_id: uuid,
          status: v.literal('pending'),
          receiver: object({ id: uuid }),
        }),
        v.check(({ friend_id, receiver }) => friend_id === receiver.id),
      ),
    ),
    v.transform(rows => rows.map(({ friend_id }) => friend_id)),
  ),
)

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
/** What became of asking somebody: accepted at once when they had asked, too. */
export function readFriendRequest(reply: unknown, askedId: string) {
  const { user_id, friend_id, status } = FriendRequest.read(reply).data
  if ([user_id, friend_id].includes(askedId.toLowerCase())) return status === 'accepted' ? 'friend' : 'asked'
  throw codedError(CODE, `${CODE}: the reply is about somebody else`)
}
