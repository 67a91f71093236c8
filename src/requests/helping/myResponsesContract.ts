import * as v from 'valibot'
import { defineContract, object } from '@/lib/defineContract'
import { isRecord } from '@/lib/unknown'
import { REQUEST_STATUSES, type HelpRequest, type HelpResponse } from '../helpRequest'
import { id } from '../helpRequestContract'

/* What the service says of a helper's own responses, and what it answers to the helper's steps. */

const CODE = 'MY_RESPONSES_CONTRACT_INVALID'

/** A response as its helper sees it. */
export interface MyResponse extends HelpResponse {
  helpRequest: HelpRequest
  /** The requester says that they have paid, and the helper has not confirmed it yet. */
  pendingPaymentId?: string
  payment_confirmed?: boolean
}

const success = v.literal(true)
const date = v.pipe(
  v.string(),
  v.check(text => !isNaN(Date.parse(text))),
)
const count = v.pipe(v.number(), v.integer(), v.minValue(0))
const textUpTo = (length: number) => v.nullish(v.pipe(v.string(), v.maxLength(length)), '')
/** For a record in which some names may come in their other spelling. */
const renamed = <Entries extends v.ObjectEntries>(
  rename: (row: Record<string, unknown>) => object,
  schema: v.LooseObjectSchema<Entries, undefined>,
) =>
  v.pipe(
    v.custom<Record<string, unknown>>(isRecord),
    v.transform(row => rename(row) as v.InferInput<typeof schema>),
    schema,
  )

const Request = v.pipe(
  renamed(
    ({ helperId, userId, ...row }) => ({ helper_id: helperId, user_id: userId, ...row }),
    v.looseObject({
      id,
      status: v.picklist(REQUEST_STATUSES),
      user_id: id,
      user: v.nullish(v.looseObject({ id }), null),
      helper_id: v.nullish(id, null),
      problem_type: v.pipe(v.string(), v.maxLength(80), v.regex(/\S/)),
      description: textUpTo(4000),
      address: textUpTo(1000),
    }),
  ),
  v.check(({ user, user_id }) => !user || user.id === user_id),
)

const STATUSES = ['pending', 'accepted', 'rejected', 'cancelled'] as const

const Response = v.pipe(
  renamed(
    ({ helperId, helpRequestId, createdAt, help_request, ...row }) => ({
      helper_id: helperId,
      help_request_id: helpRequestId,
      created_at: createdAt,
      ...row,
      // Two requests are as bad as none.
      helpRequest: isRecord(help_request) ? !row.helpRequest && help_request : row.helpRequest,
    }),
    v.looseObject({
      id,
      status: v.picklist(STATUSES),
      helper_id: id,
      help_request_id: id,
      created_at: v.nullish(date, null),
      helpRequest: Request,
    }),
  ),
  v.check(({ helpRequest, help_request_id }) => helpRequest.id === help_request_id),
)

const MyResponses = defineContract(
  CODE,
  v.pipe(
    object({
      success,
      currentUserId: id,
      data: v.array(Response),
      stats: object({ total: count, pending: count, accepted: count, rejected: count, cancelled: count }),
    }),
    v.check(({ data, currentUserId }) => data.every(({ helper_id }) => helper_id === currentUserId)),
    v.check(({ data, stats }) => data.length === stats.total),
    v.check(({ data, stats }) =>
      STATUSES.every(status => data.filter(row => row.status === status).length === stats[status]),
    ),
  ),
)

/** A helper's own responses. One broken row makes the whole list worthless. */
export const parseMyResponses = (reply: unknown, currentUserId?: string | null): MyResponse[] =>
  MyResponses.read({ ...(reply as object), currentUserId }).data as unknown as MyResponse[]

const Decision = defineContract(
  CODE,
  v.pipe(
    object({
      responseId: v.optional(id),
      response: v.optional(object({ id })),
      reason: v.nullish(v.pipe(v.string(), v.maxLength(500), v.trim()), ''),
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

const Done = defineContract(CODE, object({ success }))
export const parseDone = (reply: unknown) => void Done.read(reply)

const StartedRoute = defineContract(
  CODE,
  object({
    success,
    data: renamed(
      ({ enRouteStartedAt, ...row }) => ({ en_route_started_at: enRouteStartedAt, ...row }),
      v.looseObject({ status: v.picklist(['accepted', 'in_progress']), en_route_started_at: date }),
    ),
  }),
)
export function parseStartRouteReply(reply: unknown) {
  const { status, en_route_started_at } = StartedRoute.read(reply).data
  return { status, en_route_started_at }
}

const ReceivedPayment = defineContract(
  CODE,
  object({
    success,
    data: object({ id, receiver_confirmed: v.literal(true), status: v.picklist(['pending', 'completed']) }),
  }),
)
export function parseReceiverConfirmation(reply: unknown, paymentId: string) {
  const { data } = ReceivedPayment.read(reply)
  if (data.id !== paymentId.toLowerCase()) throw new Error(`${CODE}: the reply is about another payment`)
}
