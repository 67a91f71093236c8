import { expect, it } from 'vitest'
import { hasCode } from '@/lib/codedError'
import {
  CREATE_HELP_REQUEST_SUCCESS_CONTRACT_INVALID,
  parseCreateHelpRequestSuccess,
} from './createHelpRequestContract'
import { parseActiveHelpRequests } from './helpRequestContract'

const ID = '00000000-0000-4000-8000-00000000000A'
const OWNER = '00000000-0000-4000-8000-00000000000B'
const row = {
  id: ID,
  user_id: OWNER,
  status: 'active',
  problem_type: 'battery',
  description: 'Нужно прикурить',
  amount: '150.5',
  created_at: '2025-03-01T10:00:00.123+03:00',
  responses_count: null,
  user: { id: OWNER.toLowerCase(), full_name: 'Анна', rating: 5 },
  address: 'улица Канта, 1',
}
const list = (...data: object[]) => ({ success: true, data, count: data.length })

it('gives cards with what lists show, and nothing else', () => {
  const { address: _, ...card } = row
  const owner = OWNER.toLowerCase()
  expect(parseActiveHelpRequests(list(row))).toEqual([
    { ...card, id: ID.toLowerCase(), user_id: owner, amount: 150.5, user: { id: owner, full_name: 'Анна' } },
  ])
  expect(parseActiveHelpRequests(list())).toEqual([])
})

it.each<[string, object]>([
  ['a wrong count', { ...list(row), count: 2 }],
  ['a hundred and one', list(...Array<object>(101).fill(row))],
  ['one request twice', list(row, { ...row, id: ID.toLowerCase() })],
  ['another status', list({ ...row, status: 'accepted' })],
  ['another requester', list({ ...row, user: { ...row.user, id: ID } })],
  ['no count of responses', list({ ...row, responses_count: undefined })],
  ['too small a reward', list({ ...row, amount: 99.99 })],
  ['too large a reward', list({ ...row, amount: 100_000.01 })],
  ['parts of a kopeck', list({ ...row, amount: 150.505 })],
  ['a reward in other words', list({ ...row, amount: '1e3' })],
  ['a day that isn’t', list({ ...row, created_at: '2025-02-30T10:00:00Z' })],
  ['no seconds', list({ ...row, created_at: '2025-03-01T10:00Z' })],
])('refuses the whole list for %s', (_, reply) => {
  let failure: unknown
  try {
    parseActiveHelpRequests(reply)
  } catch (error) {
    failure = error
  }
  expect(hasCode(failure, 'ACTIVE_HELP_REQUESTS_CONTRACT_INVALID')).toBe(true)
})

it('takes a request for created only on proof', () => {
  const reply = { success: true, data: { id: ` ${ID} `, status: 'active' } }
  expect(parseCreateHelpRequestSuccess(reply)).toEqual({ requestId: ID.toLowerCase() })
  for (const [broken, part] of [
    [{ ...reply, success: 1 }, 'ENVELOPE'],
    [{ ...reply, data: [reply.data] }, 'ENVELOPE'],
    [{ ...reply, data: { ...reply.data, id: ID.replaceAll('-', '') } }, 'REQUEST_ID'],
    [{ ...reply, data: { ...reply.data, status: 'pending_acceptance' } }, 'REQUEST_STATUS'],
  ] as const) {
    const message = `${CREATE_HELP_REQUEST_SUCCESS_CONTRACT_INVALID}:${part}`
    expect(() => parseCreateHelpRequestSuccess(broken)).toThrow(message)
  }
})
