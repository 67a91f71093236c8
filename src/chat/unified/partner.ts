import * as v from 'valibot'
import { maybe, object } from '@/lib/defineContract'
import { Person } from '@/server/person'

/** The other person of a chat of two. */
export const Partner = object({
  ...Person.entries,
  is_online: maybe(v.boolean()),
  last_seen: maybe(v.string()),
  last_login: maybe(v.string()),
  is_available_to_help: maybe(v.boolean()),
  is_verified: maybe(v.boolean()),
  premium_status: maybe(v.string()),
})
export type Partner = v.InferOutput<typeof Partner>
