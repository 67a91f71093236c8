import { expect, it } from 'vitest'
import type { AdminHelpRequest } from '../adminHelpRequest'
import { allowedStatuses, formOf, parseAdminRequestEdit, parseSavedRequest } from './requestEdit'

const request: AdminHelpRequest = {
  id: '6f1d2a52-8d5c-4b1e-9f3a-0a1b2c3d4e5f',
  problem_type: 'tire',
  description: 'Пробито колесо.',
  address: null,
  amount: 700,
  latitude: 54.7,
  longitude: 20.5,
  status: 'in_progress',
  responses_count: 1,
  created_at: '2026-12-24T10:00:00.000Z',
  user: { id: '6f1d2a52-8d5c-4b1e-9f3a-0a1b2c3d4e60', full_name: 'Анна', email: null, phone: null },
}

it.each([
  [{ description: '  Пробито колесо. ' }, {}],
  [{ status: 'cancelled' }, { status: 'cancelled' }],
  [
    { amount: 100.5, problem_type: 'fuel' },
    { amount: 100.5, problem_type: 'fuel' },
  ],
  [{ amount: '' }, 'amount'],
  [{ amount: 700.005 }, 'amount'],
  [{ description: ' Коротко    ' }, 'description'],
] as const)('of %j it sends or refuses %j', (typed, expected) => {
  const parse = () => parseAdminRequestEdit(request, { ...formOf(request), ...typed })
  if (typeof expected === 'string') expect(parse).toThrow(expect.objectContaining({ field: expected }))
  else expect(parse()).toEqual(expected)
})

it('lets a request only be called off, and only while it is open', () => {
  expect(allowedStatuses(request)).toEqual(['in_progress', 'cancelled'])
  expect(allowedStatuses({ ...request, status: 'expired' })).toEqual(['expired'])
})

it('believes only a reply that confirms what was sent', () => {
  const reply = { success: true, request: { ...request, amount: 900, user: null } }
  expect(parseSavedRequest(reply, request, { amount: 900 })).toEqual({ ...request, amount: 900 })
  expect(() => parseSavedRequest(reply, request, { amount: 800 })).toThrow()
})
