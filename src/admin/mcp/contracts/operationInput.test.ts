import { expect, it } from 'vitest'
import { normalizeMcpOperationInput } from './operationInput'

const nested = (depth: number): unknown => (depth ? { a: nested(depth - 1) } : 1)

it('keeps every member, whatever it is called', () => {
  const input = '{" query ":{"ids":[1,null,"a "]},"__proto__":{"amount":5000}}'
  const normalized = normalizeMcpOperationInput(JSON.parse(input))
  expect(JSON.stringify(normalized)).toBe('{"query":{"ids":[1,null,"a "]},"__proto__":{"amount":5000}}')
})

it.each([
  ['no record', [1]],
  ['two names that look the same', { 'amount ': 5000, amount: 5 }],
  ['an empty name', { ' ': 1 }],
  ['a name of 121 letters', { ['a'.repeat(121)]: 1 }],
  ['a value nine levels deep', nested(9)],
  ['the 501st value', { list: Array(499).fill(1) }],
  ['more than 16 KB', { text: 'я'.repeat(8200) }],
  ['a number that JSON doesn’t know', { amount: NaN }],
])('refuses %s', (_, input) =>
  expect(() => normalizeMcpOperationInput(input)).toThrow('MCP_OPERATION_INPUT_INVALID'),
)

it('takes what is just within the limits', () => {
  for (const input of [nested(8), { list: Array(498).fill(1) }, { ['a'.repeat(120)]: 1 }]) {
    expect(normalizeMcpOperationInput(input)).toEqual(input)
  }
})
