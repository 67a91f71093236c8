import { computed, ref, shallowRef } from 'vue'
import { mergedReload } from '@/lib/mergedReload'
import { asRecord } from '@/lib/records'
import { useLatest } from '@/lib/useLatest'
import { isGuessedLocation } from '@/location/locationUsagePolicy'
import { smartGeolocation } from '@/location/smartGeolocation'
import { parseActiveHelpRequests } from '@/requests/helpRequestContract'
import type { HelpRequest } from '@/requests/records'
import { failureText } from '@/requests/replies'
import { calculateDistance } from '@/requests/requestHelpers'
import { apiService } from '@/server/api/apiService'
import { isCancellationError } from '@/server/api/requestErrors'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import t from './mapTexts'

/** The nearest may be among the oldest, so none is left out. */
const MOST_REQUESTS = 1000

/** All who need help now, the nearest first once the own position is known. */
export function useOpenRequests() {
  const requests = shallowRef<(ReturnType<typeof parseActiveHelpRequests>[number] & Place)[]>([])
  const state = ref<'loading' | 'ready' | 'error'>('loading')
  const errorTitle = ref('')
  const here = shallowRef<{ lat: number; lon: number }>()
  const loading = useLatest()
  const locating = useLatest()

  async function load() {
    const run = loading.start()
    state.value = 'loading'
    try {
      const reply = await apiService.getHelpRequests({ status: 'active', limit: MOST_REQUESTS })
      if (!run.current) return
      const rows = asRecord(reply).data as HelpRequest[]
      requests.value = parseActiveHelpRequests(reply, MOST_REQUESTS).map((card, index) => ({
        ...card,
        ...placeOf(rows[index]!),
      }))
      state.value = 'ready'
    } catch (error) {
      if (!run.current || isCancellationError(error)) return
      errorTitle.value = failureText(error, t('loadError'))
      state.value = 'error'
    }
  }

  async function locate() {
    const run = locating.start()
    const fix = await smartGeolocation.getLocation({ allowCoarseFallback: false })
    if (run.current && fix && !isGuessedLocation(fix)) here.value = { lat: fix.lat!, lon: fix.lon! }
  }

  const nearest = computed(() => {
    const own = here.value
    const rows = requests.value.map(request => ({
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

interface Place {
  latitude: number
  longitude: number
}
const placeOf = ({ latitude, longitude }: HelpRequest): Place => ({
  latitude: Number(latitude),
  longitude: Number(longitude),
})
