import * as v from 'valibot'
import { countOrZero, object, trimmedText, uuid, wholeNumber, withMessage } from '@/lib/defineContract'
import { definePublicContract, optionalText, rating } from '@/profile/publicContract'
import { envelopeOf } from '@/server/api/replies'
import { personName } from '@/server/person'

/* Lists of people, as the service shows them to everybody who has signed in. */

const card = {
  id: withMessage('user card identity', uuid),
  full_name: v.message(personName, 'user card name'),
  avatar_url: withMessage('user card avatar', optionalText(255)),
  rating: withMessage('user card rating', rating),
  is_online: withMessage('user card presence', v.boolean()),
}
const UserCard = v.message(object(card), 'user card')
/** Somebody in a list. Their name may be empty. */
export type UserCard = v.InferOutput<typeof UserCard>

const HELPER_SKILLS = [
  'battery_jump',
  'towing',
  'fuel_delivery',
  'tire_change',
  'minor_repair',
  'locksmith',
] as const
export type HelperSkill = (typeof HELPER_SKILLS)[number]

const ReadyHelper = v.message(
  object({
    ...card,
    car_brand: v.message(trimmedText, 'helper car brand'),
    car_model: v.message(trimmedText, 'helper car model'),
    helps_count: v.message(countOrZero, 'helper helps'),
    skills: v.message(
      v.nullish(
        v.pipe(
          v.array(v.picklist(HELPER_SKILLS)),
          v.check(skills => hasNoneTwice(skills)),
        ),
        [],
      ),
      'helper skills',
    ),
  }),
  'user card',
)
/** Somebody who is ready to help, and what they can do. */
export type ReadyHelper = v.InferOutput<typeof ReadyHelper>

function hasNoneTwice(list: readonly unknown[]) {
  return new Set(list).size === list.length
}
const isNobodyTwice = (people: UserCard[]) => hasNoneTwice(people.map(({ id }) => id))

/** As many as the service sends at once. */
export const PUBLIC_USER_PAGE_LIMIT = 100

const UserCardPage = definePublicContract(
  v.pipe(
    v.message(
      object({
        success: v.literal(true),
        users: v.pipe(v.array(UserCard), v.maxLength(PUBLIC_USER_PAGE_LIMIT)),
        count: withMessage('user page count', wholeNumber),
      }),
      'user page',
    ),
    v.check(({ users }) => isNobodyTwice(users), 'duplicate user card'),
  ),
)
export const parseUserCardPage = (reply: unknown): UserCard[] => UserCardPage.read(envelopeOf(reply)).users

const ReadyHelpers = definePublicContract(
  v.pipe(
    v.message(
      object({
        success: v.literal(true),
        helpers: v.pipe(v.array(ReadyHelper), v.maxLength(500)),
        count: withMessage('helper count', wholeNumber),
        online_count: withMessage('online helper count', wholeNumber),
        recently_offline_count: withMessage('offline helper count', wholeNumber),
      }),
      'ready helpers',
    ),
    v.check(({ helpers }) => isNobodyTwice(helpers), 'duplicate helper'),
  ),
)
/** Those online, and those who were until a moment ago. */
export const parseReadyHelpers = (reply: unknown): ReadyHelper[] =>
  ReadyHelpers.read(envelopeOf(reply)).helpers
