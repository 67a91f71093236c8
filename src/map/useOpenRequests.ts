import { computed, shallowRef } from 'vue'
import { distanceKm } from '@/lib/distanceMeters'
import { mergedReload } from '@/lib/mergedReload'
import { useLatest } from '@/lib/useLatest'
import { isGuessedLocation } from '@/location/locationUsagePolicy'
import { smartGeolocation } from '@/location/smartGeolocation'
import { readHelpRequests } from '@/requests/helpRequestContract'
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
    const rows = (content.value ?? []).map(request => {
      const { latitude: lat, longitude: lon } = request
      return { ...request, distance: own && lat && lon ? distanceKm(own, { lat, lon }) : null }
    })
    const wayTo = ({ distance }: (typeof rows)[number]) => distance ?? Number.MAX_VALUE
    return rows.sort((one, other) => wayTo(one) - wayTo(other))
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
  return readHelpRequests(reply).filter(({ status }) => status === 'active')
}
