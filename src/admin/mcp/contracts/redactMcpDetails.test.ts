import { expect, it } from 'vitest'
import { redactMcpDetails } from './redactMcpDetails'

it.each([
  [
    'names of secrets',
    { token_id: 1, Password: 'a', 'api-key': [1], name: 'b' },
    { token_id: '[redacted]', Password: '[redacted]', 'api-key': '[redacted]', name: 'b' },
  ],
  ['secrets in texts', 'Authorization: Bearer abc.def', 'Authorization: [redacted]'],
  ['tokens of agents', 'kvmcp_0123456789_abc is gone', 'kv[redacted] is gone'],
  ['what only begins like one', 'mcp_01234567890', 'mcp_01234567890'],
  ['what lies too deep', { a: { b: { c: { d: 1 } } } }, { a: { b: { c: { d: '[bounded]' } } } }],
  ['long lists', Array(30).fill(1), Array(20).fill(1)],
  ['long texts', 'я'.repeat(400), 'я'.repeat(320)],
  ['what no reply can hold', [undefined, true, null], ['[unsupported]', true, null]],
])('shortens and redacts %s', (_, details, shown) => expect(redactMcpDetails(details)).toEqual(shown))

it('keeps the first 30 members', () => {
  const details = Object.fromEntries(Array.from({ length: 31 }, (_, n) => [`m${n}`, n]))
  expect(Object.keys(redactMcpDetails(details) as object)).toHaveLength(30)
})
