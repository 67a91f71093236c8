/*
 * Keeps the record of a transfer between the requester and the helper of a completed request.
 * Creating stores a pending payment in `state.payments`; each confirm route then sets its own flag
 * and calls `settle`, which completes the payment when both flags are set and recounts the totals
 * of both people. The handlers run without awaiting, so nothing can come between their checks and
 * their writes.
 */
import { randomUUID } from 'node:crypto'
import * as v from 'valibot'
import { rows } from '../fields'
import { allow, find, invalid } from '../refusal'
import type { Service } from '../service'
import type { HelpRequest, Payment, State, User } from '../state'
import { change, newestFirst, takesPart } from './records'

const Transfer = v.object({
  help_request_id: v.string(),
  amount: v.number(),
  helper_phone: v.nullish(v.string(), null),
})
const Receipt = v.object({ receipt_url: v.nullish(v.string(), null) })
const Page = v.object({ limit: v.optional(rows, '50'), offset: v.optional(rows, '0') })

/** The money goes from phone to phone outside Kivrel; both sides only confirm it here. */
export function payments({ route, state, live, notify }: Service) {
  // The checks run before the search for an existing payment, so a repeated call with another
  // amount is still refused with 400.
  route('POST', '/payments/sbp/create', Transfer, ({ user, input }) => {
    const request = find(state.requests, input.help_request_id)
    allow({ who: user.id === request.user_id, when: request.status === 'completed' })
    // A request without a helper has null here, which `find` turns into a 404.
    const helper = find(state.users, request.helper_id)
    // The client's amount is only compared, never adopted: 700 against an agreed 800 is refused,
    // and so is any number while `agreed_amount` is null.
    if (input.amount !== request.agreed_amount) throw invalid('Сумма не совпадает с согласованной')
    const existing = paymentOf(state, request)
    if (existing) return { data: existing }

    // Valibot's `object` drops keys it doesn't declare, so the spread brings in just the three
    // fields of `Transfer`; a client can't preset the status or a confirmation.
    const payment: Payment = {
      id: randomUUID(),
      ...input,
      payment_method: 'sbp',
      receipt_url: null,
      payer_confirmed: false,
      receiver_confirmed: false,
      status: 'pending',
      from_user_id: user.id,
      to_user_id: helper.id,
      created_at: new Date().toISOString(),
      confirmedAt: null,
    }
    state.payments.set(payment.id, payment)
    return { data: payment }
  })

  route('POST', '/payments/:id/confirm-payer', Receipt, ({ user, params, input }) => {
    const payment = find(state.payments, params.id)
    const request = find(state.requests, payment.help_request_id)
    // A second confirmation gets 409 before anything is written, so the first receipt stays.
    allow({ who: user.id === payment.from_user_id, repeated: payment.payer_confirmed })

    payment.receipt_url = input.receipt_url
    payment.payer_confirmed = true
    change(request, { payment_completed: true })
    // Settling comes before the reply, so the returned payment already shows `completed` if the
    // receiver was first.
    settle(state, payment)

    live.to(payment.to_user_id, 'payment:payer_confirmed', {
      help_request_id: request.id,
      paymentId: payment.id,
    })
    notify(payment.to_user_id, 'payment_confirmed', { sender: user, request, amount: payment.amount })
    return { data: payment }
  })

  route('POST', '/payments/:id/confirm-receiver', ({ user, params }) => {
    const payment = find(state.payments, params.id)
    const request = find(state.requests, payment.help_request_id)
    // The payer's flag is not required here: the receiver may confirm first, and `settle` then
    // leaves the payment pending.
    allow({ who: user.id === payment.to_user_id, repeated: payment.receiver_confirmed })

    payment.receiver_confirmed = true
    settle(state, payment)

    live.to(payment.from_user_id, 'payment:receiver_confirmed', {
      help_request_id: request.id,
      paymentId: payment.id,
    })
    notify(payment.from_user_id, 'payment_received', { sender: user, request, amount: payment.amount })
    return { data: payment }
  })

  route('GET', '/payments/help-request/:id', ({ user, params }) => {
    const request = find(state.requests, params.id)
    allow({ who: takesPart(user, request) })
    return { data: paymentOf(state, request) ?? null }
  })

  route('GET', '/payments', Page, ({ user, input }) => {
    // Filtering comes before slicing, so `offset` counts the caller's own payments.
    const mine = newestFirst(state.payments.values()).filter(
      payment => payment.from_user_id === user.id || payment.to_user_id === user.id,
    )
    return { data: mine.slice(input.offset, input.offset + input.limit) }
  })

  route('POST', '/payments/recalc-stats', ({ user }) => {
    countTotals(state, user)
    const { total_spent, total_earned } = user
    return { data: { total_spent, total_earned } }
  })
}

/**
 * Gives undefined when the request has no payment; the route above turns that into null so that
 * the reply keeps its `data` member.
 */
export const paymentOf = (state: State, request: HelpRequest) =>
  [...state.payments.values()].find(payment => payment.help_request_id === request.id)

/** A payment is complete once both sides have confirmed it, whoever was first. */
function settle(state: State, payment: Payment) {
  // The first of the two confirmations ends here.
  if (!payment.payer_confirmed || !payment.receiver_confirmed) return
  // The status must be set before the totals are counted, because `countTotals` only includes
  // completed payments.
  payment.status = 'completed'
  payment.confirmedAt = new Date().toISOString()
  countTotals(state, find(state.users, payment.from_user_id))
  countTotals(state, find(state.users, payment.to_user_id))
}

/**
 * Rebuilds both totals from the stored payments instead of adding to them, so running it again
 * changes nothing.
 */
function countTotals(state: State, user: User) {
  const completed = [...state.payments.values()].filter(payment => payment.status === 'completed')
  const sum = (side: 'from_user_id' | 'to_user_id') =>
    sumOfRoubles(completed.filter(payment => payment[side] === user.id).map(({ amount }) => amount))
  user.total_spent = sum('from_user_id')
  user.total_earned = sum('to_user_id')
}

/** Added in whole kopecks: fractions of a rouble have no exact numbers, and their errors would add up, too. */
export const sumOfRoubles = (amounts: readonly number[]): number =>
  amounts.reduce((kopecks, amount) => kopecks + Math.round(amount * 100), 0) / 100
