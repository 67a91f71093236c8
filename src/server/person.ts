import * as v from 'valibot'
import { maybe, object, uuid } from '@/lib/defineContract'

/** Somebody, as the service shows them to others. */
export const Person = object({
  id: uuid,
  full_name: maybe(v.pipe(v.string(), v.trim())),
  avatar_url: maybe(v.string()),
  rating: maybe(v.union([v.number(), v.string()])),
})
export type Person = v.InferOutput<typeof Person>
