import { computed, ref, shallowRef, watch } from 'vue'
import { announceDriveEnd } from '@/navigation/navigator/announceDriveEnd'
import { useNavigatorStore } from '@/navigation/session/navigatorStore'
import type { HelpRequest } from '@/requests/helpRequest'
import { takeNavigationTarget } from '@/requests/steps/navigationTarget'
import { helpRequestIdOf } from '@/server/live/events'
import { useSocketEvents } from '@/server/live/useSocketEvents'

export interface ServedMap {
  flyTo(lat: number, lon: number, zoom?: number): void
  startNavigationToClient(request: HelpRequest, options: { isAsked: boolean }): Promise<boolean>
  stopNavigation(): void
}

const HERE_ZOOM = 14

/**
 * The request that the person is on the way to as its helper, and the navigation there. Whatever screen hands a request
 * over wants the navigation at once.
 */
export function useServedRequest(mapIsThere: Promise<ServedMap>) {
  const navigator = useNavigatorStore()
  const handedOver = takeNavigationTarget()
  const request = shallowRef<HelpRequest | null>(handedOver?.request ?? null)
  const isShown = ref(Boolean(handedOver))

  const isStarting = ref(false)
  const isNavigating = computed(
    () => isStarting.value || (request.value !== null && navigator.drive?.requestId === request.value.id),
  )
  // Also when they are there: somebody may have put the card away to see more of the road.
  watch(
    isNavigating,
    () => (isShown.value = Boolean(request.value && !request.value.notified_helper_arrived)),
  )

  async function startNavigation(options: { isAsked: boolean }) {
    isStarting.value = true
    const map = await mapIsThere
    if (request.value) await map.startNavigationToClient(request.value, options)
    isStarting.value = false
  }
  async function stopNavigation() {
    if (isNavigating.value) (await mapIsThere).stopNavigation()
  }
  if (handedOver) {
    const { currentLat: lat, currentLon: lon } = handedOver
    if (lat && lon) void mapIsThere.then(map => map.flyTo(lat, lon, HERE_ZOOM))
    void startNavigation({ isAsked: false })
  }

  function end(id?: string, isWritten = false) {
    if (!request.value || request.value.id !== id) return
    if (!request.value.notified_helper_arrived) void announceDriveEnd('over', { isWritten })
    request.value = null
    isShown.value = false
  }
  const hearEnd = (event: unknown) => end(helpRequestIdOf(event))
  useSocketEvents({
    'helpRequest:completed': hearEnd,
    // Any screen says in writing that it is cancelled, and why.
    'helpRequest:cancelled': event => end(helpRequestIdOf(event), true),
    'helpRequest:expired': hearEnd,
  })

  return {
    request,
    isShown,
    isStarting,
    isNavigating,
    showRoute: () => startNavigation({ isAsked: true }),
    stopNavigation,
    end,
  }
}
export type ServedRequestState = ReturnType<typeof useServedRequest>
