import * as v from 'valibot'
import { eitherCaseObject, lenient, numeric } from '@/lib/defineContract'
import { Helper, HelpRequest } from '@/requests/helpRequest'

/** A help request with all that its chat needs to know of the helper's way. */
export const RoadsideRequest = eitherCaseObject(
  {
    ...HelpRequest.entries,
    updated_at: lenient(v.string()),
    helper: lenient(
      eitherCaseObject({ ...Helper.entries, is_verified: lenient(v.boolean()) }, Helper.otherNames),
    ),
    helper_eta_minutes: lenient(numeric),
    eta_minutes: lenient(numeric),
    helper_distance_km: lenient(numeric),
    distance_km: lenient(numeric),
    helper_lat: lenient(numeric),
    helper_lon: lenient(numeric),
    helper_latitude: lenient(numeric),
    helper_longitude: lenient(numeric),
    helper_location_verified: lenient(v.boolean()),
    helper_location_assurance: lenient(v.string()),
  },
  HelpRequest.otherNames,
)
export type RoadsideRequest = v.InferOutput<typeof RoadsideRequest>

export function readRoadsideRequest(record: unknown): RoadsideRequest | null {
  const { success, output } = v.safeParse(RoadsideRequest, record)
  return success ? output : null
}
