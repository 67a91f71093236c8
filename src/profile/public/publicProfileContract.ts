import * as v from 'valibot'
import { countOrZero, object, time, trimmedText, uuid, wholeNumber, withMessage } from '@/lib/defineContract'
import { accepted } from '@/server/api/replies'
import { personName } from '@/server/person'
import { EQUIPMENT, type Equipment } from '../equipment'
import { definePublicContract, optionalText, rating } from '../publicContract'

/** The very person who was asked about. */
const thisOne = (id: string) => v.pipe(v.literal(id), uuid)
const flag = v.boolean()
const upTo = (most: number, least = 1) =>
  v.nullish(v.pipe(wholeNumber, v.minValue(least), v.maxValue(most)), null)

const CAR_TYPES = [
  'sedan',
  'hatchback',
  'suv',
  'crossover',
  'wagon',
  'minivan',
  'pickup',
  'coupe',
  'truck',
  'van',
  'motorcycle',
  'other',
] as const

const Car = object({
  year: withMessage('car year', upTo(2200, 1886)),
  type: withMessage('car type', v.nullish(v.picklist(CAR_TYPES), null)),
  brand: v.message(trimmedText, 'car brand'),
  model: v.message(trimmedText, 'car model'),
  color: v.message(trimmedText, 'car color'),
  photo_url: withMessage('car photo', optionalText(2048)),
})
export type PublicCar = v.InferOutput<typeof Car>

/** Whoever has never filled it in has nothing. */
const skill = (name: Equipment) => v.message(v.nullish(flag, false), `skill ${name}`)
const skills = Object.fromEntries(EQUIPMENT.map(name => [name, skill(name)]))

const User = (id: string) =>
  object({
    id: withMessage('user identity', thisOne(id)),
    full_name: v.message(personName, 'user name'),
    avatar_url: withMessage('user avatar', optionalText(2048)),
    rating: withMessage('user rating', rating),
    created_at: withMessage('member date', time),
    is_online: withMessage('online status', flag),
    last_seen: withMessage('last seen', v.nullish(time, null)),
    is_available_to_help: withMessage('helper availability', flag),
    help_radius_km: withMessage('helper radius', upTo(1000)),
    is_verified: withMessage('verification status', flag),
    license_verified: withMessage('driving licence status', flag),
    total_helps_given: v.message(countOrZero, 'total helps'),
    car: v.nullish(v.message(Car, 'car'), null),
    skills: v.message(v.nullish(object(skills as Record<Equipment, ReturnType<typeof skill>>), {}), 'skills'),
  })

const MutualHelps = v.pipe(
  object({
    i_helped_friend: withMessage('friendship i helped', wholeNumber),
    friend_helped_me: withMessage('friendship helped me', wholeNumber),
    total: withMessage('friendship total', wholeNumber),
  }),
  v.check(
    ({ i_helped_friend, friend_helped_me, total }) => total === i_helped_friend + friend_helped_me,
    'friendship total',
  ),
)

/** What two people have done for each other is only for friends. */
const Friendship = v.variant(
  'is_friend',
  [
    v.object({
      is_friend: v.literal(true),
      friendship_stats: withMessage(
        'friendship statistics',
        object({ mutual_helps: v.message(MutualHelps, 'friendship statistics') }),
      ),
    }),
    v.object({
      is_friend: v.literal(false),
      friendship_stats: withMessage('friendship privacy', v.nullish(v.null(), null)),
    }),
  ],
  'friendship status',
)

const Profile = (id: string) =>
  definePublicContract(
    v.pipe(
      v.intersect([
        v.message(
          object({
            user: v.message(User(id), 'profile'),
            stats: v.message(
              object({
                requests: withMessage('request count', wholeNumber),
                helps: v.message(countOrZero, 'help count'),
                /** In minutes. */
                avgResponseTime: withMessage('average response time', v.nullable(wholeNumber), NaN),
              }),
              'profile',
            ),
          }),
          'profile',
        ),
        Friendship,
      ]),
      v.transform(({ user, stats, is_friend, friendship_stats }) => ({
        user,
        stats,
        isFriend: is_friend,
        friendshipStats: friendship_stats,
      })),
    ),
  )
export type PublicProfile = ReturnType<ReturnType<typeof Profile>['read']>

export const parsePublicProfile = (reply: unknown, userId: string): PublicProfile =>
  Profile(userId).read(accepted(reply))

const FavoriteStatus = definePublicContract(
  v.message(object({ isFavorite: withMessage('favourite status', flag) }), 'favourite status'),
)
export const parseFavoriteStatus = (reply: unknown): boolean =>
  FavoriteStatus.read(accepted(reply)).isFavorite

const success = v.literal(true)
const acknowledged = 'favourite acknowledgement'
const Removed = definePublicContract(
  v.message(
    object({ success, deleted: withMessage('favourite delete acknowledgement', flag) }),
    acknowledged,
  ),
)
const Added = (userId: string) =>
  definePublicContract(
    v.message(
      object({
        success,
        favorite: v.message(
          object({
            id: withMessage('favourite identity', uuid),
            helper_id: withMessage('favourite helper', thisOne(userId)),
          }),
          'favourite record',
        ),
        created: withMessage('favourite creation', flag),
      }),
      acknowledged,
    ),
  )

/** Whether the person is a favourite once the service has confirmed that they were added or removed. */
export function parseFavoriteAck(reply: unknown, userId: string, isAdding: boolean): boolean {
  const contract = isAdding ? Added(userId) : Removed
  contract.read(reply)
  return isAdding
}

const DirectChat = (userId: string) =>
  definePublicContract(
    v.message(
      object({
        success,
        otherUser: v.message(object({ id: withMessage('direct chat user', thisOne(userId)) }), 'direct chat'),
        chatId: withMessage('direct chat identity', uuid),
      }),
      'direct chat',
    ),
  )
/** The id of the chat that the service has opened, if it is the one with this person. */
export const parseDirectChatAck = (reply: unknown, userId: string): string =>
  DirectChat(userId).read(accepted(reply)).chatId
