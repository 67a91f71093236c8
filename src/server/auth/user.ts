/** The signed-in person. The service may send more than is named here; all of it is kept. */
export interface User {
  id: string
  email?: string | null
  phone?: string | null
  full_name?: string | null
  avatar_url?: string | null
  /** A new e-mail address that waits for its confirmation. */
  pending_email?: string | null
  telegram_username?: string | null
  referral_code?: string | null
  role?: string
  is_active?: boolean

  email_verified?: boolean
  phone_verified?: boolean
  telegram_verified?: boolean
  is_verified?: boolean
  license_verified?: boolean
  license_photo_url?: string | null

  is_available_to_help?: boolean
  help_radius_km?: number
  rating?: number
  total_helps_given?: number
  helper_level?: 'novice' | 'experienced' | 'master' | 'road_hero'
  helper_xp?: number
  is_top_helper?: boolean
  /** Seconds. */
  average_response_time?: number | null
  events_reported_count?: number

  total_earned?: number
  total_spent?: number
  premium_status?: string | null

  car_brand?: string | null
  car_model?: string | null
  car_year?: number | null
  car_color?: string | null
  car_number?: string | null
  car_type?: 'sedan' | 'suv' | 'truck' | 'van' | 'motorcycle' | 'other' | null
  car_photo_url?: string | null

  has_jumper_cables?: boolean
  has_tow_rope?: boolean
  has_fuel_canister?: boolean
  has_compressor?: boolean
  can_change_tire?: boolean
  has_tools?: boolean
  is_mechanic?: boolean

  notify_new_requests?: boolean
  notify_messages?: boolean
  notify_sound?: boolean
  notify_email_digest?: boolean
  email_digest_locale?: 'ru' | 'en'

  allow_calls?: boolean
  default_mic_enabled?: boolean
  default_camera_enabled?: boolean

  [more: string]: unknown
}

/** A person's record from the service or the device, or null for anything that names nobody. */
export function normalizeUser(value: unknown): User | null {
  if (!value || typeof value !== 'object') return null
  const record = value as Record<string, unknown>
  const id = record.id ?? record.user_id ?? record.userId
  return id ? ({ ...record, id } as User) : null
}
