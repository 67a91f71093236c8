import { latLng, latLngBounds, type Map } from 'leaflet'
import { expect, it } from 'vitest'
import { thinOut } from './thinOut'

/** A map of one degree, 1000 points wide. */
const map = {
  getBounds: () => latLngBounds([0, 0], [1, 1]),
  project: (place: [number, number]) => ({ x: latLng(place).lng * 1000, y: latLng(place).lat * 1000 }),
} as Map
const at = (id: string, lat: number, lon: number) => ({ id, place: { lat, lon } })
const heap = Array.from({ length: 200 }, (_, index) => at(`heap ${index}`, 0.001, 0.001))

it('draws all that is in view, as long as these are few, and tells who is covered by another', () => {
  const entries = [at('here', 0.5, 0.5), at('there too', 0.5, 0.52), at('beyond the edge', 3, 3)]
  const covered = new Set(['there too'])
  expect(thinOut(entries, map)).toEqual({ full: entries.slice(0, 2), covered, points: [] })
  expect(thinOut(entries, map, 'beyond the edge')).toEqual({ full: entries, covered, points: [] })
  expect(thinOut(entries, map, 'there too').covered).toEqual(new Set(['here']))
  expect(thinOut(entries, map, null, 10).covered).toEqual(new Set())
})

it.each([
  ['the first of a heap', null, 'heap 0'],
  ['what somebody is looking at', 'heap 150', 'heap 150'],
])('draws %s, and whatever stands apart', (_, keep, drawn) => {
  const { full, points } = thinOut([...heap, at('apart', 0.9, 0.9)], map, keep)
  expect(full.map(({ id }) => id)).toEqual([drawn, 'apart'])
  expect(points).toHaveLength(199)
})
