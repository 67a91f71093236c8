/*
 * Answers which filling stations lie in a rectangle of the map, and holds a few stations as
 * demonstration data. The handler reads the stations from the shared state at each request and
 * changes nothing there.
 */
import * as v from 'valibot'
import type { FuelState } from '../../src/map/fuel/fuelStation'
import { queryNumber } from '../fields'
import type { Service } from '../service'

/**
 * Gaps are empty strings or an empty list, as the demo stations show; only availability is null,
 * when there is no report. The keys of fuels are codes from fuelTypes and may cover just some of
 * them, such as 95 alone.
 */
export interface FuelStation {
  id: string
  latitude: number
  longitude: number
  name: string
  brand: string
  openingHours: string
  fuelTypes: string[]
  /** What drivers report. */
  availability: { status: FuelState; fuels: Record<string, FuelState>; queue: boolean } | null
}

const Box = v.object({ south: queryNumber, west: queryNumber, north: queryNumber, east: queryNumber })
const mostSent = 300

export function fuelStations({ route, state }: Service) {
  route('GET', '/fuel-stations', Box, ({ input: { south, west, north, east } }) => {
    // The edges belong to the box, so a station exactly on a side is found, and on a shared side
    // by both neighbouring boxes.
    const stations = state.fuelStations.filter(
      ({ latitude, longitude }) =>
        south <= latitude && latitude <= north && west <= longitude && longitude <= east,
    )
    // Beyond 300 the stations later in stored order are left out, not the farthest.
    return { stations: stations.slice(0, mostSent) }
  })
}

/** The filling stations of Kaliningrad, with every kind of report on them. */
export const demoStations: FuelStation[] = [
  {
    id: 'node/4310000001',
    latitude: 54.7168,
    longitude: 20.4968,
    name: 'Маяк на Победе',
    brand: 'Маяк',
    openingHours: '24/7',
    fuelTypes: ['92', '95', '98', 'dt'],
    availability: { status: 'available', fuels: { 95: 'available' }, queue: false },
  },
  {
    id: 'node/4310000002',
    latitude: 54.7082,
    longitude: 20.5275,
    name: 'Маяк',
    brand: 'Маяк',
    openingHours: '24/7',
    fuelTypes: ['92', '95', 'dt'],
    availability: { status: 'limited', fuels: { 95: 'limited' }, queue: true },
  },
  {
    id: 'way/210000003',
    latitude: 54.7009,
    longitude: 20.5055,
    name: '',
    brand: 'Берег',
    openingHours: '06:00-23:00',
    fuelTypes: ['92', '95', 'lpg'],
    availability: null,
  },
  {
    id: 'legacy/7',
    latitude: 54.6975,
    longitude: 20.53,
    name: 'АЗС № 7',
    brand: '',
    openingHours: '',
    fuelTypes: [],
    availability: { status: 'unavailable', fuels: {}, queue: false },
  },
]
