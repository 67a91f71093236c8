import { computed, ref, shallowReadonly, shallowRef, watch } from 'vue'
import { mergedReload } from '@/lib/mergedReload'
import { useLatest } from '@/lib/useLatest'
import { useNavigatorStore } from '@/navigation/session/navigatorStore'
import type { HelpRequest } from '@/requests/helpRequest'
import helping from '@/requests/helping/helpingTexts'
import { takeNavigationTarget } from '@/requests/helping/navigationTarget'
import { isDriving, resumePositions, takeRouteStep } from '@/requests/helping/routeSteps'
import { fetchMyResponses } from '@/requests/helping/useMyResponses'
import { helpRequestIdOf } from '@/server/live/events'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { logger } from '@/server/logger'
import { keepUpToDate } from '@/shell/loading/keepUpToDate'
import { failureText } from '@/shell/loading/replies'
import { useToast } from '@/shell/toasts/useToast'
import { placeOfRequest } from '../requests/mapRequest'
import t from './servedTexts'

export interface ServedMap {
  flyTo(lat: number, lon: number, zoom?: number): void
  startNavigationToClient(request: HelpRequest): Promise<boolean>
  stopNavigation(): void
}

const HERE_ZOOM = 14

/**
 * The request that the person is on the way to as its helper. Another screen hands it over, and the navigator starts;
 * after a reload the service still knows it.
 */
export function useServedRequest(mapIsThere: Promise<ServedMap>) {
  const toast = useToast()
  const navigator = useNavigatorStore()
  const handedOver = takeNavigationTarget()
  const request = shallowRef<HelpRequest | null>(handedOver?.request ?? null)
  const isShown = ref(Boolean(handedOver))
  const isStarting = ref(false)
  /** The step that is being reported. */
  const reporting = ref<'arrived' | 'workDone' | null>(null)
  const isArrivalOpen = ref(false)

  const isNavigating = computed(() => {
    const place = request.value && placeOfRequest(request.value)
    const { destination } = navigator
    const isGuided = place && destination?.lat === place.lat && destination.lon === place.lon
    return isStarting.value || Boolean(isGuided)
  })
  watch(isNavigating, now => now && (isShown.value = true))

  async function startNavigation() {
    isStarting.value = true
    const map = await mapIsThere
    const isStarted = request.value && (await map.startNavigationToClient(request.value))
    isStarting.value = false
    return Boolean(isStarted)
  }
  async function showRoute() {
    if (!(await startNavigation())) toast.error(t('routeUnavailable'))
  }
  if (handedOver) {
    const { currentLat: lat, currentLon: lon } = handedOver
    if (lat && lon) void mapIsThere.then(map => map.flyTo(lat, lon, HERE_ZOOM))
    void startNavigation()
  }

  function end(id: string | undefined) {
    if (request.value?.id !== id) return
    request.value = null
    isShown.value = isArrivalOpen.value = false
  }

  /** Once, whoever tells it first: the reply to the helper's own report, or the live connection. */
  async function finishDrive(id: string) {
    if (request.value?.id !== id || request.value.notified_helper_arrived) return
    isArrivalOpen.value = isNavigating.value || reporting.value === 'arrived'
    request.value = { ...request.value, notified_helper_arrived: true }
    isShown.value = false
    const map = await mapIsThere
    map.stopNavigation()
  }
  async function markArrived() {
    const { id } = request.value!
    reporting.value = 'arrived'
    try {
      await takeRouteStep('arrived', id)
    } catch (error) {
      logger.warn('The arrival could not be reported', error)
      toast.error(failureText(error, helping('arrivalError')))
    }
    void finishDrive(id)
    reporting.value = null
  }
  async function completeRequest() {
    const { id } = request.value!
    reporting.value = 'workDone'
    try {
      await takeRouteStep('workDone', id)
      end(id)
      toast.success(t('workDone'), t('workDoneTitle'))
    } catch (error) {
      logger.warn('The end of the work could not be reported', error)
      toast.error(t('workDoneError'), t('errorTitle'))
    }
    reporting.value = null
  }

  const loading = useLatest()
  /** Only as the map opens: a drive that shows up later is one with another device. */
  let mayDriveHere = true
  async function load() {
    if (!request.value && !mayDriveHere) return
    const run = loading.start()
    const responses = await fetchMyResponses(run).catch(() => null)
    if (!responses || !run.current || isArrivalOpen.value) return
    const drives = responses.filter(isDriving).map(response => response.helpRequest)
    const served = request.value?.id
    const drive = served ? drives.find(({ id }) => id === served) : drives[0]
    if (drive) {
      request.value = drive
      if (mayDriveHere) void resumePositions(drive.id)
    } else if (served) {
      // Nobody could hear of its end.
      if (isNavigating.value) (await mapIsThere).stopNavigation()
      end(served)
    }
    mayDriveHere = false
  }
  const reload = mergedReload(load)
  keepUpToDate(reload)

  const endOf = (event: unknown) => end(helpRequestIdOf(event))
  useSocketEvents({
    'helper:arrived_self': event => finishDrive(helpRequestIdOf(event) ?? ''),
    'helpRequest:completed': endOf,
    'helpRequest:cancelled': endOf,
    'helpRequest:expired': endOf,
    'socket:connected': reload,
  })
  void reload()

  return {
    request: shallowReadonly(request),
    isShown,
    isNavigating,
    reporting,
    isArrivalOpen,
    showRoute,
    markArrived,
    completeRequest,
    end,
  }
}
