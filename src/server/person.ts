import * as v from 'valibot'
import { lenient, object, trimmedText, uuid } from '@/lib/defineContract'

/** What the form for it takes. */
const LONGEST_NAME = 100

/** What somebody is called. A name without end would push everybody else off the screen. */
export const personName = v.pipe(
  trimmedText,
  v.transform(name => name && [...name].slice(0, LONGEST_NAME).join('')),
)

/** Somebody, as the service shows them to others. */
export const Person = object({
  id: uuid,
  full_name: lenient(personName),
  avatar_url: lenient(v.string()),
  rating: lenient(v.union([v.number(), v.string()])),
})
export type Person = v.InferOutput<typeof Person>
