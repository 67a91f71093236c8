import * as v from 'valibot'
import type { LatLon } from '@/lib/parseLatLon'
import { DRIVE_KEYS } from '@/server/locationPrivacy'
import { createStoredRecord } from './storedRecords'

const MOST = 5

const places = createStoredRecord(
  DRIVE_KEYS.awaited,
  v.record(v.string(), v.object({ lat: v.number(), lon: v.number() })),
)

/** Where the driver was last led to whoever waits for them: people also send a better place than that of their request. */
export const findAwaitedPlace = (requestId: string): LatLon | undefined => places.read()?.[requestId]

export function keepAwaitedPlace(requestId: string, place: LatLon) {
  const others = Object.entries(places.read() ?? {}).filter(([id]) => id !== requestId)
  places.write(Object.fromEntries([...others, [requestId, place]].slice(-MOST)))
}
