import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import {
  count,
  defineContract,
  eitherCaseObject,
  lenient,
  lenientList,
  object,
  uuid,
} from '@/lib/defineContract'
import { asRecord, isRecord } from '@/lib/unknown'
import { acknowledged, readReplyList } from '@/server/api/replies'
import { Person, personName } from '@/server/person'

export const CODE = 'FRIENDS_CONTRACT_INVALID'

/**
 * For a list of people, in which one of whom nothing can be read costs nobody the others. A reply without a list is a
 * failure, unless `missing` stands in for it.
 */
function listReader<Row extends v.GenericSchema>(row: Row, missing?: []) {
  const People = defineContract(CODE, lenientList(row))
  return (reply: unknown) => People.read(readReplyList(reply) ?? missing)
}

/** The signed-in person's own friend, as far as others choose among them. */
export const Friend = object({
  ...Person.entries,
  is_available_to_help: lenient(v.boolean()),
  is_online: lenient(v.boolean()),
})

/** A friendship, as the signed-in person sees it. */
export const readFriendships = listReader(
  v.pipe(
    object({
      friendship_id: uuid,
      /** Theirs alone: the friend has groups of their own. */
      group_name: lenient(v.string()),
      accepted_at: lenient(v.string()),
      friend: object({ ...Friend.entries, last_seen: lenient(v.string()) }),
    }),
    v.transform(({ friendship_id: id, ...friendship }) => ({ id, ...friendship })),
  ),
)
export type Friendship = ReturnType<typeof readFriendships>[number]

const readFriendRows = listReader(
  v.pipe(
    v.custom<Record<string, unknown>>(isRecord),
    // Some servers give the friends without the friendship around them.
    v.transform(row => [row.friend, row.user, row].find(person => person !== undefined)),
    Friend,
  ),
)
/** The same people, each once, to choose from. */
export const readFriends = (reply: unknown) => [
  ...new Map(readFriendRows(reply).map(friend => [friend.id, friend])).values(),
]

export const AskedId = v.pipe(
  object({
    id: uuid,
    user_id: uuid,
    friend_id: uuid,
    status: v.literal('pending'),
    receiver: object({ id: uuid }),
  }),
  v.check(({ friend_id, receiver }) => friend_id === receiver.id),
  v.transform(({ friend_id }) => friend_id),
)
/** Whom the signed-in person has asked to be a friend, without an answer so far. */
export const readAskedIds = listReader(AskedId)

const FriendRequests = defineContract(
  CODE,
  v.pipe(
    object({
      success: v.optional(v.literal(true)),
      count: v.optional(v.number()),
      data: v.array(v.custom(isRecord)),
    }),
    v.check(({ data, count = data.length }) => data.length === count),
    v.transform(({ data }) => data),
    lenientList(
      object({
        id: uuid,
        message: lenient(v.string()),
        /** Nothing need be known of them. */
        sender: v.nullish(
          object({ ...Person.entries, id: lenient(uuid), total_helps_given: lenient(count) }),
          {},
        ),
      }),
    ),
  ),
)
/** Who wants to be a friend of the signed-in person. How many there are is shown, too: it has to be right. */
export const readIncomingFriendRequests = (reply: unknown) =>
  FriendRequests.read({ ...asRecord(reply), data: readReplyList(reply) })
export type FriendRequest = ReturnType<typeof readIncomingFriendRequests>[number]

/**
 * Whom the signed-in person has blocked. The service counts the blocks, and here an entry has the person's id. A reply
 * without a list tells of nobody: a failure would keep people from blocking somebody.
 */
export const readBlockedPeople = listReader(
  v.pipe(
    object({ blocked_user: object({ id: uuid, full_name: lenient(personName) }) }),
    v.transform(({ blocked_user }) => blocked_user),
  ),
  [],
)
export type BlockedPerson = ReturnType<typeof readBlockedPeople>[number]

/** People that a search has found, and how they stand to the signed-in person. */
export const readFoundPeople = listReader(
  object({
    ...Person.entries,
    total_helps_given: lenient(count),
    is_available_to_help: lenient(v.boolean()),
    friendship_status: lenient(v.string()),
    is_request_sender: lenient(v.boolean()),
  }),
  [],
)
export type FoundPerson = ReturnType<typeof readFoundPeople>[number]

const Answer = defineContract(
  CODE,
  eitherCaseObject({ user_id: lenient(uuid), friend_id: lenient(uuid), status: lenient(v.string()) }),
)
/** What has become of asking somebody: accepted at once when they had asked, too. A reply may say no more than yes. */
export function readFriendRequestOutcome(reply: unknown, askedId: string) {
  const { user_id, friend_id, status } = Answer.read(acknowledged(reply))
  if (user_id && friend_id && ![user_id, friend_id].includes(askedId.toLowerCase()))
    throw codedError(CODE, `${CODE}: the reply is about somebody else`)
  return status === 'accepted' ? 'friend' : 'asked'
}
