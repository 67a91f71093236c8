import { latLng, latLngBounds, type Map } from 'leaflet'
import { expect, it } from 'vitest'
import { findCovered, thinOut } from './thinOut'

/** A map of one degree, 1000 points wide. */
const map = {
  getBounds: () => latLngBounds([0, 0], [1, 1]),
  project: (place: [number, number]) => ({ x: latLng(place).lng * 1000, y: latLng(place).lat * 1000 }),
} as Map
const at = (id: string, lat: number, lon: number) => ({ id, place: { lat, lon } })
const heap = Array.from({ length: 200 }, (_, index) => at(`heap ${index}`, 0.001, 0.001))

it('draws all that is in view, as long as these are few', () => {
  const entries = [at('here', 0.5, 0.5), at('there too', 0.5, 0.5), at('beyond the edge', 3, 3)]
  expect(thinOut(entries, map)).toEqual({ full: entries.slice(0, 2), points: [] })
  expect(thinOut(entries, map, 'beyond the edge')).toEqual({ full: entries, points: [] })
})

it('draws the first of a heap, whatever stands apart, and what somebody is looking at', () => {
  const { full, points } = thinOut([...heap, at('apart', 0.9, 0.9)], map, 'heap 150')
  expect(full.map(({ id }) => id)).toEqual(['heap 0', 'heap 150', 'apart'])
  expect(points).toHaveLength(198)
})

it('finds whose marker cannot be seen behind another one, and leaves those of which a part is', () => {
  const entries = [at('first', 0.5, 0.5), at('same house', 0.5, 0.505), at('next house', 0.52, 0.5)]
  expect(findCovered(entries, map)).toEqual(new Set(['same house']))
  expect(findCovered(entries, map, 'same house')).toEqual(new Set(['first']))
})
