import type { RequestStatus } from '../../src/requests/helpRequest'
import type { State } from '../state'

/* What the administration counts: the same accounts and requests as its lists. All times are milliseconds since 1970. */

interface CountedResponse {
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

export const countedRequests = (state: State): CountedRequest[] =>
  [...state.requests.values()].map(({ id, status, problem_type, created_at }) => {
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

/** When each account was made. A deleted one has no address any more. */
export const countedRegistrations = (state: State): number[] =>
  [...state.users.values()]
    .filter(({ email }) => email !== '')
    .map(({ created_at }) => Date.parse(created_at))
