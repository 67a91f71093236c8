import { expect, it } from 'vitest'
import { describeViewport } from './viewport'

it.each([
  ['a town', { east: 21, west: 20 }, { east: 21, west: 20 }],
  ['the whole world', { east: 200, west: -200 }, { east: 180, west: -180 }],
  ['the edge of the world', { east: 180, west: 170 }, { east: -180, west: 170 }],
  ['both sides of that edge', { east: 190, west: 170 }, { east: -170, west: 170 }],
  ['the world beside it', { east: -190, west: -200 }, { east: 170, west: 160 }],
])('tells %s', (_, sides, told) =>
  expect(describeViewport({ north: 55, south: 54, ...sides })?.bounds).toEqual({
    north: 55,
    south: 54,
    ...told,
  }),
)

it.each([
  ['an edge is missing', { east: NaN }],
  ['it reaches beyond the pole', { north: 91 }],
  ['it is upside down', { north: 53 }],
])('tells nothing when %s', (_, broken) =>
  expect(describeViewport({ north: 55, south: 54, east: 21, west: 20, ...broken })).toBeNull(),
)
