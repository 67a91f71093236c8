import { PREMIUM_TIERS } from '../../src/profile/rewards/premiumRewards'
import { REQUEST_STATUSES } from '../../src/requests/helpRequest'
import { newUser } from '../accounts/people'
import { addComplaint, Grievance } from '../admin/people/complaints'
import { plantManyAnchors } from '../admin/system/anchors'
import { addToLedger } from '../admin/system/ledger'
import { plantCall, type Talk } from '../calls/demo'
import { openChat } from '../chat/chat'
import { fill } from '../chat/longChat'
import { ago, days, hours, idOf, keys, positionOf } from '../demo'
import { newRequest } from '../requests/records'
import type { State, User } from '../state'
import { labelOf, places } from '../town/places'

/** The entry with this number, from the beginning again after the last. */
const turn = <Entry>(entries: readonly Entry[], number: number) => entries[number % entries.length]!

const firstNames = ['Александра', 'Виктор', 'Екатерина', 'Михаил', 'Нина', 'Роман', 'Светлана', 'Юрий', 'Ян']
const lastNames = [
  'Бондаренко',
  'Гайдук',
  'Коваль',
  'Лис',
  'Мороз',
  'Новак',
  'Райт',
  'Саар',
  'Шевчук',
  'Юшко',
  'Ян',
]
const wishes = [
  'Не заводится, сел аккумулятор.',
  'Закончился бензин, до заправки не дотяну.',
  'Пробито колесо, запаски нет. Стою у обочины с аварийкой, рядом остановка и магазин.',
  'Съехал в кювет, нужен трос.',
]

/**
 * As many people more, each with a request and a settlement; besides 60 complaints, 120 calls, 24 empty chats, one of
 * 450 messages, and 5400 anchors.
 */
export function plantCrowd(state: State, count: number) {
  const anybody = newUser({ full_name: '', email: '', phone: '' }, 'Kivrel2026')
  for (let number = 1; number <= count; number++) {
    const user = newcomer(anybody, number)
    state.users.set(user.id, user)
    const place = turn(places, number)
    const created_at = ago(3 * days + number * 13)
    const request = {
      ...newRequest({
        user_id: user.id,
        problem_type: turn(state.config.problemTypes, number).value,
        description: turn(wishes, number),
        amount: 300 + (number % 40) * 50,
        address: labelOf(place),
        ...positionOf(place),
      }),
      status: turn(REQUEST_STATUSES, number),
      created_at,
      updated_at: created_at,
    }
    state.requests.set(request.id, request)
    addToLedger(state, ago(number), {
      names: [user.full_name, turn(firstNames, number * 5)],
      amount: (30_000 + ((number * 7919) % 250_000)) / 100,
      method: number % 4 ? 'sbp' : 'cash',
    })
  }

  plantManyAnchors(state)
  const crowd = [...state.users.values()].slice(keys.length)
  for (let number = 1; number <= 60; number++) {
    const about = {
      reported_user_id: turn(crowd, number * 7).id,
      reason: turn(Grievance.entries.reason.options, number),
      comment: number % 3 ? turn(wishes, number) : null,
      help_request_id: null,
    }
    addComplaint(state, turn(crowd, number).id, about, ago(4 * hours + number * 17))
  }
  for (let number = 1; number <= 120; number++) {
    const talk: Talk = {
      call_type: number % 2 ? 'audio' : 'video',
      seconds: (number % 4) * 37,
      isHeard: number % 3 > 0,
    }
    plantCall(state, [turn(keys, number), turn(keys, number + 1)], 5 * days + number * 31, talk)
  }
  const helped = [...state.requests.values()]
    .filter(({ status }) => /completed|cancelled/.test(status))
    .slice(-24)
  for (const [number, request] of helped.entries()) {
    request.helper_id = turn(crowd, number).id
    openChat(state, [request.user_id, request.helper_id], request.id).created_at = request.created_at
  }
  const request = [...state.requests.values()].find(({ status }) => status === 'in_progress')!
  request.helper_id = idOf('igor')
  fill(state, openChat(state, [request.user_id, request.helper_id], request.id), 450)
}

function newcomer(anybody: User, number: number): User {
  const digits = String(number).padStart(7, '0')
  return {
    ...anybody,
    id: `00000000-0000-4000-8000-00001${digits}`,
    full_name: `${turn(firstNames, number)} ${turn(lastNames, number)}`,
    email: `person${number}@kivrel.example`,
    phone: `+7911${digits}`,
    email_verified: true,
    referral_code: `P${digits}`,
    created_at: ago(10 * days + number * 11),
    last_seen: number % 5 ? ago(number * 7) : null,
    is_active: number % 10 > 0,
    is_verified: number % 3 === 0,
    rating: (number % 6) * 0.9,
    total_helps_given: number % 9,
    premium_status: turn([null, null, ...PREMIUM_TIERS], number),
    hidden: { ...anybody.hidden, anchors: { ...anybody.hidden.anchors } },
  }
}
