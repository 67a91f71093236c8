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
