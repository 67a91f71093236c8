import { computed, watch } from 'vue'
import { useRoute } from 'vue-router'
import type { LatLon } from '@/lib/parseLatLon'
import { sessionStore } from '@/lib/safeStorage'
import { asRecord, parseJson } from '@/lib/unknown'
import { readPlace } from '@/location/locationFix'
import { readHelpRequest } from '@/requests/helpRequestContract'
import { apiService } from '@/server/api/apiService'
import { useLoad } from '@/shell/loading/useLoad'

const [PLACE_ZOOM, HELPER_ZOOM] = [17, 14]

function take(key: string) {
  const value = sessionStore.read(key)
  sessionStore.remove(key)
  return value
}

/** What people come to the map for from other screens: the helper of their request, or a place in the address. */
export function useMapTarget(show: (place: LatLon, zoom: number) => void) {
  const requestId = take('activeRequestId')
  const { content: activeRequest, load } = useLoad(
    async run => readHelpRequest(await apiService.getHelpRequest(requestId!, run)),
    () => '',
  )
  if (requestId) void load()
  const { lat, lon } = asRecord(parseJson(take('focusHelperLocation')))
  const helper = readPlace(lat, lon)

  const route = useRoute()
  const place = computed(() => readPlace(route.query.lat, route.query.lng ?? route.query.lon))
  function showPlace() {
    if (place.value) show(place.value, Number(route.query.zoom) || PLACE_ZOOM)
  }
  watch(() => String(Object.values(place.value ?? {})), showPlace)

  /** For a map that has just opened. */
  function showTarget() {
    if (helper) show(helper, HELPER_ZOOM)
    showPlace()
  }
  return { activeRequest, place, showTarget }
}
