import * as v from 'valibot'
import { lenient, object, uuid } from '@/lib/defineContract'

/** Somebody, as the service shows them to others. */
export const Person = object({
  id: uuid,
  full_name: lenient(v.pipe(v.string(), v.trim())),
  avatar_url: lenient(v.string()),
  rating: lenient(v.union([v.number(), v.string()])),
})
export type Person = v.InferOutput<typeof Person>
