import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import {
  defineContract,
  eitherCaseObject,
  lenient,
  object,
  time,
  trimmedText,
  uuid,
} from '@/lib/defineContract'
import { asRecord } from '@/lib/unknown'
import { hasConsistentRequester, HelpResponse, RESPONSE_STATUSES, strictRequestFields } from '../helpRequest'
import { readPayment } from '../paymentContract'

/* What the service says of a helper's own responses, and what it answers to the helper's steps. */

const CODE = 'MY_RESPONSES_CONTRACT_INVALID'

const success = v.literal(true)

const Request = v.pipe(
  eitherCaseObject({
    ...strictRequestFields,
    problem_type: v.pipe(v.string(), v.maxLength(80), v.regex(/\S/)),
  }),
  v.check(request => hasConsistentRequester(request)),
)

const Response = v.pipe(
  eitherCaseObject({
    ...HelpResponse.entries,
    status: v.picklist(RESPONSE_STATUSES),
    helper_id: uuid,
    help_request_id: uuid,
    created_at: v.nullish(time, null),
    helpRequest: Request,
    /** The requester says that they have paid, and the helper has not confirmed it yet. */
    pendingPaymentId: lenient(v.string()),
    payment_confirmed: lenient(v.boolean()),
  }),
  v.check(({ helpRequest, help_request_id }) => helpRequest.id === help_request_id),
)
/** A response as its helper sees it. */
export type MyResponse = v.InferOutput<typeof Response>

const MyResponses = defineContract(
  CODE,
  v.pipe(
    object({
      success,
      currentUserId: uuid,
      data: v.array(Response),
    }),
    v.check(({ data, currentUserId }) => data.every(({ helper_id }) => helper_id === currentUserId)),
  ),
)

/** A helper's own responses. One broken row makes the whole list worthless. */
export const parseMyResponses = (reply: unknown, currentUserId?: string | null): MyResponse[] =>
  MyResponses.read({ ...asRecord(reply), currentUserId }).data

const Decision = defineContract(
  CODE,
  v.pipe(
    object({
      responseId: v.optional(uuid),
      response: v.optional(object({ id: uuid })),
      reason: trimmedText,
    }),
    v.transform(({ responseId, response, reason }) => ({
      ids: new Set([responseId, response?.id].filter(given => given !== undefined)),
      reason,
    })),
    v.check(({ ids }) => ids.size === 1),
  ),
)

/** What a requester has decided on which response, and why. */
export function parseResponseDecisionEvent(event: unknown) {
  const { ids, reason } = Decision.read(event)
  return { responseId: [...ids][0]!, reason }
}

const SuccessReply = defineContract(CODE, object({ success }))
export const assertSuccess = (reply: unknown) => void SuccessReply.read(reply)

const StartedRoute = defineContract(
  CODE,
  object({
    success,
    data: eitherCaseObject({ status: v.picklist(['accepted', 'in_progress']), en_route_started_at: time }),
  }),
)
export const parseStartRouteReply = (reply: unknown) => StartedRoute.read(reply).data

export function parseReceiverConfirmation(reply: unknown, paymentId: string) {
  const payment = readPayment(reply)
  const isConfirmed = payment?.receiver_confirmed && payment.status
  if (!isConfirmed || payment.id !== paymentId.toLowerCase()) throw codedError(CODE)
  return payment
}
