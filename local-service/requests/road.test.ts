import { describe, expect, it } from 'vitest'
import { idOf } from '../demo'
import { find } from '../refusal'
import type { HelpRequest, HelpResponse, State } from '../state'
import { serviceForTest } from '../testing'
import { place } from '../town/places'
import { newRequest, newResponse } from './records'

const at = ({ latitude, longitude }: { latitude: number; longitude: number }) => ({ latitude, longitude })

const wish = {
  problem_type: 'battery',
  description: 'Машина не заводится, нужно прикурить.',
  amount: 700,
  address: 'площадь Победы, 1',
  ...at(place(1)),
}

type Heard = readonly [event: string, payload: object]
/** A notification as it arrives live. */
const notice = (type: string): Heard => ['notification', { type }]

interface Step {
  sends?: object
  /** What the request is like afterwards, and what each side has heard by then. */
  request: object
  anna?: Heard[]
  sergey?: Heard[]
}

it('leads from a call for help to the confirmed payment', async () => {
  const { join } = await serviceForTest()
  const [anna, sergey] = [await join('anna'), await join('sergey')]
  let id = ''

  /** Takes a step, then looks at the request and at what both have heard. */
  async function step(who: typeof anna, call: string, { sends, ...after }: Step) {
    const [method, path] = call.split(' ') as [string, string]
    const { body: reply } = await who.call(method, path, sends)
    id ||= reply.data.id
    const { body: now } = await anna.call('GET', `/help-requests/${id}`)
    const seen = { request: now.data, anna: await anna.heard(), sergey: await sergey.heard() }
    expect(seen, call).toMatchObject({ anna: [], sergey: [], ...after })
    return reply
  }

  await step(anna, 'POST /help-requests', {
    sends: wish,
    request: { status: 'active', responses_count: 0 },
    sergey: [
      ['helpRequest:created', { helpRequest: { user: { full_name: 'Анна Соколова' }, status: 'active' } }],
      ['helpRequest:new', { problem_type: 'battery', description: wish.description }],
      notice('help_request_new'),
    ],
  })
  const about = { helpRequestId: id }

  const offer = { message: 'Буду через 10 минут.', proposed_amount: 900 }
  const { data: response } = await step(sergey, `POST /requests/${id}/responses`, {
    sends: offer,
    request: { status: 'active', responses_count: 1 },
    anna: [
      ['new_response', { response: { ...offer, distance_km: 2.6 }, helpRequest: { id, responses_count: 1 } }],
      notice('help_request_response'),
    ],
  })

  await step(anna, `POST /responses/${response.id}/accept`, {
    sends: { expected_agreed_amount: 900 },
    request: { status: 'accepted', agreed_amount: 900, helper: { id: sergey.id, phone: '+79000000005' } },
    anna: [['helpRequest:statusChanged', { ...about, status: 'accepted' }]],
    sergey: [
      ['response_accepted', { responseId: response.id, helpRequest: { id, user: { id: anna.id } } }],
      notice('response_accepted'),
      ['helpRequest:statusChanged', { ...about, status: 'accepted' }],
    ],
  })

  const start = { ...about, helperName: 'Сергей Кравцов', distance_km: 2.6, eta_minutes: 4 }
  await step(sergey, `POST /help-requests/${id}/start-route`, {
    request: { status: 'in_progress', en_route: true, en_route_distance: 2.6, en_route_eta: 4 },
    anna: [['helper:en_route', start], notice('helper_en_route')],
  })

  await step(sergey, 'POST /location/update', {
    sends: at(place(6)),
    request: { helper_distance_km: 1.6, helper_eta_minutes: 2 },
    anna: [['helper:location_update', { ...about, ...at(place(6)), distance_km: 1.6 }]],
    sergey: [
      ['helpers:position_update', at(place(6))],
      ['helper:location_update', { ...about, distance_km: 1.6 }],
    ],
  })
  const { body: answered } = await sergey.call('GET', '/responses/my?status=accepted')
  expect(answered.data).toMatchObject([{ distance_km: 2.6, eta_minutes: 2 }])

  await step(sergey, 'POST /location/update', {
    sends: at(place(2)),
    request: { helper_distance_km: 0.8, helper_eta_minutes: 1 },
    anna: [
      ['helper:location_update', { ...about, distance_km: 0.8 }],
      ['helper:arriving', { ...about, distance_km: 0.8 }],
    ],
    sergey: [
      ['helpers:position_update', at(place(2))],
      ['helper:location_update', { ...about, distance_km: 0.8 }],
    ],
  })

  await step(sergey, 'POST /location/update', {
    sends: at(place(1)),
    request: { helper_distance_km: 0, helper_eta_minutes: 0 },
    anna: [['helper:location_update', { ...about, distance_km: 0 }]],
    sergey: [
      ['helpers:position_update', at(place(1))],
      ['helper:location_update', { ...about, distance_km: 0 }],
    ],
  })

  await step(sergey, `POST /help-requests/${id}/arrive`, {
    request: { status: 'in_progress', notified_helper_arrived: true },
    anna: [['helper:arrived', { ...about, helperName: 'Сергей Кравцов' }], notice('helper_arrived')],
    sergey: [['helper:arrived_self', about]],
  })

  await step(sergey, `POST /help-requests/${id}/mark-done`, {
    request: { status: 'in_progress', helper_marked_done: true },
    anna: [['helpRequest:helperMarkedDone', about], notice('helper_marked_done')],
  })

  // His fifth help lifts Sergey from 95 XP over the border of the next level.
  await step(anna, `POST /help-requests/${id}/complete`, {
    request: { status: 'completed', en_route: false, helper: { completed_requests: 5 } },
    anna: [['helpRequest:completed', about]],
    sergey: [
      ['helpRequest:completed', about],
      notice('help_request_completed'),
      ['gamification:level_up', { user_id: sergey.id, new_level: 'experienced', xp: 115 }],
      notice('level_up'),
    ],
  })

  const first = await step(anna, `POST /ratings/help-request/${id}`, {
    sends: { rating: 5, comment: 'Спасибо!' },
    request: { helper: { rating: 4.6 } },
    sergey: [['rating:new', about], notice('rating_received')],
  })
  const second = await step(sergey, `POST /ratings/help-request/${id}`, {
    sends: { rating: 4, comment: null },
    request: { user: { rating: 4.5 } },
    anna: [['rating:new', about], notice('rating_received')],
  })
  expect([first.mutualRatingsComplete, second.mutualRatingsComplete]).toEqual([false, true])

  const { data: payment } = await step(anna, 'POST /payments/sbp/create', {
    sends: { help_request_id: id, amount: 900, helper_phone: '+79000000005' },
    request: { payment_completed: false },
  })
  const paid = { help_request_id: id, paymentId: payment.id }
  await step(anna, `POST /payments/${payment.id}/confirm-payer`, {
    sends: { receipt_url: null },
    request: { payment_completed: true },
    sergey: [['payment:payer_confirmed', paid], notice('payment_confirmed')],
  })
  const settled = await step(sergey, `POST /payments/${payment.id}/confirm-receiver`, {
    request: { payment_completed: true },
    anna: [['payment:receiver_confirmed', paid], notice('payment_received')],
  })
  expect(settled.data).toMatchObject({ payer_confirmed: true, receiver_confirmed: true, status: 'completed' })
})

/** Anna's request, accepted, and Sergey's response to it under the same id; one of them with fields of its own. */
function stage(state: State, about: 'request' | 'response', fields: object) {
  const request: HelpRequest = {
    ...newRequest({ ...wish, user_id: idOf('anna') }),
    status: 'accepted',
    helper_id: idOf('sergey'),
  }
  const offer = { message: 'Еду.', proposed_amount: null }
  const response = { ...newResponse(request, find(state.users, idOf('sergey')), offer), id: request.id }
  Object.assign(about === 'request' ? request : response, fields)
  state.requests.set(request.id, request)
  state.responses.set(response.id, response)
  return request.id
}

describe('a step is refused to the other side, a second time, and when it is impossible', () => {
  it.each<[step: string, by: 'anna' | 'sergey', taken: object, ...impossible: object[]]>([
    ['POST /requests/:id/responses', 'sergey', { status: 'pending' }, { status: 'cancelled' }],
    ['DELETE /responses/:id/withdraw', 'sergey', { status: 'cancelled' }, { status: 'accepted' }],
    ['POST /responses/:id/reject', 'anna', { status: 'rejected' }, { status: 'cancelled' }],
    ['POST /responses/:id/accept', 'anna', { status: 'accepted' }, { status: 'pending' }],
    [
      'POST /help-requests/:id/start-route',
      'sergey',
      { en_route_started_at: 'now' },
      { status: 'active' },
      { helper_marked_done: true },
    ],
    ['POST /help-requests/:id/arrive', 'sergey', { notified_helper_arrived: true }, { en_route: false }],
    ['POST /help-requests/:id/mark-done', 'sergey', { helper_marked_done: true }, { status: 'cancelled' }],
    ['POST /help-requests/:id/complete', 'anna', { status: 'completed' }, { status: 'active' }],
    ['POST /help-requests/:id/cancel', 'anna', { status: 'cancelled' }, { status: 'completed' }],
  ])('%s', async (step, by, taken, ...impossible) => {
    const { state, join } = await serviceForTest()
    const taker = await join(by)
    const other = await join(by === 'anna' ? 'sergey' : 'anna')

    async function refusal(who: typeof taker, fields: object) {
      const id = stage(state, step.includes('responses') ? 'response' : 'request', fields)
      const [method, path] = step.replace(':id', id).split(' ') as [string, string]
      const { status, body } = await who.call(method, path, { message: 'Еду.', reason: 'Передумали.' })
      return `${status} ${body.code}`
    }
    expect(await refusal(other, {})).toBe('403 FORBIDDEN')
    expect(await refusal(taker, taken)).toBe('409 ALREADY_DONE')
    for (const fields of impossible) expect(await refusal(taker, fields)).toBe('409 WRONG_STATE')
  })
})

it('accepts one of two helpers whom the requester accepts at the same time', async () => {
  const { state, join } = await serviceForTest()
  const olga = await join('olga')
  const { body: open } = await olga.call('GET', '/help-requests/my')
  const { body: received } = await olga.call('GET', `/requests/${open.data[0].id}/responses`)
  const pending = received.responses.filter((response: HelpResponse) => response.status === 'pending')

  const replies = await Promise.all(
    pending.map(({ id }: HelpResponse) => olga.call('POST', `/responses/${id}/accept`)),
  )

  const [won, lost] = replies.sort((a, b) => a.status - b.status)
  expect([won!.status, lost!.status, lost!.body.code]).toEqual([200, 409, 'WRONG_STATE'])
  const outcomes = pending.map(({ id }: HelpResponse) => state.responses.get(id)!.status)
  expect(outcomes.sort()).toEqual(['accepted', 'rejected'])
})

it('tells everybody when a request is called off', async () => {
  const { join } = await serviceForTest()
  const [olga, igor, pavel] = [await join('olga'), await join('igor'), await join('pavel')]
  const { body } = await olga.call('GET', '/help-requests/my')
  const about = { helpRequestId: body.data[0].id }

  await olga.call('POST', `/help-requests/${about.helpRequestId}/cancel`, { reason: 'Завелась сама.' })

  expect(await olga.heard()).toEqual([['helpRequest:cancelled', { ...about, reason: 'Завелась сама.' }]])
  expect(await igor.heard()).toMatchObject([
    ['response_rejected', { reason: 'Заявка отменена' }],
    ['helpRequest:removed', about],
    notice('help_request_cancelled'),
  ])
  expect(await pavel.heard()).toEqual([['helpRequest:removed', about]])
})
