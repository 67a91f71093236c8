import * as v from 'valibot'
import { defineContract, lenientList, object } from '@/lib/defineContract'
import { parseLatLon, type LatLon } from '@/lib/parseLatLon'

const FUEL_KINDS = ['92', '95', '98', '100', 'dt', 'lpg', 'cng'] as const
const FUEL_STATES = ['available', 'limited', 'unavailable'] as const
type FuelKind = (typeof FUEL_KINDS)[number]
export type FuelState = (typeof FUEL_STATES)[number]

const isKind = (kind: unknown): kind is FuelKind => FUEL_KINDS.includes(kind as FuelKind)
const isState = (state: unknown): state is FuelState => FUEL_STATES.includes(state as FuelState)

const text = (longest: number) =>
  v.fallback(
    v.pipe(
      v.string(),
      v.transform(given => given.trim().slice(0, longest)),
    ),
    '',
  )

/** What drivers have reported. */
const Availability = object({
  status: v.picklist(FUEL_STATES),
  fuels: v.fallback(
    v.pipe(
      v.record(v.string(), v.unknown()),
      v.transform(fuels =>
        FUEL_KINDS.flatMap(kind => (isState(fuels[kind]) ? [{ kind, state: fuels[kind] }] : [])),
      ),
    ),
    [],
  ),
  queue: v.fallback(
    v.pipe(
      v.unknown(),
      v.transform(queue => queue === true),
    ),
    false,
  ),
})

const FuelStation = v.pipe(
  object({
    id: v.pipe(v.string(), v.regex(/^(node|way|relation|legacy)\/[1-9]\d{0,18}$/)),
    latitude: v.unknown(),
    longitude: v.unknown(),
    name: text(255),
    brand: text(255),
    openingHours: text(120),
    fuelTypes: v.fallback(
      v.pipe(
        v.array(v.unknown()),
        v.transform(kinds => [...new Set(kinds.filter(isKind))]),
      ),
      [],
    ),
    availability: v.fallback(v.nullable(Availability), null),
  }),
  v.transform(({ latitude, longitude, ...station }) => ({
    ...station,
    place: parseLatLon(latitude, longitude),
  })),
  v.check(({ place }) => Boolean(place)),
  v.transform(station => station as typeof station & { place: LatLon }),
)
export type FuelStation = v.InferOutput<typeof FuelStation>

/** More than these would only hide the streets. */
export const MOST_STATIONS = 300

const Stations = defineContract(
  'FUEL_STATIONS_INVALID',
  object({
    success: v.literal(true),
    stations: v.pipe(
      v.array(v.unknown()),
      v.transform(stations => stations.slice(0, MOST_STATIONS)),
      lenientList(FuelStation),
    ),
  }),
)
export const readFuelStations = (reply: unknown) => Stations.read(reply).stations
