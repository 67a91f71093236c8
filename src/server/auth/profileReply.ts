import { asRecord, isRecord } from '@/lib/unknown'
import type { User } from './user'

/* How the service answers a change of the profile. Some servers wrap their reply a second time. */

/** The changed fields. */
export function unwrapProfileResponse(reply: unknown): object {
  const { success, data } = asRecord(reply)
  const inner = asRecord(data)
  const fields = inner.success === true ? inner.data : success === true && data
  if (!isRecord(fields)) throw new Error('Некорректный ответ обновления профиля')
  return fields
}

/** Whether the reply repeats what was sent. Only then it is saved. */
export function echoes(reply: unknown, changes: Partial<User>): boolean {
  const data = asRecord(asRecord(reply).data)
  return [data, asRecord(data.data)].some(saved =>
    Object.entries(changes).every(([field, value]) => saved[field] === value),
  )
}
