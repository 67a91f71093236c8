import { expect, it } from 'vitest'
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
/** Another one has come since they were listed. */
const list = (...data: object[]) => ({ success: true, data, count: data.length + 1 })

it('gives cards with what lists show, and nothing else', () => {
  const { address: _, ...card } = row
  const owner = OWNER.toLowerCase()
  expect(parseActiveHelpRequests(list(row))).toEqual([
    { ...card, id: ID.toLowerCase(), user_id: owner, amount: 150.5, user: { id: owner, full_name: 'Анна' } },
  ])
  expect(parseActiveHelpRequests(list())).toEqual([])
})

it.each([
  ['nothing', null],
  ['only a blank', ' '],
  ['a whole page', 'а'.repeat(5000)],
])('shows all requests, also where somebody has written %s', (_, typed) => {
  const odd = { ...row, description: typed, user: { id: OWNER, full_name: typed } }
  const description = typed?.trim() || null
  expect(parseActiveHelpRequests(list(odd))).toMatchObject([{ description }])
})

it.each<[string, object, string]>([
  ['a hundred and one', list(...Array<object>(101).fill(row)), 'list'],
  ['one request twice', list(row, { ...row, id: ID.toLowerCase() }), 'duplicate identity'],
  ['something else than a request', list([]), 'row'],
  ['another status', list({ ...row, status: 'accepted' }), 'row'],
  ['no requester', list({ ...row, user_id: undefined }), 'identity'],
  ['another requester', list({ ...row, user: { ...row.user, id: ID } }), 'card fields'],
  ['no count of responses', list({ ...row, responses_count: undefined }), 'card fields'],
  ['too small a reward', list({ ...row, amount: 99.99 }), 'amount'],
  ['too large a reward', list({ ...row, amount: 100_000.01 }), 'amount'],
  ['parts of a kopeck', list({ ...row, amount: 150.505 }), 'amount'],
  ['a reward in other words', list({ ...row, amount: '1e3' }), 'amount'],
  ['a day that isn’t', list({ ...row, created_at: '2025-02-30T10:00:00Z' }), 'created date'],
  ['no seconds', list({ ...row, created_at: '2025-03-01T10:00Z' }), 'created date'],
])('refuses the whole list for %s', (_, reply, fault) => {
  expect(() => parseActiveHelpRequests(reply)).toThrow(
    expect.objectContaining({
      code: 'ACTIVE_HELP_REQUESTS_CONTRACT_INVALID',
      message: `Invalid active request ${fault}`,
    }) as Error,
  )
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
