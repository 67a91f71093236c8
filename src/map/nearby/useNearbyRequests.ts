import { computed, ref, shallowRef, toRaw, watch } from 'vue'
import { distanceMeters } from '@/lib/distanceMeters'
import type { LatLon } from '@/lib/parseLatLon'
import { asRecord } from '@/lib/unknown'
import type { Run } from '@/lib/useLatest'
import { isRoughFix } from '@/location/locationFix'
import { smartGeolocation } from '@/location/smartGeolocation'
import type { HelpRequest } from '@/requests/helpRequest'
import { readHelpRequests } from '@/requests/helpRequestContract'
import { apiService } from '@/server/api/apiService'
import { useKnownUser } from '@/server/auth/useKnownUser'
import { createRequestEndHandlers, helpRequestIdOf } from '@/server/live/events'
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

/** Whoever is so near is asked at once. */
const ANNOUNCED_KM = 5
/** So far somebody drives before all distances are taken anew. */
const ELSEWHERE_METERS = 500

const isOpen = ({ status }: HelpRequest) =>
  ['active', 'accepted', 'in_progress', 'pending_acceptance'].includes(status)

/** All who need help now, the nearest first once the map knows where the person is. */
export function useNearbyRequests(
  ownPlace: () => LatLon | null,
  /** Others see the new requests in the list, and aren't asked. */
  isFree: () => boolean,
) {
  const { entries, state, errorText, retry, reload, hear } = useOwnList(fetchRequests, {
    fallback: () => t('requests.loadError'),
  })

  /** Taken anew only now and then: nobody can press a row that moves with every metre. */
  const here = shallowRef<LatLon | null>(null)
  /** Phones first tell a place that may be kilometres off, and the right one soon after. */
  let isRough = true
  function locate() {
    here.value = ownPlace() ?? here.value
    isRough = !here.value || isRoughFix(smartGeolocation.getLastPosition())
  }
  watch(ownPlace, place => {
    // A phone that has lost its satellites may still be where it was.
    const elsewhere = Math.max(ELSEWHERE_METERS, smartGeolocation.getLastPosition()?.accuracy ?? 0)
    const isElsewhere = place && here.value && distanceMeters(here.value, place) > elsewhere
    if (isRough || isElsewhere) locate()
  })
  watch(isNavigating, locate)

  async function fetchRequests(run: Run) {
    // The nearest may be among the oldest: the service gives as many as it can.
    const reply = await apiService.getHelpRequests({ status: 'active' }, run)
    locate()
    const requests = readHelpRequests(reply).filter(request => isOpen(request) && placeOfRequest(request))
    findNews(requests)
    return requests
  }

  /** Who has asked for help since the list was there. They are announced once it is known how far away they are. */
  const news = new Set<string>()
  let newest: string | undefined
  /** Nobody tells of what happens while there is no live connection, and the next list brings it. */
  function findNews(requests: HelpRequest[]) {
    const since = newest
    newest ??= ''
    for (const { id, created_at } of requests) {
      const time = created_at ?? ''
      if (since !== undefined && time > since) news.add(id)
      if (time > newest) newest = time
    }
  }

  function withDistance<Request extends HelpRequest>(request: Request) {
    const place = placeOfRequest(request)
    return { ...request, distanceKm: here.value && place && distanceMeters(here.value, place) / 1000 }
  }
  const all = computed(() => toRaw(entries.value).map(withDistance).sort(nearestFirst))

  const user = useKnownUser()
  /** Whom the person may help. */
  const others = computed(() => all.value.filter(({ user_id }) => user_id !== user.value?.id))
  const minRating = ref(0)
  const nearby = computed(() =>
    others.value.filter(({ user }) => {
      const rating = Number(user?.rating) || 0
      return !rating || rating >= minRating.value
    }),
  )

  const { addNotification, keepNotifications, closeNotification } = useRequestNotificationQueue()
  watch(others, requests => {
    keepNotifications(({ id }) => requests.some(request => request.id === id))
    for (const request of requests) {
      const isAnnounced = request.distanceKm !== null && news.delete(request.id)
      if (isAnnounced && isFree() && request.distanceKm! <= ANNOUNCED_KM) addNotification(request)
    }
  })

  function hearOfNew(event: unknown) {
    const told = asRecord(asRecord(event).helpRequest)
    // It may say less than is known already.
    const known = toRaw(entries.value).find(({ id }) => id === told.id)
    const [request] = readHelpRequests([{ ...known, ...told }])
    if (!request || !isOpen(request)) return
    locate()
    news.add(request.id)
    hear(requests => [request, ...requests.filter(({ id }) => id !== request.id)])
  }
  function leaveOut(event: unknown) {
    const told = helpRequestIdOf(event)
    hear(requests => requests.filter(({ id }) => id !== told))
  }
  function hearOfEnd(event: unknown) {
    closeNotification(helpRequestIdOf(event))
    leaveOut(event)
  }
  function hearOfChange(event: unknown) {
    const { status, helpRequest } = asRecord(event)
    // What is open again may not be in the list any more.
    if (String(status ?? asRecord(helpRequest).status).toLowerCase() === 'active') void reload()
    else hearOfEnd(event)
  }
  useSocketEvents({
    'helpRequest:created': hearOfNew,
    // The person themselves has been chosen, after an offer from another device.
    response_accepted: leaveOut,
    'helpRequest:accepted': hearOfEnd,
    'helpRequest:removed': hearOfEnd,
    ...createRequestEndHandlers(hearOfEnd),
    'helpRequest:statusChanged': hearOfChange,
    // Only the author hears of the offers for a request.
    new_response: reload,
    'response:cancelled': reload,
    'socket:connected': reload,
  })

  return { all, nearby, minRating, state, errorText, retry, reload, withDistance }
}

function nearestFirst(one: NearbyRequest, other: NearbyRequest) {
  const way = ({ distanceKm }: NearbyRequest) => distanceKm ?? Infinity
  if (way(one) !== way(other)) return way(one) - way(other)
  return (other.created_at ?? '').localeCompare(one.created_at ?? '')
}
