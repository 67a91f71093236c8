import { computed, shallowRef, toRaw } from 'vue'
import { distanceKm } from '@/lib/distanceMeters'
import { useLatest, type Run } from '@/lib/useLatest'
import { isGuessedLocation } from '@/location/locationUsagePolicy'
import { smartGeolocation } from '@/location/smartGeolocation'
import { readHelpRequests } from '@/requests/helpRequestContract'
import { apiService } from '@/server/api/apiService'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { useOwnList } from '@/shell/loading/useOwnList'
import t from './mapTexts'

/** The nearest may be among the oldest, so none is left out. */
const MOST_REQUESTS = 1000

/** All who need help now, the nearest first once the own position is known. */
export function useOpenRequests() {
  const { entries, state, errorText, retry, reload } = useOwnList(fetchRequests, () => t('loadError'))
  const here = shallowRef<{ lat: number; lon: number }>()
  const locating = useLatest()

  async function locate() {
    const run = locating.start()
    const fix = await smartGeolocation.getLocation({ allowCoarseFallback: false })
    if (run.current && fix && !isGuessedLocation(fix)) here.value = { lat: fix.lat!, lon: fix.lon! }
  }

  const nearest = computed(() => {
    const own = here.value
    // Watching each field of a thousand requests would take an old phone too long.
    const rows = toRaw(entries.value).map(request => {
      const { latitude: lat, longitude: lon } = request
      return { ...request, distance: own && lat && lon ? distanceKm(own, { lat, lon }) : null }
    })
    const wayTo = ({ distance }: (typeof rows)[number]) => distance ?? Number.MAX_VALUE
    return rows.sort((one, other) => wayTo(one) - wayTo(other))
  })

  useSocketEvents({
    'helpRequest:created': reload,
    'helpRequest:statusChanged': reload,
    'helpRequest:removed': reload,
    'socket:connected': reload,
  })
  void locate()

  return { requests: nearest, state, errorText, retry }
}

async function fetchRequests(run: Run) {
  const reply = await apiService.getHelpRequests({ status: 'active', limit: MOST_REQUESTS }, run)
  return readHelpRequests(reply).filter(({ status }) => status === 'active')
}
