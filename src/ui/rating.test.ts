import { expect, it } from 'vitest'
import { formatRating } from './rating'

it.each([
  ['4.5', 1, '4,5'],
  [4.567, 2, '4,57'],
  [5, 2, '5,0'],
  [0, 1, ''],
  ['0.00', 2, ''],
  [null, 1, ''],
  ['нет', 1, ''],
])('writes the rating %j with %i digits as "%s"', (value, digits, text) =>
  expect(formatRating(value, digits)).toBe(text),
)
