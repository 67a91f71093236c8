import type { Person, User } from './state'

/** A user as other people see them. */
export const person = ({ id, full_name, avatar_url, rating }: User): Person => ({
  id,
  full_name,
  avatar_url,
  rating,
})

/** A user as they see themselves. */
export function ownRecord(user: User): Omit<User, 'hidden'> {
  const { hidden: _, ...record } = user
  return record
}
