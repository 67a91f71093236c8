import type { RequestStatus } from '../src/requests/helpRequest'
import { idOf } from './demo'
import type { State } from './state'

/*
 * What the administration counts: all that is there, and 90 days before it that exist only in the figures. All times
 * are milliseconds since 1970.
 */

export interface CountedResponse {
  at: number
  /** Since the request was made. */
  minutes: number
  helperId: string
  isAccepted: boolean
}

export interface CountedRequest {
  at: number
  status: RequestStatus
  type: string
  responses: CountedResponse[]
  /** When it was rated, each time. */
  ratings: number[]
}

const MINUTE = 60_000
export const DAY = 24 * 60 * MINUTE
const PAST_DAYS = 90

/** Every request there has ever been, the oldest first. */
export const countedRequests = (state: State, now = Date.now()): CountedRequest[] => [
  ...pastRequests(state, now),
  ...[...state.requests.values()]
    .map(({ id, status, problem_type, created_at }) => {
      const at = Date.parse(created_at)
      const responses = [...state.responses.values()].filter(({ help_request_id }) => help_request_id === id)
      const ratings = [...state.ratings.values()].filter(({ help_request_id }) => help_request_id === id)
      return {
        at,
        status,
        type: problem_type,
        responses: responses.map(response => {
          const answeredAt = Date.parse(response.created_at)
          return {
            at: answeredAt,
            minutes: (answeredAt - at) / MINUTE,
            helperId: response.helper_id,
            isAccepted: response.status === 'accepted',
          }
        }),
        ratings: ratings.map(rating => Date.parse(rating.created_at)),
      }
    })
    .sort((a, b) => a.at - b.at),
]

/** When each account there has ever been was made. */
export const countedRegistrations = (state: State, now = Date.now()): number[] => [
  ...pastMoments(now, daysAgo => (5 * daysAgo) % 3),
  ...[...state.users.values()].map(({ created_at }) => Date.parse(created_at)),
]

/** So many moments of each past day, the oldest first. */
const pastMoments = (now: number, countOf: (daysAgo: number) => number) =>
  Array.from({ length: PAST_DAYS }, (_, index) => PAST_DAYS - index).flatMap(daysAgo =>
    Array.from({ length: countOf(daysAgo) }, (_, index) => now - daysAgo * DAY + (index + 1) * 30 * MINUTE),
  )

const helpers = ['igor', 'dmitry', 'sergey'] as const

function pastRequests({ config }: State, now: number): CountedRequest[] {
  let completed = 0
  return pastMoments(now, daysAgo => 2 + ((7 * daysAgo) % 5)).map((at, number) => {
    const outcome = number % 10
    const status = outcome <= 6 ? 'completed' : outcome <= 8 ? 'cancelled' : 'expired'
    const isAccepted = status === 'completed'
    const minutes = 3 + (number % 9)
    const helperId = idOf(helpers[(isAccepted ? completed++ : number) % helpers.length]!)
    return {
      at,
      status,
      type: config.problemTypes[number % config.problemTypes.length]!.value,
      responses: status === 'expired' ? [] : [{ at: at + minutes * MINUTE, minutes, helperId, isAccepted }],
      ratings: isAccepted && number % 2 ? [at + 2 * 60 * MINUTE] : [],
    }
  })
}
