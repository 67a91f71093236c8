import * as v from 'valibot'
import { queryNumber } from '../fields'
import type { Service } from '../service'

const Box = v.object({ south: queryNumber, west: queryNumber, north: queryNumber, east: queryNumber })
const mostSent = 300

export function fuelStations({ route, state }: Service) {
  route('GET', '/fuel-stations', Box, ({ input: { south, west, north, east } }) => {
    const stations = state.fuelStations.filter(
      ({ latitude, longitude }) =>
        south <= latitude && latitude <= north && west <= longitude && longitude <= east,
    )
    return { stations: stations.slice(0, mostSent) }
  })
}
