import * as v from 'valibot'
import { defineContract } from '@/lib/defineContract'

/** For replies about other people. The message of a broken rule says what is wrong. */
export const definePublicContract = <Input, Output>(schema: v.GenericSchema<Input, Output>) =>
  defineContract(
    'PUBLIC_PROFILE_CONTRACT_INVALID',
    schema,
    (_, subject) => `Invalid public profile ${subject} payload`,
  )

/** What the service itself has written, such as the address of a picture. */
export const optionalText = (length: number) => v.nullish(v.pipe(v.string(), v.maxLength(length)), null)
export const starRating = v.pipe(
  v.union([v.number(), v.pipe(v.string(), v.regex(/^\d+(\.\d+)?$/))]),
  v.transform(Number),
  v.minValue(0),
  v.maxValue(5),
)
/** Null for whoever was never rated. */
export const rating = v.nullish(starRating, null)
