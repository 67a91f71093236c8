import { asRecord, isRecord } from '@/lib/unknown'
import { accepted, placesIn } from '../api/replies'
import type { User } from './user'

/* How the service answers a change of the profile. */

/** The changed fields. */
export function unwrapProfileResponse(reply: unknown): object {
  accepted(reply)
  const saved = placesIn(reply)
    .map(asRecord)
    .findLast(({ success, data }) => success === true && isRecord(data))
  if (!saved) throw new Error('Некорректный ответ обновления профиля')
  return saved.data as object
}

/** Whether the reply repeats what was sent. Only then it is saved. */
export const echoes = (reply: unknown, changes: Partial<User>): boolean =>
  placesIn(reply)
    .map(asRecord)
    .some(saved => Object.entries(changes).every(([field, value]) => saved[field] === value))
