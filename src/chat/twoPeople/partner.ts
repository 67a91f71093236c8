import * as v from 'valibot'
import { lenient, lenientList, object } from '@/lib/defineContract'
import { asRecord } from '@/lib/unknown'
import { Person } from '@/server/person'

/** The other person of a chat of two. */
export const Partner = object({
  ...Person.entries,
  is_online: lenient(v.boolean()),
  last_seen: lenient(v.string()),
  last_login: lenient(v.string()),
  is_available_to_help: lenient(v.boolean()),
  is_verified: lenient(v.boolean()),
  premium_status: lenient(v.string()),
})
export type Partner = v.InferOutput<typeof Partner>

/** Whom the record of a chat names beside this person. If it leaves out its people, those of its request are meant. */
export function partnerIn(record: Record<string, unknown>, me: string): Partner | undefined {
  const { otherUser, participants, helpRequest } = record
  const { user, helper } = asRecord(helpRequest)
  const people = [otherUser, participants, user, helper].flat()
  return v.parse(lenientList(Partner), people).find(({ id }) => id !== me)
}

/** Of people whom only the device tells of, nobody knows whether they are here or ready to help. */
export const withoutPresence = (partner: Partner): Partner => ({
  ...partner,
  is_online: false,
  is_available_to_help: false,
})
