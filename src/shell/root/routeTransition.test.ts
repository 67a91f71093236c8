import { expect, it } from 'vitest'
import { routeTransitionName } from './routeTransition'

it.each([
  ['/map', '/profile', 'slide-left'],
  ['/profile', '/map', 'slide-right'],
  ['/map', '/friends', 'fade'],
])('from %s to %s the screen arrives by %s', (from, to, name) =>
  expect(routeTransitionName(from, to)).toBe(name),
)
