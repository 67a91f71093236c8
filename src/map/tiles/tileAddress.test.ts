/*
 * Checks how a tile's place becomes an address, and which part of a coarser picture shows the same
 * place.
 */
import { expect, it } from 'vitest'
import { coarserTiles, tileAddress } from './tileAddress'

/**
 * The row stands before the column here, so mixing up the two would show.
 */
const template = 'https://tiles.example/{z}/{y}/{x}.png'

// Zoom 2 has four columns and four rows. Columns go around the world, so -1 becomes 3 and 4
// becomes 0; rows end at the poles, so -1 and 4 give null.
it.each([
  [template, { z: 2, x: 1, y: 3 }, 'https://tiles.example/2/3/1.png'],
  [template, { z: 2, x: -1, y: 0 }, 'https://tiles.example/2/0/3.png'],
  [template, { z: 2, x: 4, y: 0 }, 'https://tiles.example/2/0/0.png'],
  [template, { z: 2, x: 0, y: 4 }, null],
  [template, { z: 2, x: 0, y: -1 }, null],
  [template, { z: 2, x: 0.5, y: 1 }, null],
  [template, { z: 23, x: 0, y: 0 }, null],
  [`${location.origin}/tiles/{z}/{x}/{y}.png`, { z: 0, x: 0, y: 0 }, `${location.origin}/tiles/0/0/0.png`],
  ['http://tiles.example/{z}/{x}/{y}.png', { z: 0, x: 0, y: 0 }, null],
])('finds in %s the tile %j at %s', (template, tile, address) => {
  expect(tileAddress(template, tile)).toBe(address)
})

it('finds a place in coarser pictures, the nearest first', () => {
  // One zoom up, 3 / 2 = 1.5 means column 1, starting at its half; two up, 3 / 4 lies at 0.75 of
  // column 0.
  expect(coarserTiles({ z: 2, x: 3, y: 1 })).toEqual([
    { tile: { z: 1, x: 1, y: 0 }, left: 0.5, top: 0.5, side: 0.5 },
    { tile: { z: 0, x: 0, y: 0 }, left: 0.75, top: 0.25, side: 0.25 },
  ])
  expect(coarserTiles({ z: 0, x: 0, y: 0 })).toEqual([])
  // Sixteen coarser zooms exist, but the search ends after four.
  expect(coarserTiles({ z: 16, x: 1, y: 1 })).toHaveLength(4)
})
