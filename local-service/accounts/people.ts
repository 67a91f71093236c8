import { randomBytes, randomUUID } from 'node:crypto'
import { premiumStatus } from '../profile/premium'
import { find, notFound } from '../refusal'
import type { Person, State, User } from '../state'
import { hashPassword } from './passwords'

type NewUser = Pick<User, 'full_name' | 'email' | 'phone'> & Partial<User>

/** A new account: nothing confirmed yet, and all settings as people find them at first. */
export function newUser(fields: NewUser, password: string): User {
  return {
    id: randomUUID(),
    avatar_url: null,
    role: 'user',
    is_active: true,
    referral_code: randomBytes(4).toString('hex').toUpperCase(),
    created_at: new Date().toISOString(),
    email_verified: false,
    phone_verified: false,
    telegram_verified: false,
    telegram_username: null,
    pending_email: null,
    is_verified: false,
    license_verified: false,
    license_photo_url: null,
    is_available_to_help: false,
    help_radius_km: 10,
    rating: 0,
    total_helps_given: 0,
    helper_level: 'novice',
    helper_xp: 0,
    is_top_helper: false,
    average_response_time: null,
    events_reported_count: 0,
    total_earned: 0,
    total_spent: 0,
    premium_status: null,
    car_brand: null,
    car_model: null,
    car_year: null,
    car_color: null,
    car_number: null,
    car_type: null,
    car_photo_url: null,
    has_jumper_cables: false,
    has_tow_rope: false,
    has_fuel_canister: false,
    has_compressor: false,
    can_change_tire: false,
    has_tools: false,
    is_mechanic: false,
    notify_new_requests: true,
    notify_messages: true,
    notify_sound: true,
    notify_email_digest: false,
    email_digest_locale: 'ru',
    allow_calls: true,
    default_mic_enabled: true,
    default_camera_enabled: true,
    is_online: false,
    last_seen: null,
    hidden: {
      password: hashPassword(password),
      position: null,
      reported_position: null,
      warning_points: 0,
      ratings: 0,
      stars: 0,
      invited_by: null,
      campaign: { source: null, medium: null, campaign: null },
      premium_expires_at: null,
      premium_granted_by: null,
      premium_granted_at: null,
      anchors: { rolled_back: 0, blocked: false },
    },
    ...fields,
  }
}

/** Somebody who can be found and befriended: a deleted account is as unknown as one that never was. */
export function findPerson(state: State, id: string | undefined): User {
  const user = find(state.users, id)
  // Every account has an address, until it is deleted.
  if (user.email === '') throw notFound()
  return user
}

/** A user as other people see them. */
export const person = ({ id, full_name, avatar_url, rating }: User): Person => ({
  id,
  full_name,
  avatar_url,
  rating,
})

/** Counts one more rating of a user. */
export function addToMean(rated: User, stars: number) {
  const { hidden } = rated
  hidden.ratings += 1
  hidden.stars += stars
  rated.rating = Number((hidden.stars / hidden.ratings).toFixed(2))
}

/** The last known place of a user, as the map hears of it. */
export const whereIs = ({ hidden: { position } }: User) => ({
  latitude: position?.latitude ?? null,
  longitude: position?.longitude ?? null,
})

/** A user as they see themselves. */
export function ownRecord(user: User): Omit<User, 'hidden'> {
  const { hidden: _, ...record } = user
  return { ...record, premium_status: premiumStatus(user) }
}

/** The account that signs in with this e-mail or phone number, both in their stored form. */
export const accountOf = (state: State, emailOrPhone: string) =>
  [...state.users.values()].find(
    user => emailOrPhone !== '' && (user.email === emailOrPhone || user.phone === emailOrPhone),
  )
