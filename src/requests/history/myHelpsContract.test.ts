import { expect, it } from 'vitest'
import { parseMyHelps } from './myHelpsContract'

const id = (end: string) => `00000000-0000-4000-8000-00000000000${end}`
const [ME, ANNA] = [id('A'), id('B')]
const request = {
  id: id('1'),
  helper_id: ME,
  status: 'completed',
  user_id: ANNA,
  user: { id: ANNA.toLowerCase(), full_name: 'Анна' },
  problem_type: 'tire',
  description: 'Колесо',
  amount: 800,
}
const reply = (change: object = {}, response: object = {}) => ({
  success: true,
  data: [{ id: id('2'), status: 'accepted', helpRequest: { ...request, ...change }, ...response }],
})

it('shows the help under way and done, with all that is known of it', () => {
  expect(parseMyHelps(reply(), ME)).toMatchObject([{ user_id: ANNA.toLowerCase(), amount: 800 }])
  const { helper_id: helperId, user_id: userId, ...rest } = request
  const help_request = { ...rest, helperId, userId }
  expect(parseMyHelps(reply({}, { help_request, helpRequest: null }), ME)).toEqual(parseMyHelps(reply(), ME))
  expect(parseMyHelps(reply({ description: null }), ME)).toHaveLength(1)
  // What was given up needs no requester, but still has to be one's own.
  expect(parseMyHelps(reply({ status: 'cancelled', user_id: null }), ME)).toEqual([])
})

it.each([
  ['somebody else’s help', reply({ helper_id: ANNA })],
  ['somebody else’s, given up', reply({ helper_id: ANNA, status: 'cancelled' })],
  ['a response that isn’t accepted', reply({}, { status: 'pending' })],
  ['two requesters', reply({ user: { id: ME } })],
  ['a refusal', { ...reply(), success: false }],
])('refuses the whole list for %s', (_, broken) =>
  expect(() => parseMyHelps(broken, ME)).toThrow('MY_HELPS_CONTRACT_INVALID'),
)
