import { expect, it } from 'vitest'
import type { HelpRequest } from './helpRequest'
import type { MyResponse } from './helping/myResponsesContract'
import { dueStep as helperStep, responsesByTurn } from './helping/responseSteps'
import { dueStep as authorStep, requestsByTurn } from './mine/requestActions'

it.each([
  [{ status: 'active', responses_count: 0 }, null],
  [{ status: 'active', responses_count: 2 }, 'choose'],
  [{ status: 'active', responses_count: 2, open_responses: 0 }, null],
  [{ status: 'accepted' }, null],
  [{ status: 'in_progress', en_route: true, notified_helper_arrived: true }, null],
  [{ status: 'in_progress', helper_marked_done: true }, 'complete'],
  [{ status: 'completed', userHasRated: false }, 'pay'],
  [{ status: 'completed', payment_completed: true, userHasRated: false }, 'rate'],
  [{ status: 'completed', payment_completed: true }, null],
  [{ status: 'cancelled', responses_count: 2, helper_marked_done: true }, null],
])('of its author the request %j wants: %s', (request, step) =>
  expect(authorStep(request as HelpRequest)).toBe(step),
)

const offer = (status: string, helpRequest: object, payment: object = {}) =>
  ({ status, helpRequest, ...payment }) as MyResponse
const asked = { pendingPaymentId: 'p1' }

it.each([
  ['pending', { status: 'active' }, {}, null],
  ['rejected', { status: 'accepted' }, {}, null],
  ['accepted', { status: 'accepted' }, {}, 'onMyWay'],
  ['accepted', { status: 'in_progress', en_route: true }, {}, 'arrived'],
  ['accepted', { status: 'in_progress', notified_helper_arrived: true }, {}, 'workDone'],
  ['accepted', { status: 'in_progress', helper_marked_done: true }, {}, null],
  ['accepted', { status: 'completed', userHasRated: false }, asked, 'confirmPayment'],
  ['accepted', { status: 'completed', userHasRated: false }, { ...asked, payment_confirmed: true }, 'rate'],
  ['accepted', { status: 'completed' }, {}, null],
  ['accepted', { status: 'cancelled', userHasRated: false }, {}, null],
])('of its helper an offer %s for %j with %j wants: %s', (status, request, payment, step) =>
  expect(helperStep(offer(status, request, payment))).toBe(step),
)

it('puts what waits for the person first, and moves no help of last week up for its payment', () => {
  const requests = [
    { id: 'paid', status: 'completed', payment_completed: true },
    { id: 'driving', status: 'in_progress' },
    { id: 'forgotten', status: 'in_progress', helper_marked_done: true, updated_at: '2026-05-12T17:00:00Z' },
    { id: 'unpaid', status: 'completed' },
    { id: 'answered', status: 'active', responses_count: 1 },
  ] as HelpRequest[]
  expect(requestsByTurn(requests).map(({ id }) => id)).toEqual([
    'answered',
    'driving',
    'paid',
    'forgotten',
    'unpaid',
  ])

  const [waiting, declined, owed, forgotten, chosen, driving] = [
    offer('pending', { status: 'active' }),
    offer('rejected', { status: 'accepted' }),
    offer('accepted', { status: 'completed' }, asked),
    offer('accepted', { status: 'in_progress', en_route: true, en_route_started_at: '2026-05-12T17:00:00Z' }),
    offer('accepted', { status: 'accepted' }),
    offer('accepted', { status: 'in_progress', en_route: true }),
  ]
  expect(responsesByTurn([declined, owed, waiting, forgotten, chosen, driving])).toEqual([
    driving,
    chosen,
    forgotten,
    waiting,
    declined,
    owed,
  ])
})
