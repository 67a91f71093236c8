import { expect, it } from 'vitest'
import {
  parseMyResponses,
  parseReceiverConfirmation,
  parseResponseDecisionEvent,
} from './myResponsesContract'

const id = (end: string) => `00000000-0000-4000-8000-00000000000${end}`
const [ME, ANNA] = [id('A'), id('B')]
const INVALID = 'MY_RESPONSES_CONTRACT_INVALID'

const helpRequest = {
  id: id('1'),
  status: 'in_progress',
  user_id: ANNA,
  user: { id: ANNA.toLowerCase(), full_name: 'Анна' },
  helper_id: ME,
  problem_type: 'tire',
  amount: 800,
}
const response = { id: id('2'), helper_id: ME, status: 'accepted', help_request_id: id('1'), helpRequest }
const reply = (change: object = {}, request: object = {}) => ({
  success: true,
  data: [{ ...response, helpRequest: { ...helpRequest, ...request }, ...change }],
  // Counted while somebody went on writing
  stats: { total: 2, pending: 1, accepted: 1, rejected: 0, cancelled: 0 },
})

it('takes what the service knows of the own responses', () => {
  expect(parseMyResponses(reply(), ME)).toMatchObject([
    { created_at: null, helpRequest: { user_id: ANNA.toLowerCase(), amount: 800, description: '' } },
  ])
  const { help_request_id, helper_id, helpRequest: request, ...rest } = response
  const other = { ...rest, helpRequestId: help_request_id, helperId: helper_id, help_request: request }
  expect(parseMyResponses({ success: true, data: [other] }, ME)).toEqual(parseMyResponses(reply(), ME))
})

it('shows them also where somebody has written more than a whole page', () => {
  const typed = 'я'.repeat(5000)
  expect(parseMyResponses(reply({}, { description: typed, address: typed }), ME)).toHaveLength(1)
  expect(parseResponseDecisionEvent({ responseId: ME, reason: typed }).reason).toBe(typed)
})

it.each([
  ['somebody else’s response', reply({ helper_id: ANNA })],
  ['a response to another request', reply({ help_request_id: id('3') })],
  ['two requests', reply({ help_request: helpRequest })],
  ['no request', reply({ helpRequest: null })],
  ['two requesters', reply({}, { user: { id: ME } })],
  ['an unknown status', reply({}, { status: 'lost' })],
  ['a trouble without a name', reply({}, { problem_type: ' ' })],
  ['a time that is none', reply({ created_at: 'вчера' })],
  ['a refusal', { ...reply(), success: false }],
])('refuses the whole list for %s', (_, broken) =>
  expect(() => parseMyResponses(broken, ME)).toThrow(INVALID),
)

it('refuses a list that is nobody’s', () =>
  expect(() => parseMyResponses({ success: true, data: [] })).toThrow(INVALID))

it.each([
  [{ responseId: ME }, { responseId: ME.toLowerCase(), reason: null }],
  [
    { responseId: ME, response: { id: ME }, reason: ' Далеко ' },
    { responseId: ME.toLowerCase(), reason: 'Далеко' },
  ],
  [{ responseId: ME, response: { id: ANNA } }, null],
  [{}, null],
  [null, null],
])('reads the decision %j', (event, decision) => {
  if (decision) expect(parseResponseDecisionEvent(event)).toEqual(decision)
  else expect(() => parseResponseDecisionEvent(event)).toThrow(INVALID)
})

it('takes a confirmation only for the payment that was meant', () => {
  const confirm = (change: object = {}) => {
    const data = { id: ME, receiver_confirmed: true, status: 'completed', ...change }
    return () => parseReceiverConfirmation({ success: true, data }, ME)
  }
  expect(confirm()).not.toThrow()
  for (const change of [{ id: ANNA }, { receiver_confirmed: false }, { status: 'refused' }]) {
    expect(confirm(change)).toThrow(INVALID)
  }
})
