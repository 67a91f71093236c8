import { sessionStore } from '@/lib/safeStorage'
import { asRecord, parseJson } from '@/lib/unknown'
import { readPlace } from '@/location/locationFix'
import { readHelpRequest } from '@/requests/helpRequestContract'
import { apiService } from '@/server/api/apiService'
import { useLoad } from '@/shell/loading/useLoad'

const HELPER_ZOOM = 14

function take(key: string) {
  const value = sessionStore.read(key)
  sessionStore.remove(key)
  return value
}

/** The request whose helper another screen has sent the person to see; the map begins where the helper is. */
export function useWaitedHelper(
  mapIsThere: Promise<{ flyTo(lat: number, lon: number, zoom: number): void }>,
) {
  const requestId = take('activeRequestId')
  const { lat, lon } = asRecord(parseJson(take('focusHelperLocation')))
  const { content, load } = useLoad(async run =>
    readHelpRequest(await apiService.getHelpRequest(requestId!, run)),
  )
  if (requestId) void load()
  const helper = readPlace(lat, lon)
  if (helper) void mapIsThere.then(map => map.flyTo(helper.lat, helper.lon, HELPER_ZOOM))
  return content
}
