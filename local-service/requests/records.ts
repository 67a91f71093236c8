import { randomUUID } from 'node:crypto'
import { person } from '../accounts/people'
import { areFriends, isBlocked } from '../friends/friendships'
import { find, notFound } from '../refusal'
import type { HelpRequest, HelpResponse, State, User } from '../state'
import { way } from '../town/distance'

type Wish = Pick<
  HelpRequest,
  'user_id' | 'problem_type' | 'description' | 'amount' | 'address' | 'latitude' | 'longitude'
>

/** A request as it begins. */
export function newRequest(wish: Wish): HelpRequest {
  const now = new Date().toISOString()
  return {
    id: randomUUID(),
    status: 'active',
    ...wish,
    agreed_amount: null,
    images: [],
    created_at: now,
    updated_at: now,
    helper_id: null,
    en_route: false,
    en_route_started_at: null,
    en_route_eta: null,
    en_route_distance: null,
    notified_helper_arrived: false,
    helper_marked_done: false,
    payment_completed: false,
    cancellation_reason: null,
    helper_last_lat: null,
    helper_last_lon: null,
    helper_location_updated: null,
    helper_location_accuracy: null,
    helper_location_verified: false,
    helper_location_assurance: null,
    helper_eta_minutes: null,
    helper_distance_km: null,
  }
}

/** Changes a request; its time of change moves along. */
export const change = (request: HelpRequest, fields: Partial<HelpRequest>) =>
  Object.assign(request, fields, { updated_at: new Date().toISOString() })

/** A response as it begins, with the way from where the helper is now. */
export function newResponse(
  request: HelpRequest,
  helper: User,
  offer: Pick<HelpResponse, 'message' | 'proposed_amount'>,
): HelpResponse {
  const { position } = helper.hidden
  return {
    id: randomUUID(),
    help_request_id: request.id,
    helper_id: helper.id,
    status: 'pending',
    created_at: new Date().toISOString(),
    ...offer,
    ...way(position, request),
    helper_latitude: position?.latitude ?? null,
    helper_longitude: position?.longitude ?? null,
    rejection_reason: null,
  }
}

// What is stored, as replies and events show it. Only the owner of a request sees the phones of its helpers,
// so a record is always made for somebody; without a viewer it is fit for everybody.

export function requestRecord(state: State, request: HelpRequest, viewerId?: string) {
  const responses = responsesTo(state, request).filter(response => response.status !== 'cancelled')
  return {
    ...request,
    user: person(find(state.users, request.user_id)),
    helper: request.helper_id ? helperRecord(state, request.helper_id, request, viewerId) : null,
    responses_count: responses.length,
  }
}

export function responseRecord(state: State, response: HelpResponse, viewerId?: string) {
  const request = find(state.requests, response.help_request_id)
  const helper = helperRecord(state, response.helper_id, request, viewerId)
  const isOnTheWay = response.status === 'accepted' && request.en_route
  return {
    ...response,
    // The other figures stay as they were when the helper answered.
    ...(isOnTheWay && { eta_minutes: request.helper_eta_minutes }),
    helper,
    helper_name: helper.full_name,
    is_friend: areFriends(state, response.helper_id, request.user_id),
  }
}

function helperRecord(state: State, helperId: string, request: HelpRequest, viewerId?: string) {
  const helper = find(state.users, helperId)
  return {
    ...person(helper),
    phone: viewerId === request.user_id ? helper.phone : null,
    completed_requests: helper.total_helps_given,
    is_verified: helper.is_verified,
    car_brand: helper.car_brand,
    car_model: helper.car_model,
    car_color: helper.car_color,
  }
}

/** The helper on the way to a request, as its owner follows them. */
export function driveRecord(request: HelpRequest, helper: User) {
  const { position } = helper.hidden
  return {
    helpRequestId: request.id,
    helperId: helper.id,
    helperName: helper.full_name,
    latitude: request.helper_last_lat,
    longitude: request.helper_last_lon,
    accuracy: request.helper_location_accuracy,
    source: position?.source ?? null,
    distance_km: request.helper_distance_km,
    eta_minutes: request.helper_eta_minutes,
    location_verified: true,
    location_assurance: 'browser',
    timestamp: position?.timestamp ?? Date.now(),
  }
}

/** Whether somebody is one of the two people of a request. */
export const takesPart = (user: User, request: HelpRequest) =>
  user.id === request.user_id || user.id === request.helper_id

/** When one of two people has blocked the other, neither hears that the other needs help. What has begun between them goes on. */
export const isShownTo = (state: State, user: User, request: HelpRequest) =>
  takesPart(user, request) ||
  !isBlocked(state, request.user_id, user.id) ||
  responsesTo(state, request).some(({ helper_id, status }) => helper_id === user.id && status === 'pending')

export function findRequestFor(state: State, user: User, id: string | undefined) {
  const request = find(state.requests, id)
  if (!isShownTo(state, user, request)) throw notFound()
  return request
}

export const responsesTo = (state: State, request: HelpRequest) =>
  [...state.responses.values()].filter(response => response.help_request_id === request.id)

export const newestFirst = <T extends { created_at: string }>(records: Iterable<T>) =>
  [...records].reverse().sort((a, b) => b.created_at.localeCompare(a.created_at))
