/*
 * Checks which pictures tilesToDrop names for given limits, and in what order.
 */
import { expect, it } from 'vitest'
import { tilesToDrop } from './tileIndex'

const kept = (...tiles: [address: string, lastAccessed: number, bytes: number][]) =>
  new Map(tiles.map(([address, lastAccessed, bytes]) => [address, { lastAccessed, bytes, cachedAt: 1 }]))

/**
 * Has to equal the size by which the index marks an unmeasured picture.
 */
const UNKNOWN = 1_048_576

// Freeing space goes step by step: 180 bytes against 70 become 120 without a, then 60 without b,
// and c stays. Two unmeasured pictures count as 2 × 15,360 bytes, not as twice the limit.
it.each([
  ['nothing while all fit', kept(['a', 1, 50], ['b', 2, 50]), { tiles: 2, bytes: 100 }, []],
  ['what was seen first', kept(['a', 3, 1], ['b', 1, 1], ['c', 2, 1]), { tiles: 2, bytes: 100 }, ['b']],
  ['the first by name of equals', kept(['c', 0, 1], ['a', 0, 1], ['b', 0, 1]), { tiles: 2, bytes: 9 }, ['a']],
  [
    'enough to free the space',
    kept(['a', 1, 60], ['b', 2, 60], ['c', 3, 60]),
    { tiles: 9, bytes: 70 },
    ['a', 'b'],
  ],
  [
    'nothing for sizes that nobody knows',
    kept(['a', 0, UNKNOWN], ['b', 0, UNKNOWN]),
    { tiles: 9, bytes: UNKNOWN },
    [],
  ],
])('drops %s', (_, tiles, limits, dropped) => {
  expect(tilesToDrop(tiles, limits)).toEqual(dropped)
})
