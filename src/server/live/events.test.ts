import { expect, it } from 'vitest'
import { helpRequestIdOf } from './events'

it.each([
  ['itself', { id: 7 }, '7'],
  ['by a name', { id: 'response', help_request_id: 'r' }, 'r'],
  ['in a record', { id: 'response', helpRequest: { id: 'r' } }, 'r'],
  ['by a name in a record', { message: { id: 'message', help_request_id: 'r' } }, 'r'],
  ['nowhere', { response: { id: 'response' } }, undefined],
  ['nothing at all', null, undefined],
])('finds the help request that an event gives: %s', (_, event, id) => {
  expect(helpRequestIdOf(event)).toBe(id)
})
