import * as v from 'valibot'
import { eitherSpelling, maybe, numeric } from '@/lib/defineContract'
import { Helper, HelpRequest } from '@/requests/helpRequest'

/** A help request with all that its chat needs to know of the helper's way. */
export const RoadsideRequest = eitherSpelling(
  {
    ...HelpRequest.entries,
    updated_at: maybe(v.string()),
    helper: maybe(eitherSpelling({ ...Helper.entries, is_verified: maybe(v.boolean()) }, Helper.otherNames)),
    helper_eta_minutes: maybe(numeric),
    eta_minutes: maybe(numeric),
    helper_distance_km: maybe(numeric),
    distance_km: maybe(numeric),
    helper_lat: maybe(numeric),
    helper_lon: maybe(numeric),
    helper_latitude: maybe(numeric),
    helper_longitude: maybe(numeric),
    helper_location_verified: maybe(v.boolean()),
    helper_location_assurance: maybe(v.string()),
  },
  HelpRequest.otherNames,
)
export type RoadsideRequest = v.InferOutput<typeof RoadsideRequest>

export function readRoadsideRequest(record: unknown): RoadsideRequest | null {
  const { success, output } = v.safeParse(RoadsideRequest, record)
  return success ? output : null
}
