import { expect, it } from 'vitest'
import { keepListOrder } from './keepListOrder'

const people = (ids: string) => [...ids].map(id => ({ id }))

it.each([
  ['somebody comes before the others', 'abc', 'dabc', 'abcd'],
  ['they are sorted anew', 'abc', 'cba', 'abc'],
  ['somebody leaves from between', 'abc', 'ac', 'ac'],
  ['somebody comes for one who leaves', 'abc', 'dac', 'acd'],
  ['everybody leaves', 'abc', '', ''],
])('keeps the order of those who stay when %s', (_, before, now, shown) => {
  const kept = keepListOrder(people(before), people(now), 'last')
  expect(kept.map(({ id }) => id).join('')).toBe(shown)
})
