import { expect, it } from 'vitest'
import { averageResponseTime, callDurationText, formatRubles } from './financeWords'

it.each([
  [999, '999 ₽'],
  [999.6, '1000 ₽'],
  [1000, '1,0K ₽'],
  ['15400', '15,4K ₽'],
  [undefined, '0 ₽'],
])('shortens %s roubles', (amount, text) => expect(formatRubles(amount)).toBe(text))

it.each([
  [0, '-'],
  [59, '59 с'],
  [60, '1 мин'],
  [5400, '2 ч'],
])('says what an average answer after %s seconds takes', (seconds, text) =>
  expect(Object.values(averageResponseTime(seconds)).join(' ')).toBe(text),
)

it.each([
  [null, '—'],
  [59, '59с'],
  [125, '2м 5с'],
])('says how long people have talked for %s seconds', (seconds, text) =>
  expect(callDurationText(seconds)).toBe(text),
)
