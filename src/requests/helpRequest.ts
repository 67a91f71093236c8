import * as v from 'valibot'
import { count, eitherCaseObject, lenient, lenientList, numeric, object, uuid } from '@/lib/defineContract'
import { asRecord } from '@/lib/unknown'
import { Person } from '@/server/person'

/*
 * Help requests and what belongs to them, as the service sends them. Of a request only its id is certain, of an offer
 * also its helper: a screen that rests on more demands it in a contract of its own, made from the entries here.
 */

export { PROBLEM_TYPES, type ProblemType } from '@/shell/problemNames'

export const REQUEST_STATUSES = [
  'active',
  'pending_acceptance',
  'accepted',
  'in_progress',
  'completed',
  'cancelled',
  'expired',
] as const
export type RequestStatus = (typeof REQUEST_STATUSES)[number]

/** Somebody has been chosen, and has not finished. */
export const isUnderWay = ({ status }: { status?: string }) =>
  status === 'accepted' || status === 'in_progress'

/** So long after a helper was last heard of, nobody knows any more in how many minutes they will be there. */
export const ESTIMATE_HOLDS_S = 300

/** Completed or given up: nobody is on the way to it any more. */
export const isOver = ({ status }: { status?: string }) =>
  status === 'completed' || status === 'cancelled' || status === 'expired'

/** Whoever still needs help has to ask once more. */
export const hasEndedWithoutHelp = ({ status }: { status?: string }) =>
  status === 'cancelled' || status === 'expired'

/** An offer that can still come to a help, or has. */
export const isStanding = ({ status }: { status?: string }) => status === 'pending' || status === 'accepted'

/**
 * Whether somebody may still come to help: with their offer, or without one as long as the request takes offers. Only
 * they learn where the requester stands, perhaps at home.
 */
export const mayStillCome = (request: { status?: string }, offer?: { status?: string }) =>
  offer ? isStanding(offer) && !isOver(request) : request.status === 'active'

/** Whether the requester has a reason to call a helper: whoever has helped may still wait for their money. */
export const mayBeCalled = (request: { status?: string }, offer: { status?: string }) =>
  mayStillCome(request, offer) || (offer.status === 'accepted' && request.status === 'completed')

/** How many offers the author has to choose from. */
export const countOffers = ({ open_responses, responses_count }: HelpRequest) =>
  open_responses ?? responses_count ?? 0

/** How far a help has come that is under way. */
export function stageOf(request: HelpRequest) {
  if (request.helper_marked_done) return 'done'
  if (request.notified_helper_arrived) return 'arrived'
  return request.en_route ? 'driving' : 'chosen'
}

/** The helper has told that they are there. */
export const hasHelperArrived = (request: HelpRequest) => ['arrived', 'done'].includes(stageOf(request))

/** `cancelled` has been withdrawn by the helper. */
export const RESPONSE_STATUSES = ['pending', 'accepted', 'rejected', 'cancelled'] as const
export type ResponseStatus = (typeof RESPONSE_STATUSES)[number]

/** Roubles, as a number or its text: calculate only with what `normalizeAmount` makes of it. */
const amount = v.union([v.number(), v.string()])
export type RawAmount = v.InferOutput<typeof amount>

const text = v.fallback(v.string(), '')
/** When somebody was somewhere, as a number or a date. */
const moment = lenient(v.union([v.number(), v.string()]))

export const Helper = eitherCaseObject(
  {
    ...Person.entries,
    /** Only for the person who asked for help. */
    phone: lenient(v.string()),
    completed_requests: lenient(count),
    car_brand: lenient(v.string()),
    car_model: lenient(v.string()),
    car_color: lenient(v.string()),
    last_location_lat: lenient(numeric),
    last_location_lon: lenient(numeric),
    last_location_updated: moment,
    location_is_spoofed: lenient(v.boolean()),
    location_warning_points: lenient(numeric),
  },
  {
    last_location_updated: ['helper_location_updated', 'timestamp'],
    location_is_spoofed: ['isSpoofed'],
    location_warning_points: ['warningPoints'],
  },
)
export type Helper = v.InferOutput<typeof Helper>

/** A path on the service, or an address. */
const RequestPhoto = v.union([
  v.string(),
  object({ url: lenient(v.string()), thumbnail_url: lenient(v.string()) }),
])
export type RequestPhoto = v.InferOutput<typeof RequestPhoto>

const Requester = eitherCaseObject(Person.entries, { full_name: ['name'] })

/** Some lists tell of the requester in the request itself. */
function findRequester(request: Record<string, unknown>) {
  const full_name = request.user_name ?? request.requester_name
  const id = request.user_id ?? request.requester_id
  return full_name && { id, full_name, rating: request.user_rating ?? request.requester_rating }
}
const findHelperId = ({ helper }: Record<string, unknown>) => asRecord(helper).id

/** Latitude and longitude. */
const findCoordinate =
  (index: 0 | 1) =>
  ({ coordinates }: Record<string, unknown>) =>
    Array.isArray(coordinates) ? coordinates[index] : null

export const HelpRequest = eitherCaseObject(
  {
    id: uuid,
    user_id: lenient(uuid),
    user: lenient(Requester),
    /** One of `REQUEST_STATUSES`, or what a newer service may have added. */
    status: v.fallback(v.pipe(v.string(), v.trim(), v.toLowerCase()), ''),
    problem_type: text,
    problem_type_name: lenient(v.string()),
    title: lenient(v.string()),
    description: text,
    is_urgent: lenient(v.boolean()),
    priority: lenient(v.string()),
    /** What the requester has offered. */
    amount: lenient(amount),
    /** What the two have agreed on, once a response is accepted. */
    agreed_amount: lenient(amount),
    address: lenient(v.string()),
    latitude: lenient(numeric),
    longitude: lenient(numeric),
    images: lenient(lenientList(RequestPhoto)),
    created_at: lenient(v.string()),
    updated_at: lenient(v.string()),
    responses_count: lenient(count),
    /** Those that can still be accepted, once that is known. */
    open_responses: lenient(v.number()),
    helper_id: lenient(uuid),
    helper: lenient(Helper),
    en_route: lenient(v.boolean()),
    en_route_started_at: lenient(v.string()),
    /** Minutes and kilometres, when last known. */
    en_route_eta: lenient(numeric),
    en_route_distance: lenient(numeric),
    /** Where the helper was last, and how exactly that is known. */
    helper_last_lat: lenient(numeric),
    helper_last_lon: lenient(numeric),
    helper_location_accuracy: lenient(numeric),
    helper_location_updated: moment,
    notified_helper_arrived: lenient(v.boolean()),
    helper_marked_done: lenient(v.boolean()),
    /** Why nobody comes any more: in the service's words, or in those of whoever has called it off. */
    cancellation_reason: lenient(v.string()),
    /** The requester has paid the helper, and said so. */
    payment_completed: lenient(v.boolean()),
    /** Whether the signed-in person has rated the other one, once that is known. */
    userHasRated: lenient(v.boolean()),
  },
  {
    user_id: ['requester_id', ({ user }) => asRecord(user).id],
    user: [findRequester],
    problem_type: ['type'],
    latitude: ['lat', findCoordinate(0)],
    longitude: ['lon', 'lng', findCoordinate(1)],
    images: ['Images'],
    helper_id: [findHelperId],
  },
)
export type HelpRequest = v.InferOutput<typeof HelpRequest>

/** Those without a readable time come last. */
export function sortNewestFirst(requests: readonly HelpRequest[]) {
  const timeOf = ({ created_at }: HelpRequest) => Date.parse(created_at ?? '') || 0
  return [...requests].sort((one, other) => timeOf(other) - timeOf(one))
}

/** A helper's offer. */
export const HelpResponse = eitherCaseObject(
  {
    id: uuid,
    help_request_id: lenient(uuid),
    helper_id: uuid,
    helper: lenient(Helper),
    helper_name: lenient(v.string()),
    is_friend: lenient(v.boolean()),
    /** One of `RESPONSE_STATUSES`, or what a newer service may have added. */
    status: text,
    created_at: lenient(v.string()),
    message: lenient(v.string()),
    /** The helper's own price. */
    proposed_amount: lenient(amount),
    /** From where the helper was when answering. */
    distance_km: lenient(numeric),
    eta_minutes: lenient(v.union([v.number(), v.string()])),
    helper_latitude: lenient(numeric),
    helper_longitude: lenient(numeric),
    rejection_reason: lenient(v.string()),
    helpRequest: lenient(HelpRequest),
  },
  { helper_id: [findHelperId] },
)
export type HelpResponse = v.InferOutput<typeof HelpResponse>

/** Entries for contracts that need a request's author and a known status. */
export const strictRequestFields = {
  ...HelpRequest.entries,
  user_id: uuid,
  user: v.nullish(Person),
  status: v.picklist(REQUEST_STATUSES),
  helper_id: v.nullish(uuid),
}
export const hasConsistentRequester = ({ user, user_id }: { user?: Person | null; user_id: string }) =>
  !user || user.id === user_id
