import { isRecord } from '@/lib/unknown'
import { accepted, replyAndNestedData } from '../api/replies'
import type { User } from './user'

/* How the service answers a change of the profile. */

/** Nobody would notice in time that one of these was not saved: the service has to repeat them. */
const REPEATED: readonly string[] = [
  'full_name',
  'phone',
  'avatar_url',
  'car_photo_url',
  'license_photo_url',
  'is_available_to_help',
  'notify_new_requests',
  'notify_messages',
  'notify_sound',
  'notify_email_digest',
  'email_digest_locale',
] satisfies (keyof User)[]
const mustBeRepeated = (changes: Partial<User>) =>
  Object.keys(changes).some(field => REPEATED.includes(field))

/**
 * The fields as they are saved now. Where the service needn't repeat them, these are the changes themselves: its reply
 * may still hold the old record.
 */
export function readSavedFields(reply: unknown, changes: Partial<User>): object {
  const { success, data } = accepted(reply)
  return !mustBeRepeated(changes) && (success || data) ? changes : unwrapProfileResponse(reply)
}

/** The fields that the service repeats. */
function unwrapProfileResponse(reply: unknown): object {
  const saved = replyAndNestedData(reply)
    .filter(({ success, data }) => success === true && isRecord(data))
    .at(-1)
  if (!saved) throw new Error('Некорректный ответ обновления профиля')
  return saved.data as object
}

/** Whether a change is saved, going by the reply to it; there is none after a failure. */
export const isChangeSaved = (reply: unknown, changes: Partial<User>): boolean =>
  mustBeRepeated(changes)
    ? replyAndNestedData(reply).some(saved =>
        Object.entries(changes).every(([field, value]) => saved[field] === value),
      )
    : Boolean(reply)
