import { describe, expect, it } from 'vitest'
import { tilesToDrop } from './tilesToDrop'

const tiles = (count: number, zoom = 15) =>
  Array.from({ length: count }, (_, n) => `https://tiles.example/${zoom}/${n}/0.png`)

it.each([
  [2700, false, 0],
  [2701, false, 91],
  [3000, false, 180],
  [2100, true, 0],
  [2200, true, 50],
])('of %i pictures, trimmed aggressively: %s, %i go', (count, aggressive, dropped) =>
  expect(tilesToDrop(tiles(count), new Map(), { aggressive })).toHaveLength(dropped),
)

describe('which go first', () => {
  const streets = tiles(2700 - 45)
  const [far, near, town] = [tiles(15, 10), tiles(15, 18), tiles(16, 13)]
  const kept = [...streets, ...town, ...near, ...far]

  it('is told by the zoom, then by who has not been seen for longest', () => {
    const seenAt = new Map([...near, ...far].map((address, n) => [address, 100 - n]))
    const dropped = tilesToDrop(kept, seenAt)
    expect(dropped).toHaveLength(91)
    expect(dropped.slice(0, 30)).toEqual([...near, ...far].reverse())
    expect(dropped.slice(30)).toEqual([...town, ...streets.slice(0, 45)])
  })
})
