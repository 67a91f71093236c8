import type { PremiumTier } from '../src/profile/rewards/premiumRewards'
import { newUser } from './accounts/people'
import type { HelperLevel, User } from './state'
import { place, type Place } from './town/places'

const password = 'Kivrel2026'

/** The demo people; their order gives their ids and phones. Who has a place starts there, online. */
const people = {
  anna: { full_name: 'Анна Соколова', ...car('Hyundai', 'Solaris', 2019, 'белый', 'sedan') },
  igor: {
    full_name: 'Игорь Мельников',
    ...car('Renault', 'Duster', 2020, 'серый', 'suv'),
    ...equipment('has_jumper_cables', 'has_tow_rope', 'has_tools'),
    ...readyHelper('master', 640, 31, 4.9),
    average_response_time: 240,
    is_verified: true,
    license_verified: true,
    telegram_verified: true,
    telegram_username: 'igor_m',
    ...premium('gold', 12),
    at: place(2),
  },
  olga: {
    full_name: 'Ольга Литвин',
    ...car('Kia', 'Rio', 2017, 'красный', 'sedan'),
    ...premium('bronze', 20),
  },
  dmitry: {
    full_name: 'Дмитрий Руденко',
    ...car('Toyota', 'RAV4', 2018, 'чёрный', 'suv'),
    ...equipment('has_compressor', 'has_fuel_canister', 'can_change_tire'),
    ...readyHelper('experienced', 180, 8, 4.7),
    average_response_time: 1500,
    ...premium('diamond'),
    at: place(5),
  },
  sergey: {
    full_name: 'Сергей Кравцов',
    ...car('УАЗ', 'Патриот', 2015, 'зелёный', 'suv'),
    ...equipment('has_tow_rope', 'is_mechanic'),
    ...readyHelper('novice', 95, 4, 4.5), // his next help raises his level
    average_response_time: 5400,
    at: place(7),
  },
  pavel: { full_name: 'Павел Жуков', email_verified: false, phone_verified: false },
}

function car(
  car_brand: string,
  car_model: string,
  car_year: number,
  car_color: string,
  car_type: User['car_type'],
) {
  return { car_brand, car_model, car_year, car_color, car_type }
}

function equipment<Item extends keyof User>(...items: Item[]) {
  return Object.fromEntries(items.map(item => [item, true])) as Record<Item, true>
}

function readyHelper(
  helper_level: HelperLevel,
  helper_xp: number,
  total_helps_given: number,
  rating: number,
) {
  return { is_available_to_help: true, helper_level, helper_xp, total_helps_given, rating }
}

/** Bought with points while so many days are left, else given for good. */
function premium(premium_status: PremiumTier, premium_days?: number) {
  return { premium_status, premium_days }
}

export type PersonKey = keyof typeof people

export const keys = Object.keys(people) as PersonKey[]
const numberOf = (key: PersonKey) => String(keys.indexOf(key) + 1).padStart(2, '0')

/** The fixed id of a demo person. */
export const idOf = (key: PersonKey) => `00000000-0000-4000-8000-0000000000${numberOf(key)}`

/** The key of a demo person; others keep their id. */
export const keyOf = (id: string) => keys.find(key => idOf(key) === id) ?? id

export const hours = 60
export const days = 24 * hours
/** So many minutes before now. */
export const ago = (minutes: number) => new Date(Date.now() - minutes * 60_000).toISOString()

type Fields = Partial<User> & { full_name: string; at?: Place; premium_days?: number }

/** A demo person as they begin. */
export function demoUser(key: PersonKey): User {
  const { at, premium_days, ...fields }: Fields = people[key]
  const user = newUser(
    {
      id: idOf(key),
      email: `${key}@kivrel.example`,
      phone: `+790000000${numberOf(key)}`,
      // The link that somebody has copied outlives a restart.
      referral_code: `${key.toUpperCase()}39`,
      email_verified: true,
      phone_verified: true,
      created_at: ago(200 * days),
      is_online: !!at,
      last_seen: ago(at ? 0 : 3 * hours),
      ...fields,
    },
    password,
  )
  user.hidden.ratings = user.total_helps_given
  user.hidden.stars = user.rating * user.hidden.ratings
  if (premium_days) user.hidden.premium_expires_at = ago(-premium_days * days)
  if (at) {
    const standing = { accuracy: 12, source: 'gps', speed: null, heading: null, altitude: null }
    user.hidden.position = {
      ...positionOf(at),
      ...standing,
      /** However long the service runs: who has sent no position yet still stands there. */
      get timestamp() {
        return Date.now()
      },
    }
  }
  return user
}

export const positionOf = ({ latitude, longitude }: Place) => ({ latitude, longitude })
