import * as v from 'valibot'
import { allow, find } from '../refusal'
import type { Service } from '../service'
import type { HelpResponse, State } from '../state'
import { paymentOf } from './payments'
import { newestFirst, requestRecord, responseRecord, responsesTo } from './records'

const List = v.object({ status: v.optional(v.string()) })

/** What both sides read of the responses; the steps they take are in `road.ts`. */
export function responses({ route, state }: Service) {
  route('GET', '/requests/:id/responses', ({ user, params }) => {
    const request = find(state.requests, params.id)
    allow({ who: user.id === request.user_id })
    const received = newestFirst(responsesTo(state, request))
    return { responses: received.map(response => responseRecord(state, response, user.id)) }
  })

  route('GET', '/responses/my', List, ({ user, input }) => {
    const mine = newestFirst(state.responses.values()).filter(
      response => response.helper_id === user.id && (!input.status || response.status === input.status),
    )
    const count = (status: HelpResponse['status']) =>
      mine.filter(response => response.status === status).length
    return {
      data: mine.map(response => ownResponse(state, response)),
      stats: {
        total: mine.length,
        pending: count('pending'),
        accepted: count('accepted'),
        rejected: count('rejected'),
        cancelled: count('cancelled'),
      },
    }
  })
}

/** A response as its helper sees it: with the request, and with the payment that may await them. */
function ownResponse(state: State, response: HelpResponse) {
  const request = find(state.requests, response.help_request_id)
  const payment = response.status === 'accepted' ? paymentOf(state, request) : undefined
  const awaited = payment?.payer_confirmed && !payment.receiver_confirmed
  return {
    ...responseRecord(state, response, response.helper_id),
    helpRequest: requestRecord(state, request, response.helper_id),
    payment_confirmed: payment?.receiver_confirmed ?? false,
    ...(awaited && { pendingPaymentId: payment.id }),
  }
}
