import { randomUUID } from 'node:crypto'
import * as v from 'valibot'
import { phoneExists } from '../accounts/accounts'
import { accountOf, findPerson, ownRecord, person, whereIs } from '../accounts/people'
import { openDirectChat } from '../chat/chat'
import { phone } from '../fields'
import { areFriends, mutualHelps, presenceFor } from '../friends/friendships'
import { find } from '../refusal'
import type { UploadedFile } from '../routes'
import type { Service } from '../service'
import type { State, User } from '../state'
import { keepFile, pictures, receive } from '../uploads'

const carTypes = [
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

const text = (longest: number) => v.nullable(v.pipe(v.string(), v.trim(), v.maxLength(longest)))

const equipment = {
  has_jumper_cables: v.boolean(),
  has_tow_rope: v.boolean(),
  has_fuel_canister: v.boolean(),
  has_compressor: v.boolean(),
  can_change_tire: v.boolean(),
  has_tools: v.boolean(),
  is_mechanic: v.boolean(),
}

/** All that people may change of themselves; whatever else a request holds is left out. */
const Changes = v.partial(
  v.object({
    // Photos come as uploads; here they can only go.
    avatar_url: v.null(),
    car_photo_url: v.null(),
    full_name: v.pipe(
      v.string(),
      v.trim(),
      v.nonEmpty('Укажите имя'),
      v.maxLength(100, 'Имя длиннее 100 символов'),
    ),
    phone: v.union([v.literal(''), phone], 'Некорректный номер телефона'),
    is_available_to_help: v.boolean(),
    help_radius_km: v.pipe(v.number(), v.integer(), v.minValue(1), v.maxValue(1000)),
    car_brand: text(100),
    car_model: text(100),
    car_year: v.nullable(v.pipe(v.number(), v.integer(), v.minValue(1886), v.maxValue(2200))),
    car_color: text(80),
    car_number: text(20),
    car_type: v.nullable(v.picklist(carTypes)),
    ...equipment,
    notify_new_requests: v.boolean(),
    notify_messages: v.boolean(),
    notify_sound: v.boolean(),
    notify_email_digest: v.boolean(),
    email_digest_locale: v.picklist(['ru', 'en']),
    allow_calls: v.boolean(),
    default_mic_enabled: v.boolean(),
    default_camera_enabled: v.boolean(),
  }),
)
/** The same as their record holds it, which has photos by their address. */
export type OwnFields = Required<Omit<v.InferOutput<typeof Changes>, 'avatar_url' | 'car_photo_url'>>

const LicensePhoto = v.object({ license_photo_url: v.pipe(v.string(), v.startsWith('/media/')) })

/** What people tell of themselves, and what others see of it. */
export function profile({ route, state, live }: Service) {
  route('PATCH', '/auth/profile', Changes, ({ user, input }) => {
    const isNewPhone = input.phone !== undefined && input.phone !== user.phone
    if (isNewPhone && accountOf(state, input.phone!)) throw phoneExists()
    const wasReady = user.is_available_to_help

    Object.assign(user, input)
    // The messenger has confirmed the former number only.
    if (isNewPhone) Object.assign(user, { phone_verified: false, telegram_verified: false })

    const isReady = user.is_available_to_help
    if (isReady !== wasReady) live.toMap(user.id, 'helper:status_changed', readiness(user))
    return { data: ownRecord(user), ...(isReady && !wasReady && { helperActivationReceipt: randomUUID() }) }
  })

  route('GET', '/users/:id/public', ({ user, params }) => {
    const other = findPerson(state, params.id)
    const isFriend = areFriends(state, user.id, other.id)
    return {
      user: publicRecord(state, other, user),
      stats: {
        requests: [...state.requests.values()].filter(request => request.user_id === other.id).length,
        helps: other.total_helps_given,
        avgResponseTime: other.average_response_time && Math.round(other.average_response_time / 60),
      },
      is_friend: isFriend,
      friendship_stats: isFriend ? { mutual_helps: mutualHelps(state, user.id, other.id) } : null,
    }
  })

  route('POST', '/users/:id/chat', ({ user, params }) => {
    const other = find(state.users, params.id)
    return { chatId: openDirectChat(state, user, other).id, otherUser: person(other) }
  })

  /** Keeps the picture that a form brings in this field. */
  const keepPicture = (files: UploadedFile[], field: string) =>
    keepFile(state, receive(files, field, pictures))

  route('POST', '/upload/avatar', ({ user, files }) => {
    user.avatar_url = keepPicture(files, 'avatar')
    return { avatar_url: user.avatar_url }
  })

  route('POST', '/upload/car-photo', ({ user, files }) => {
    user.car_photo_url = keepPicture(files, 'carPhoto')
    return { car_photo_url: user.car_photo_url }
  })

  route('POST', '/upload/image', ({ files }) => ({ url: keepPicture(files, 'image') }))

  route('POST', '/users/upload-license', LicensePhoto, ({ user, input }) => {
    // Somebody has to look at the new photo first.
    Object.assign(user, { ...input, license_verified: false })
  })
}

const readiness = (user: User) => ({
  is_available_to_help: user.is_available_to_help,
  ...whereIs(user),
  timestamp: Date.now(),
})

function publicRecord(state: State, user: User, viewer: User) {
  const { created_at, is_available_to_help, help_radius_km } = user
  const { is_verified, license_verified, total_helps_given } = user
  const skills = Object.keys(equipment) as (keyof typeof equipment)[]
  return {
    ...person(user),
    created_at,
    ...presenceFor(state, viewer.id, user),
    is_available_to_help,
    help_radius_km,
    is_verified,
    license_verified,
    total_helps_given,
    car: publicCar(user),
    skills: Object.fromEntries(skills.map(skill => [skill, user[skill]])),
  }
}

function publicCar(user: User) {
  if (!user.car_brand) return null
  return {
    brand: user.car_brand,
    model: user.car_model,
    year: user.car_year,
    color: user.car_color,
    type: user.car_type,
    photo_url: user.car_photo_url,
  }
}
