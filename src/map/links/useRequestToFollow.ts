import { readHelpRequest } from '@/requests/helpRequestContract'
import { takeRequestToFollow } from '@/requests/steps/requestToFollow'
import { apiService } from '@/server/api/apiService'
import { useLoad } from '@/shell/loading/useLoad'

const HELPER_ZOOM = 14

/** The request whose helper another screen has sent the person to see; the map begins where the helper is. */
export function useRequestToFollow(
  mapIsThere: Promise<{ flyTo(lat: number, lon: number, zoom: number): void }>,
) {
  const { requestId, position } = takeRequestToFollow()
  const { content, load } = useLoad(async run =>
    readHelpRequest(await apiService.getHelpRequest(requestId!, run)),
  )
  if (requestId) void load()
  if (position) void mapIsThere.then(map => map.flyTo(position.lat, position.lon, HELPER_ZOOM))
  return content
}
