import { expect, it } from 'vitest'
import { formatCallTimer } from './formatCallTimer'

it.each([
  [7, '00:07'],
  [4500, '75:00'],
  [6005, '100:05'],
])('after %i seconds shows %s', (seconds, shown) => expect(formatCallTimer(seconds)).toBe(shown))
