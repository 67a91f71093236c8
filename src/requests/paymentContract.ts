import * as v from 'valibot'
import { eitherCaseObject, lenient, uuid } from '@/lib/defineContract'
import { mergedFields } from '@/server/api/replies'

/** What both sides have said of the money that went from one to the other. */
const RequestPayment = eitherCaseObject({
  id: uuid,
  help_request_id: lenient(uuid),
  payer_confirmed: lenient(v.boolean()),
  receiver_confirmed: lenient(v.boolean()),
  status: lenient(v.picklist(['pending', 'completed'])),
})
export type RequestPayment = v.InferOutput<typeof RequestPayment>

/** The payment that a reply holds, or null when there is none. */
export const readPayment = (reply: unknown) =>
  v.parse(v.fallback(v.nullable(RequestPayment), null), mergedFields(reply))
