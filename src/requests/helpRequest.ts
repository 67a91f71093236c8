/* Help requests and what belongs to them, as the service sends them. */

export const PROBLEM_TYPES = [
  'towing',
  'fuel',
  'battery',
  'tire',
  'sober_driver',
  'other',
  'road_conflict',
] as const
export type ProblemType = (typeof PROBLEM_TYPES)[number]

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
export const isUnderWay = ({ status }: { status?: RequestStatus }) =>
  status === 'accepted' || status === 'in_progress'

/** How far a help has come that is under way. */
export function stageOf(request: HelpRequest) {
  if (request.helper_marked_done) return 'done'
  if (request.notified_helper_arrived) return 'arrived'
  return request.en_route ? 'driving' : 'chosen'
}

/** `cancelled` has been withdrawn by the helper. */
export type ResponseStatus = 'pending' | 'accepted' | 'rejected' | 'cancelled'

/** Roubles, as a number or its text: calculate only with what `normalizeAmount` makes of it. */
export type Amount = number | string

export interface Person {
  id: string
  full_name?: string | null
  avatar_url?: string | null
  rating?: number | string | null
}

export interface Helper extends Person {
  /** Only for the person who asked for help. */
  phone?: string | null
  completed_requests?: number
  car_brand?: string | null
  car_model?: string | null
}

/** A path on the service, or an address. */
export type RequestPhoto = string | { url?: string | null; thumbnail_url?: string | null }

export interface HelpRequest {
  id: string
  user_id: string
  user?: Person | null
  status: RequestStatus
  problem_type: string
  description: string
  /** What the requester has offered. */
  amount: Amount
  /** What the two have agreed on, once a response is accepted. */
  agreed_amount?: Amount | null
  address?: string | null
  latitude: Amount
  longitude: Amount
  images?: RequestPhoto[] | null
  created_at: string
  responses_count?: number | null
  helper_id?: string | null
  helper?: Helper | null
  en_route?: boolean
  en_route_started_at?: string | null
  /** Minutes and kilometres, when last known. */
  en_route_eta?: number | null
  en_route_distance?: number | null
  notified_helper_arrived?: boolean
  helper_marked_done?: boolean
  /** The requester has paid the helper, and said so. */
  payment_completed?: boolean
}

/** A helper's offer. */
export interface HelpResponse {
  id: string
  help_request_id: string
  helper_id: string
  helper?: Helper | null
  helper_name?: string | null
  is_friend?: boolean
  status: ResponseStatus
  created_at: string
  message?: string | null
  /** The helper's own price. */
  proposed_amount?: Amount | null
  /** From where the helper was when answering. */
  distance_km?: number | null
  eta_minutes?: number | string | null
  helper_latitude?: number | null
  helper_longitude?: number | null
  rejection_reason?: string | null
  helpRequest?: HelpRequest
}
