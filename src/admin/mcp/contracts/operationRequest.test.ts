import { expect, it } from 'vitest'
import { parseMcpOperationRequest, requestIdFromQuery } from './operationRequest'

const id = '00000000-0000-4000-8000-000000000301'
const request = {
  request_id: id,
  operation_id: 'users.delete',
  token_id: 'janitor',
  description: 'Удалить пользователя',
  status: 'completed',
  expires_at: '2026-12-24T21:00:00+02:00',
}
const read = (change: object, shown?: Record<string, unknown>) =>
  parseMcpOperationRequest({ request: { ...request, ...change } }, id, shown)

it('reads a request, and keeps the input that was shown when none comes', () => {
  const result = { operation_id: 'users.delete', status: 202 }
  expect(read({ result, operation_input: { ' a ': 1 } })).toMatchObject({
    expires_at: request.expires_at,
    execution_http_status: 202,
    operation_input: { a: 1 },
  })
  expect(read({ operation_input: null }, { a: 1 })).toMatchObject({
    execution_http_status: null,
    operation_input: { a: 1 },
  })
})

it.each([
  ['another request', { request_id: id.toUpperCase().replace('301', '302') }],
  ['an unknown status', { status: 'done' }],
  ['no date', { expires_at: 'soon' }],
  ['the result of another operation', { result: { operation_id: 'users.list', status: 200 } }],
  ['a result that is none', { result: null }],
  ['a status outside of HTTP', { result: { operation_id: 'users.delete', status: 600 } }],
  ['an input that is none', { operation_input: 0 }],
  ['an input that hides something', { operation_input: { 'a ': 1, a: 2 } }],
])('refuses %s', (_, change) => expect(() => read(change)).toThrow('MCP_OPERATION'))

it.each([
  [id, id],
  [id.replace('-4', '-1'), null],
  [[id], null],
  [undefined, null],
])('an address with %s names the request %s', (named, found) => expect(requestIdFromQuery(named)).toBe(found))
