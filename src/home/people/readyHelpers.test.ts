import { expect, it } from 'vitest'
import { renewHelpers } from './readyHelpers'
import type { ReadyHelper } from './userCards'

const people = (ids: string) => [...ids].map(id => ({ id, is_online: true }) as ReadyHelper)

it.each([
  ['somebody comes online before the others', 'abc', 'dabc', 'abcd'],
  ['the service sorts them anew', 'abc', 'cba', 'abc'],
  ['somebody leaves from between', 'abc', 'ac', 'a-c'],
  ['the last ones leave', 'abc', 'a', 'a'],
  ['somebody comes for one who leaves', 'abc', 'dac', 'a-cd'],
  ['everybody leaves', 'abc', '', ''],
])('nobody moves when %s', (_, before, now, shown) => {
  const helpers = renewHelpers(people(before), people(now))
  expect(helpers.map(({ id, hasLeft }) => (hasLeft ? '-' : id)).join('')).toBe(shown)
  // Whoever comes back stands where they were.
  const back = renewHelpers(helpers, people(before))
  if (shown.includes('-')) expect(back.map(({ id }) => id).join('')).toMatch(new RegExp(`^${before}`))
})
