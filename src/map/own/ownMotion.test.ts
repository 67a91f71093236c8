import { expect, it } from 'vitest'
import { stretchMs, turnTowards } from './ownMotion'

it.each([
  [1000, true, 900],
  [1000, false, 650],
  [5000, true, 1800],
  [5000, false, 900],
  [100, true, 120],
  [100, false, 260],
])('moves %i ms after the last time, driving: %s, within %i ms', (since, isMoving, ms) =>
  expect(stretchMs(since, isMoving)).toBe(ms),
)

it.each([
  [350, 10, 353],
  [10, 350, 7],
  [0, -90, 346.5],
  [90, 90, 90],
])('turns from %i° towards %i° by the shorter side', (from, to, heading) =>
  expect(turnTowards(from, to)).toBeCloseTo(heading),
)
