import { randomUUID } from 'node:crypto'
import { addToMean, newUser } from '../accounts/people'
import { ago, days, hours, idOf, positionOf } from '../demo'
import { newRequest, newResponse } from '../requests/records'
import type { HelpRequest, State, User } from '../state'
import { labelOf, places } from '../town/places'
import type { ProblemType } from '../../src/shell/problemNames'

/** How many days ago it began. */
const beginning = 180

const wishes: Record<ProblemType, [description: string, amount: number]> = {
  battery: ['Стою во дворе, стартер щёлкает и не крутит.', 500],
  fuel: ['Не дотянул до заправки, нужно литров пять девяносто пятого.', 1000],
  tire: ['Поймал яму, колесо спустило. Домкрата нет.', 600],
  towing: ['Заглохла и не заводится, дотащите до сервиса.', 1500],
  sober_driver: ['Отметили юбилей, отвезите домой на нашей машине.', 1200],
  road_conflict: ['Притёрлись на парковке, нужен свидетель с регистратором.', 500],
  other: ['Захлопнулась дверь, ключи внутри.', 700],
}

/**
 * What has been before a demonstration begins: each help that a profile counts, that somebody was rated for or that the
 * ledger knows, and requests that came to nothing. So all lists and counters tell of the same people and requests.
 */
export function plantPast(state: State) {
  const neighbours = plantNeighbours(state)
  for (const { user_name, recipient_name, amount, created_at } of state.ledgerPayments.values()) {
    const helper = neighbours.get(recipient_name)!
    const requester = neighbours.get(user_name)!
    helper.total_helps_given += 1
    helper.helper_xp += 30
    const request = addHelp(state, requester, helper, { amount, updated_at: created_at })
    rate(state, request, requester, helper, 5)
  }
  const reviews = [...state.ratings.values()].filter(review => !state.requests.has(review.help_request_id))
  for (const { help_request_id: id, rater_id, rated_user_id, created_at } of reviews) {
    addHelp(state, state.users.get(rater_id)!, state.users.get(rated_user_id)!, {
      id,
      updated_at: created_at,
    })
  }

  const outcomes = missingHelps(state).flatMap((helper, number) => (number % 4 ? [helper] : [null, helper]))
  for (const [number, helper] of outcomes.entries()) {
    // More and more people come, and they come more often.
    const share = (number + 0.5) / outcomes.length
    const updated_at = ago(beginning * days * (1 - share) ** 1.6)
    const known = [...neighbours.values()].slice(0, Math.ceil(share * neighbours.size))
    const requester = known[(7 * number) % known.length]!
    if (!helper) addRequest(state, requester, { status: number % 3 ? 'cancelled' : 'expired', updated_at })
    else {
      const request = addHelp(state, requester, helper, { updated_at })
      rate(state, request, requester, helper, number % 6 ? 5 : 4)
      pay(state, request, requester, helper)
    }
  }

  for (const { hidden } of state.users.values()) Object.assign(hidden, { ratings: 0, stars: 0 })
  for (const { rated_user_id, rating } of state.ratings.values()) {
    addToMean(state.users.get(rated_user_id)!, rating)
  }
}

/** Whom the ledger names, by name. */
function plantNeighbours({ users, ledgerPayments }: State) {
  const names = [...ledgerPayments.values()].flatMap(({ user_name, recipient_name }) => [
    user_name,
    recipient_name,
  ])
  const neighbours = [...new Set(names)].map((full_name, index) => {
    const contacts = { email: `neighbour${index}@kivrel.example`, phone: `+7911000000${index}` }
    const confirmed = { email_verified: true, phone_verified: true }
    return newUser({ full_name, ...contacts, ...confirmed, last_seen: ago(index * 7 * hours) }, randomUUID())
  })
  for (const user of neighbours) users.set(user.id, user)
  return new Map(neighbours.map(user => [user.full_name, user]))
}

/** The helper of each help that only their profile counts so far; they take turns. */
const missingHelps = ({ users, requests }: State) =>
  (['igor', 'dmitry', 'sergey'] as const)
    .flatMap(key => {
      const helper = users.get(idOf(key))!
      const known = [...requests.values()].filter(({ helper_id }) => helper_id === helper.id).length
      const missing = helper.total_helps_given - known
      return Array.from({ length: missing }, (_, index) => ({ helper, turn: (index + 0.5) / missing }))
    })
    .sort((a, b) => a.turn - b.turn)
    .map(({ helper }) => helper)

const before = (moment: string, minutes: number) =>
  new Date(Date.parse(moment) - minutes * 60_000).toISOString()

/** `updated_at` tells when it was over. */
type Past = Partial<HelpRequest> & Pick<HelpRequest, 'updated_at'>

/** Whoever asks or helps for the first time has registered just before. */
function addRequest(state: State, requester: User, past: Past): HelpRequest {
  const number = state.requests.size
  const place = places[number % places.length]!
  const problem_type = state.config.problemTypes[number % state.config.problemTypes.length]!.value
  const [description, amount] = wishes[problem_type]
  const wish = { problem_type, description, amount, address: labelOf(place), ...positionOf(place) }
  const created_at = before(past.updated_at, 2 * hours)
  const request = { ...newRequest({ user_id: requester.id, ...wish }), created_at, ...past }
  state.requests.set(request.id, request)
  for (const person of [requester, state.users.get(request.helper_id ?? '')]) {
    if (person && person.created_at > created_at) person.created_at = before(created_at, 5)
  }
  return request
}

/** The helper has rated the requester; the other way round, `rate` does it. */
function addHelp(state: State, requester: User, helper: User, past: Past): HelpRequest {
  const request = addRequest(state, requester, {
    ...past,
    status: 'completed',
    helper_id: helper.id,
    notified_helper_arrived: true,
    helper_marked_done: true,
    payment_completed: true,
  })
  request.agreed_amount = request.amount
  const response = newResponse(request, helper, { message: 'Еду к вам.', proposed_amount: null })
  const minutes = (helper.average_response_time ?? 600) / 60
  Object.assign(response, { status: 'accepted', created_at: before(request.created_at, -minutes) })
  state.responses.set(response.id, response)
  rate(state, request, helper, requester, 5)
  return request
}

function rate(state: State, request: HelpRequest, rater: User, rated: User, rating: number) {
  const about = { help_request_id: request.id, rater_id: rater.id, rated_user_id: rated.id }
  const id = randomUUID()
  state.ratings.set(id, { id, ...about, rating, comment: null, created_at: request.updated_at })
}

function pay(state: State, request: HelpRequest, requester: User, helper: User) {
  const id = randomUUID()
  const { amount, updated_at: created_at } = request
  state.payments.set(id, {
    id,
    help_request_id: request.id,
    amount,
    payment_method: 'sbp',
    helper_phone: helper.phone,
    receipt_url: null,
    payer_confirmed: true,
    receiver_confirmed: true,
    status: 'completed',
    from_user_id: requester.id,
    to_user_id: helper.id,
    created_at,
    confirmedAt: created_at,
  })
  requester.total_spent += amount
  helper.total_earned += amount
}
