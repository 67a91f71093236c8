import { latLngBounds, layerGroup } from 'leaflet'
import { afterEach, expect, it, vi } from 'vitest'
import { effectScope, ref } from 'vue'
import { apiService } from '@/server/api/apiService'
import { fuelBoxes } from './fuelBoxes'
import { readFuelStations } from './fuelStation'
import { useFuelStations } from './useFuelStations'

const map = Object.assign(layerGroup(), {
  getZoom: () => 17,
  getBounds: () => latLngBounds([54.7, 20.5], [54.71, 20.51]),
})
vi.mock('../mapStage', () => ({
  useMapStage: () => ({ map, signedIn: ref(true), followed: ref('oneself'), isCovered: ref(false) }),
}))
afterEach(() => void vi.useRealTimers())

const station = { id: 'node/12', latitude: '54.7', longitude: 20.5, name: ' Маяк ', fuelTypes: ['95'] }
const read = (...stations: object[]) => readFuelStations({ success: true, stations })

it('reads what is known of a station, and leaves out what makes no sense', () => {
  const availability = {
    status: 'limited',
    fuels: { 95: 'limited', 80: 'available', dt: 'soon' },
    queue: 'yes',
  }
  expect(read({ ...station, brand: 7, fuelTypes: ['95', '80', 'dt', '95'], availability })).toEqual([
    {
      id: 'node/12',
      place: { lat: 54.7, lon: 20.5 },
      name: 'Маяк',
      brand: '',
      openingHours: '',
      fuelTypes: ['95', 'dt'],
      availability: { status: 'limited', fuels: [{ kind: '95', state: 'limited' }], queue: false },
    },
  ])
  expect(read({ ...station, availability: { status: 'unknown' } })).toMatchObject([{ availability: null }])
})

it.each([
  [{ id: 'legacy/7' }, 1],
  [{ id: 'way/07' }, 0],
  [{ id: 'node/7a' }, 0],
  [{ id: 'shop/7' }, 0],
  [{ latitude: null }, 0],
  [{ latitude: ' ' }, 0],
  [{ longitude: 181 }, 0],
])('takes a station with %o for %i', (change, count) =>
  expect(read({ ...station, ...change })).toHaveLength(count),
)

it('takes a refusal for no answer', () =>
  expect(() => readFuelStations({ success: false, stations: [] })).toThrow('FUEL_STATIONS_INVALID'))

const town = { south: 54.6, north: 54.8, west: 20.4, east: 20.7 }
it.each([
  ['a town', town, [town]],
  ['a region', { ...town, north: 55.2 }, []],
  ['nothing', { ...town, north: NaN }, []],
  [
    'another copy of the world',
    { ...town, west: 379.75, east: 380.25 },
    [{ ...town, west: 19.75, east: 20.25 }],
  ],
  [
    'both sides of the antimeridian',
    { ...town, west: 179.75, east: 180.5 },
    [
      { ...town, west: 179.75, east: 180 },
      { ...town, west: -180, east: -179.5 },
    ],
  ],
])('asks for the stations of %s', (_, view, boxes) => expect(fuelBoxes(view)).toEqual(boxes))

it('asks every few seconds while the map goes with a driver, and at once for where a hand has moved it', async () => {
  vi.useFakeTimers()
  const ask = vi.spyOn(apiService, 'getFuelStations').mockResolvedValue({ success: true, stations: [] })
  effectScope().run(useFuelStations)
  for (let second = 0; second < 60; second++) {
    map.fire('moveend')
    await vi.advanceTimersByTimeAsync(1000)
  }
  expect(ask.mock.calls.length).toBeLessThan(13)
  ask.mockClear()
  map.fire('movestart').fire('moveend')
  await vi.advanceTimersByTimeAsync(300)
  expect(ask).toHaveBeenCalledOnce()
})
