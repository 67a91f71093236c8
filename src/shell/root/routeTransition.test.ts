import { expect, it } from 'vitest'
import { routeTransitionName } from './routeTransition'

it.each([
  [4, 8, 'slide-left'],
  [8, 4, 'slide-right'],
  [4, undefined, 'fade'],
  [undefined, 4, 'fade'],
])('from place %s to %s the screen arrives by %s', (from, to, name) =>
  expect(routeTransitionName(from, to)).toBe(name),
)
