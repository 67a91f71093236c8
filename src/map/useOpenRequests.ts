import { computed, shallowRef } from 'vue'
import { mergedReload } from '@/lib/mergedReload'
import { asRecord } from '@/lib/unknown'
import { useLatest } from '@/lib/useLatest'
import { isGuessedLocation } from '@/location/locationUsagePolicy'
import { smartGeolocation } from '@/location/smartGeolocation'
import type { HelpRequest } from '@/requests/helpRequest'
import { parseActiveHelpRequests } from '@/requests/helpRequestContract'
import { calculateDistance } from '@/requests/requestWords'
import { apiService } from '@/server/api/apiService'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { useLoad } from '@/shell/loading/useLoad'
import t from './mapTexts'

/** The nearest may be among the oldest, so none is left out. */
const MOST_REQUESTS = 1000

/** All who need help now, the nearest first once the own position is known. */
export function useOpenRequests() {
  const { content, state, errorTitle, load } = useLoad(fetchRequests, () => t('loadError'))
  const here = shallowRef<{ lat: number; lon: number }>()
  const locating = useLatest()

  async function locate() {
    const run = locating.start()
    const fix = await smartGeolocation.getLocation({ allowCoarseFallback: false })
    if (run.current && fix && !isGuessedLocation(fix)) here.value = { lat: fix.lat!, lon: fix.lon! }
  }

  const nearest = computed(() => {
    const own = here.value
    const rows = (content.value ?? []).map(request => ({
      ...request,
      distance: own ? calculateDistance(own.lat, own.lon, request.latitude, request.longitude) : null,
    }))
    return own ? rows.sort((one, other) => one.distance! - other.distance!) : rows
  })

  const reload = mergedReload(load)
  useSocketEvents({
    'helpRequest:created': reload,
    'helpRequest:statusChanged': reload,
    'helpRequest:removed': reload,
    'socket:connected': reload,
  })
  void load()
  void locate()

  return { requests: nearest, state, errorTitle, load }
}

async function fetchRequests() {
  const reply = await apiService.getHelpRequests({ status: 'active', limit: MOST_REQUESTS })
  const rows = asRecord(reply).data as HelpRequest[]
  return parseActiveHelpRequests(reply, MOST_REQUESTS).map((card, index) => {
    const { latitude, longitude } = rows[index]!
    return { ...card, latitude: Number(latitude), longitude: Number(longitude) }
  })
}
