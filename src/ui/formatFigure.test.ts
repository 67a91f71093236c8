import { expect, it } from 'vitest'
import { formatRoubles } from './formatFigure'

it.each([
  [1200, '1 200 ₽'],
  [520.5, '520,50 ₽'],
  // What ten thousand amounts add up to still has its exact kopecks.
  [15_501_290.4, '15 501 290,40 ₽'],
  [9_999_999_999_999.99, '9 999 999 999 999,99 ₽'],
])('writes %d as money', (amount, text) => expect(formatRoubles(amount).replace(/\s/g, ' ')).toBe(text))
