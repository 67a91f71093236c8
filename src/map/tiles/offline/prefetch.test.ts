/*
 * Checks which addresses are listed for a place and for a route, in what order and how many.
 * Nothing is fetched here: the lists are built from the theme and the coordinates alone.
 */
import { expect, it } from 'vitest'
import { MAP_THEMES } from '../mapThemes'
import { tilesAlongRoute, tilesAround } from './prefetch'

/**
 * No theme in MAP_THEMES allows fetching ahead, so the permission is set here. In this template
 * the zoom is the fourth part between slashes, which `zooms` relies on.
 */
const allowed = { ...MAP_THEMES.osm, url: 'https://tiles.example/{z}/{x}/{y}', allowPrefetch: true }
const kaliningrad = { lat: 54.71, lon: 20.51 }
const way = [
  [54.71, 20.51],
  [54.35, 18.64],
] as const

const zooms = (addresses: string[]) => new Set(addresses.map(address => address.split('/')[3]))

it('names the surroundings of a place, from its middle outwards', () => {
  const tiles = tilesAround(allowed, kaliningrad)
  // Zooms 12 to 15 give 9 tiles each, then come 25, 49 and 81: 36 + 25 + 49 + 81 = 191.
  expect(tiles).toHaveLength(191)
  expect(tiles[0]).toBe('https://tiles.example/12/2281/1301')
  expect(tiles.slice(0, 10).map(address => address.split('/')[3])).toEqual([...Array(9).fill('12'), '13'])
})

// The most is samples × zooms × 5 tiles of the cross. Zoom 3 is raised to 12, and 18 has no nearer
// step, so its one level gets 23 samples in place of 11.
it.each([
  [16, ['16', '17'], 11 * 2 * 5],
  [18, ['18'], 23 * 5],
  [3, ['12', '13'], 11 * 2 * 5],
])('names what lies along a route at zoom %s', (zoom, levels, most) => {
  const tiles = tilesAlongRoute(allowed, way, zoom)
  expect(zooms(tiles)).toEqual(new Set(levels))
  expect(tiles.length).toBeLessThanOrEqual(most)
  expect(tiles.length).toBeGreaterThan(most / 2)
})

it('takes a route of a single place, and one without length, for what it is', () => {
  expect(tilesAlongRoute(allowed, [way[0]])).toEqual([])
  // Both ends fall on the same tiles, so one cross of 5 remains at each of two zooms.
  expect(tilesAlongRoute(allowed, [way[0], way[0]])).toHaveLength(10)
})

it.each(Object.values(MAP_THEMES))('fetches nothing ahead whose owner has not allowed it: $id', theme => {
  expect([...tilesAround(theme, kaliningrad), ...tilesAlongRoute(theme, way)]).toEqual([])
})
