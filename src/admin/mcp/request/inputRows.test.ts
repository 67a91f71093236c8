import { expect, it } from 'vitest'
import { inputRows } from './inputRows'

it('tells every value and the way to it', () => {
  const input = { filters: [{ name: 'a' }, { name: null }], query: {}, limit: 5, text: '  ' }
  expect(inputRows(input)).toEqual([
    { name: 'filters → 0 → name', value: 'a' },
    { name: 'filters → 1 → name', value: 'null' },
    { name: 'query', value: '{}' },
    { name: 'limit', value: '5' },
    { name: 'text', value: '  ' },
  ])
  expect(inputRows({})).toEqual([])
})

it.each([
  ['a name that looks like another', { 'amount\u200b': 5 }, { name: 'amount[U+200B]', value: '5' }],
  ['a name that looks like a way', { 'body → amount': 5 }, { name: 'body [U+2192] amount', value: '5' }],
  ['letters turned around', { to: 'a\u202ebc' }, { name: 'to', value: 'a[U+202E]bc' }],
  ['blanks of another kind', { to: 'a\u00a0b\u3164' }, { name: 'to', value: 'a[U+00A0]b[U+3164]' }],
  ['lines that push the next row away', { to: 'a\n\r\nb' }, { name: 'to', value: 'a ↵  ↵ b' }],
])('shows %s', (_, input, row) => expect(inputRows(input)).toEqual([row]))
