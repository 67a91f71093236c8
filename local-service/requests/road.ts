import * as v from 'valibot'
import { openChat } from '../chat/chat'
import { takePosition, whereabouts } from '../map/positions'
import { rewardHelp } from '../profile/premium'
import { allow, find, Refusal } from '../refusal'
import type { Service } from '../service'
import type { HelpRequest, HelpResponse, State, User } from '../state'
import { earnXp } from './progress'
import {
  change,
  driveRecord,
  findRequestFor,
  newResponse,
  requestRecord,
  responseRecord,
  responsesTo,
} from './records'
import { checkAmount } from './requests'

const Offer = v.object({
  message: v.pipe(v.string(), v.trim(), v.nonEmpty('Напишите сообщение автору заявки')),
  proposed_amount: v.nullish(v.number(), null),
})
const Acceptance = v.object({ expected_agreed_amount: v.optional(v.number()) })
const Rejection = v.object({ reason: v.pipe(v.string(), v.trim(), v.minLength(5), v.maxLength(500)) })
const Cancellation = v.object({ reason: v.pipe(v.string(), v.trim(), v.minLength(1), v.maxLength(500)) })

/**
 * The road of a help request, from its first response to its end. Every step reads the same way:
 * who may take it and when, what changes, who hears of it.
 */
export function road(service: Service) {
  const { route, state, live, notify } = service

  route('POST', '/requests/:id/responses', Offer, ({ user, params, input }) => {
    const request = findRequestFor(state, user, params.id)
    const standing = responsesTo(state, request).filter(response => response.status !== 'cancelled')
    allow({
      who: user.id !== request.user_id,
      repeated: standing.some(response => response.helper_id === user.id),
      when: request.status === 'active',
    })
    if (input.proposed_amount !== null) checkAmount(state.config, input.proposed_amount)

    const response = newResponse(request, user, input)
    state.responses.set(response.id, response)

    live.to(request.user_id, 'new_response', {
      response: responseRecord(state, response, request.user_id),
      helpRequest: { id: request.id, responses_count: standing.length + 1 },
    })
    notify(request.user_id, 'help_request_response', { sender: user, request })
    return { data: responseRecord(state, response, user.id) }
  })

  route('DELETE', '/responses/:id/withdraw', ({ user, params }) => {
    const response = find(state.responses, params.id)
    allow({
      who: user.id === response.helper_id,
      repeated: response.status === 'cancelled',
      when: response.status === 'pending',
    })
    withdraw(service, response)
  })

  route('POST', '/responses/:id/reject', Rejection, ({ user, params, input }) => {
    const response = find(state.responses, params.id)
    const request = find(state.requests, response.help_request_id)
    allow({
      who: user.id === request.user_id,
      repeated: response.status === 'rejected',
      when: response.status === 'pending',
    })

    reject(response, input.reason)

    tellRejected(service, response)
    notify(response.helper_id, 'response_rejected', { sender: user, request, reason: input.reason })
  })

  route('POST', '/responses/:id/accept', Acceptance, ({ user, params, input }) => {
    const response = find(state.responses, params.id)
    const request = find(state.requests, response.help_request_id)
    allow({
      who: user.id === request.user_id,
      repeated: response.status === 'accepted',
      when: response.status === 'pending' && request.status === 'active',
    })
    const { helper_id, proposed_amount } = response
    const agreed_amount = proposed_amount ?? request.amount
    if ((input.expected_agreed_amount ?? agreed_amount) !== agreed_amount) {
      throw new Refusal(409, 'AGREED_AMOUNT_CHANGED', 'Помощник предложил другую сумму, обновите отклики')
    }

    const reason = 'Заявитель выбрал другого помощника'
    response.status = 'accepted'
    const others = rejectPending(state, request, reason)
    change(request, { status: 'accepted', helper_id, agreed_amount })
    openChat(state, [user.id, helper_id], request.id)

    live.to(helper_id, 'response_accepted', {
      responseId: response.id,
      response: { id: response.id },
      helpRequest: {
        id: request.id,
        problem_type: request.problem_type,
        user: { id: user.id, full_name: user.full_name },
      },
    })
    notify(helper_id, 'response_accepted', { sender: user, request })
    for (const other of others) {
      tellRejected(service, other)
      notify(other.helper_id, 'response_rejected', { sender: user, request, reason })
    }
    live.toAll('helpRequest:statusChanged', { helpRequestId: request.id, status: request.status })
    return {
      response: responseRecord(state, response, user.id),
      helpRequest: requestRecord(state, request, user.id),
    }
  })

  function startRoute(user: User, requestId: string | undefined, position?: unknown) {
    const request = find(state.requests, requestId)
    allow({
      who: user.id === request.helper_id,
      repeated: request.en_route_started_at !== null,
      when: request.status === 'accepted' && !request.helper_marked_done,
    })

    if (position) takePosition(service, user, position)
    const en_route_started_at = new Date().toISOString()
    change(request, {
      status: 'in_progress',
      en_route: true,
      en_route_started_at,
      ...whereabouts(user, request),
    })

    const drive = driveRecord(request, user)
    live.to(request.user_id, 'helper:en_route', drive)
    notify(request.user_id, 'helper_en_route', { sender: user, request })
    return request
  }

  route('POST', '/help-requests/:id/start-route', ({ user, params }) => {
    const { status, en_route_started_at } = startRoute(user, params.id)
    return { data: { status, en_route_started_at } }
  })

  // The same step, with the position sent along.
  route('POST', '/smart/requests/:id/start-en-route', ({ user, params, input }) => {
    const drive = driveRecord(startRoute(user, params.id, input), user)
    const { distance_km, eta_minutes, location_verified, location_assurance, timestamp } = drive
    const helper = { helper_lat: drive.latitude, helper_lon: drive.longitude }
    return { data: { ...helper, distance_km, eta_minutes, location_verified, location_assurance, timestamp } }
  })

  route('POST', '/help-requests/:id/arrive', ({ user, params }) => {
    const request = find(state.requests, params.id)
    allow({
      who: user.id === request.helper_id,
      repeated: request.notified_helper_arrived,
      when: request.en_route,
    })

    change(request, { notified_helper_arrived: true })

    live.to(request.user_id, 'helper:arrived', { helpRequestId: request.id, helperName: user.full_name })
    live.to(user.id, 'helper:arrived_self', { helpRequestId: request.id })
    notify(request.user_id, 'helper_arrived', { sender: user, request })
  })

  route('POST', '/help-requests/:id/mark-done', ({ user, params }) => {
    const request = find(state.requests, params.id)
    allow({
      who: user.id === request.helper_id,
      repeated: request.helper_marked_done,
      when: isUnderWay(request),
    })

    change(request, { helper_marked_done: true, notified_helper_arrived: true })

    live.to(request.user_id, 'helpRequest:helperMarkedDone', { helpRequestId: request.id })
    notify(request.user_id, 'helper_marked_done', { sender: user, request })
  })

  route('POST', '/help-requests/:id/complete', ({ user, params }) => {
    const request = find(state.requests, params.id)
    allow({
      who: user.id === request.user_id,
      repeated: request.status === 'completed',
      when: isUnderWay(request),
    })
    const helper = find(state.users, request.helper_id)

    change(request, { status: 'completed', en_route: false, helper_marked_done: true })
    helper.total_helps_given += 1

    live.to(user.id, 'helpRequest:completed', { helpRequestId: request.id })
    live.to(helper.id, 'helpRequest:completed', { helpRequestId: request.id })
    notify(helper.id, 'help_request_completed', { sender: user, request })
    earnXp(service, helper, 20)
    rewardHelp(service, helper)
  })

  route('POST', '/help-requests/:id/cancel', Cancellation, ({ user, params, input }) => {
    const request = find(state.requests, params.id)
    allow({
      who: user.id === request.user_id,
      repeated: request.status === 'cancelled',
      when: request.status !== 'completed',
    })
    cancelRequest(service, request, input.reason)
  })
}

/** Takes an offer back: its helper can't come or leaves Kivrel. */
export function withdraw({ state, live }: Service, response: HelpResponse) {
  const request = find(state.requests, response.help_request_id)

  response.status = 'cancelled'

  live.to(request.user_id, 'response:cancelled', { responseId: response.id, helpRequestId: request.id })
}

/** Ends a request without help: its owner called it off or leaves Kivrel. */
export function cancelRequest(service: Service, request: HelpRequest, reason: string) {
  const { state, live, notify } = service
  const sender = find(state.users, request.user_id)

  change(request, { status: 'cancelled', cancellation_reason: reason, en_route: false })
  const waiting = rejectPending(state, request, 'Заявка отменена')

  const both = [request.user_id, request.helper_id].filter(id => id !== null)
  for (const id of both) live.to(id, 'helpRequest:cancelled', { helpRequestId: request.id, reason })
  for (const response of waiting) tellRejected(service, response)
  live.toAllBut(both, 'helpRequest:removed', { helpRequestId: request.id })
  for (const id of [request.helper_id, ...waiting.map(response => response.helper_id)]) {
    if (id) notify(id, 'help_request_cancelled', { sender, request, reason })
  }
}

/** Ends a request in place of its owner, who has to hear of it, too. */
export function callOff(service: Service, request: HelpRequest, reason = 'Отменено администратором') {
  cancelRequest(service, request, reason)
  service.notify(request.user_id, 'help_request_cancelled', { request, reason })
}

/** Takes a request away with its responses; whoever still counts on it hears that it is cancelled. Its chat stays. */
export function deleteRequest(service: Service, request: HelpRequest) {
  const { state, live } = service
  if (!isOver(request)) callOff(service, request)
  for (const response of responsesTo(state, request)) state.responses.delete(response.id)
  state.requests.delete(request.id)
  live.toAll('helpRequest:removed', { helpRequestId: request.id })
}

export const isOver = ({ status }: HelpRequest) => ['completed', 'cancelled', 'expired'].includes(status)
export const isUnderWay = ({ status }: HelpRequest) => status === 'accepted' || status === 'in_progress'

function reject(response: HelpResponse, reason: string) {
  response.status = 'rejected'
  response.rejection_reason = reason
}

/** Rejects whoever still waits for an answer, and gives these responses. */
function rejectPending(state: State, request: HelpRequest, reason: string) {
  const pending = responsesTo(state, request).filter(response => response.status === 'pending')
  for (const response of pending) reject(response, reason)
  return pending
}

function tellRejected({ live }: Service, response: HelpResponse) {
  const { id, rejection_reason: reason } = response
  live.to(response.helper_id, 'response_rejected', { responseId: id, response: { id }, reason })
}
