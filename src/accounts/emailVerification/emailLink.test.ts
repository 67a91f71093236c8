import { expect, it } from 'vitest'
import { readVerificationOutcome } from './emailLink'

it.each([
  ['success', { success: true }],
  ['success', { data: { success: true } }],
  ['already', { success: true, status: 'already_verified' }],
  ['already', { success: true, data: { status: 'already_verified' } }],
  ['already', { success: true, status: 'already_verified', data: { status: 'active' } }],
  ['error', {}],
])('reads %s from %j', (outcome, reply) => expect(readVerificationOutcome(reply)).toBe(outcome))

it('takes a refusal in data for none', () =>
  expect(() => readVerificationOutcome({ success: true, data: { success: false } })).toThrow())
