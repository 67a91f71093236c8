import * as v from 'valibot'
import { maybe, object, readable } from '@/lib/defineContract'
import { asRecord } from '@/lib/unknown'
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

/** Whom the record of a chat names beside this person. If it leaves out its people, those of its request are meant. */
export function partnerIn(record: Record<string, unknown>, me: string): Partner | undefined {
  const { otherUser, participants, helpRequest } = record
  const { user, helper } = asRecord(helpRequest)
  const people = [otherUser, participants, user, helper].flat()
  return v.parse(readable(Partner), people).find(({ id }) => id !== me)
}

/** Of people whom only the device tells of, nobody knows whether they are here or ready to help. */
export const withoutPresence = (partner: Partner): Partner => ({
  ...partner,
  is_online: false,
  is_available_to_help: false,
})
