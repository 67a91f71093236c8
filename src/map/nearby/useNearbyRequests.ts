import { computed, ref, shallowRef, toRaw, watch } from 'vue'
import { useKnownUser } from '@/accounts/useKnownUser'
import { distanceMeters } from '@/lib/distanceMeters'
import type { LatLon } from '@/lib/parseLatLon'
import { asRecord } from '@/lib/unknown'
import type { Run } from '@/lib/useLatest'
import type { HelpRequest } from '@/requests/helpRequest'
import { readHelpRequests } from '@/requests/helpRequestContract'
import { apiService } from '@/server/api/apiService'
import { helpRequestIdOf } from '@/server/live/events'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { useOwnList } from '@/shell/loading/useOwnList'
import { isNavigating } from '@/shell/root/presence'
import { useRequestNotificationQueue } from '../announcement/useRequestNotificationQueue'
import { placeOfRequest } from '../requests/mapRequest'
import t from './nearbyTexts'

export type NearbyRequest = HelpRequest & {
  /** From the person who looks; null while either place is unknown. */
  distanceKm: number | null
}

/** The nearest may be among the oldest, so none is left out. */
const MOST_REQUESTS = 1000

/** Whoever is so near is asked at once. */
const ANNOUNCED_KM = 5

const isOpen = ({ status }: HelpRequest) =>
  ['active', 'accepted', 'in_progress', 'pending_acceptance'].includes(status.toLowerCase())

/** All who need help now, the nearest first once the map knows where the person is. */
export function useNearbyRequests(ownPlace: () => LatLon | null) {
  const { entries, state, errorText, retry, reload, hear } = useOwnList(fetchRequests, () =>
    t('requests.loadError'),
  )

  /** Taken anew only now and then: nobody can press a row that moves with every metre. */
  const here = shallowRef<LatLon | null>(null)
  const locate = () => (here.value = ownPlace() ?? here.value)
  watch(ownPlace, () => here.value ?? locate())
  watch(isNavigating, locate)

  async function fetchRequests(run: Run) {
    const reply = await apiService.getHelpRequests({ status: 'active', limit: MOST_REQUESTS }, run)
    locate()
    return readHelpRequests(reply).filter(request => isOpen(request) && placeOfRequest(request))
  }

  function withDistance(request: HelpRequest): NearbyRequest {
    const place = placeOfRequest(request)
    return { ...request, distanceKm: here.value && place && distanceMeters(here.value, place) / 1000 }
  }
  const all = computed(() => toRaw(entries.value).map(withDistance).sort(nearestFirst))

  const { addNotification } = useRequestNotificationQueue()
  const user = useKnownUser()
  const minRating = ref(0)
  /** Whom the person may help. */
  const nearby = computed(() =>
    all.value.filter(request => {
      const rating = Number(request.user?.rating) || 0
      return request.user_id !== user.value?.id && (!rating || rating >= minRating.value)
    }),
  )

  function hearOfNew(event: unknown) {
    const [request] = readHelpRequests([asRecord(event).helpRequest])
    if (!request || !isOpen(request)) return
    locate()
    hear(requests => [
      { ...requests.find(({ id }) => id === request.id), ...request },
      ...requests.filter(({ id }) => id !== request.id),
    ])
    const announced = withDistance(request)
    if ((announced.distanceKm ?? Infinity) <= ANNOUNCED_KM) addNotification(announced)
  }
  function hearOfEnd(event: unknown) {
    const over = helpRequestIdOf(event)
    hear(requests => requests.filter(({ id }) => id !== over))
  }
  function hearOfChange(event: unknown) {
    const { status, helpRequest } = asRecord(event)
    // What is open again may not be in the list any more.
    if ((status ?? asRecord(helpRequest).status) === 'active') void reload()
    else hearOfEnd(event)
  }
  useSocketEvents({
    'helpRequest:created': hearOfNew,
    'helpRequest:accepted': hearOfEnd,
    'helpRequest:removed': hearOfEnd,
    'helpRequest:completed': hearOfEnd,
    'helpRequest:cancelled': hearOfEnd,
    'helpRequest:statusChanged': hearOfChange,
    'socket:connected': reload,
  })

  return { all, nearby, minRating, state, errorText, retry, reload }
}

function nearestFirst(one: NearbyRequest, other: NearbyRequest) {
  const way = ({ distanceKm }: NearbyRequest) => distanceKm ?? Infinity
  if (way(one) !== way(other)) return way(one) - way(other)
  return (other.created_at ?? '').localeCompare(one.created_at ?? '')
}
