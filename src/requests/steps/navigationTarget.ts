import * as v from 'valibot'
import { lenient, numeric, uuid } from '@/lib/defineContract'
import { sessionStore } from '@/lib/safeStorage'
import { parseJson } from '@/lib/unknown'
import { isGuessedLocation } from '@/location/locationUsagePolicy'
import { smartGeolocation } from '@/location/smartGeolocation'
import { useKnownUser } from '@/server/auth/useKnownUser'
import { logger } from '@/server/logger'
import { HelpRequest } from '../helpRequest'

const KEY = 'navigateToRequest'

/** The request to which the map is to guide its helper, as another screen hands it over. */
const EnRouteNavigationTarget = v.pipe(
  v.object({
    ownerId: v.string(),
    requestId: uuid,
    /** Where the helper is. */
    currentLat: lenient(numeric),
    currentLon: lenient(numeric),
    request: HelpRequest,
  }),
  v.check(({ request, requestId }) => request.id === requestId),
)
type EnRouteNavigationTarget = v.InferOutput<typeof EnRouteNavigationTarget>

/** For the map that opens next. */
export function handOverNavigationTarget(request: HelpRequest) {
  const { id, address, problem_type, en_route_eta, latitude, longitude, user, notified_helper_arrived } =
    request
  const fix = smartGeolocation.getLastPosition()
  const target = {
    ownerId: useKnownUser().value?.id,
    requestId: id,
    ...(fix && !isGuessedLocation(fix) && { currentLat: fix.lat, currentLon: fix.lon }),
    request: {
      id,
      address,
      problem_type,
      en_route_eta: en_route_eta || 0,
      latitude,
      longitude,
      user,
      // Whoever has said it too early, or has to go on to the next gate, is guided all the same.
      notified_helper_arrived,
    },
  }
  sessionStore.write(KEY, JSON.stringify(target))
}

export const hasPendingNavigationTarget = () => sessionStore.read(KEY) !== null

/** Only once, and only for the person who has handed it over. */
export function takeNavigationTarget(): EnRouteNavigationTarget | null {
  const text = sessionStore.read(KEY)
  if (!text) return null
  sessionStore.remove(KEY)
  const { success, output } = v.safeParse(EnRouteNavigationTarget, parseJson(text))
  if (success && output.ownerId === useKnownUser().value?.id) return output
  logger.error('Request navigation handoff owner mismatch')
  return null
}
