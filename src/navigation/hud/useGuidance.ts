import { computed, onMounted, onScopeDispose, ref, shallowRef, watch } from 'vue'
import type { LatLon } from '@/lib/parseLatLon'
import { useLatest, type Run } from '@/lib/useLatest'
import { useNow } from '@/lib/useNow'
import { isServerUsableLocation } from '@/location/locationUsagePolicy'
import { navigationService } from '../engine/navigationService'
import type { NavigationCallbacks, NavigationUpdate, RoutingOriginOptions } from '../engine/navigationTypes'
import { untrustedOriginError } from '../engine/routingOrigin'
import { normalizeHeading } from '../geometry'
import { paceOf, type NavigationPosition } from '../navigationPosition'
import type { RestorableRoute, RouteReason } from '../navigator/drive'
import type { NavigationRoute, RouteStep } from '../route'
import { isRecoverableNavigationRouteError } from '../routing/buildRoutes'
import { restoreRouteProgress } from '../session/restoreRouteProgress'
import { firstAnnouncementMeters } from '../voice/announcements'
import { toPreciseOriginOptions, toStartOriginOptions } from './originOptions'
import { smoothSpeedSample, type SpeedSample } from './smoothSpeedSample'
import { useClosuresAhead } from './useClosuresAhead'

export interface GuidanceProps {
  destination: LatLon
  currentPosition: NavigationPosition | null
  avoidFerries?: boolean
  restoreCandidate?: RestorableRoute | null
}

interface GuidanceEvents {
  routeBuilt(route: NavigationRoute, why: { reason: RouteReason }): void
  routeError(error: unknown): void
  arrived(): void
}

/** What the driver needs to know of the way ahead. */
type Progress = Pick<
  NavigationUpdate,
  'currentStep' | 'distanceToManeuver' | 'hasLeft' | 'remainingDistance' | 'remainingDuration'
>

/** One rough position is soon followed by a better one. */
const ROUGH_MS = 10_000

/** Guides somebody to their destination for as long as the component lives: it starts the engine and feeds it. */
export function useGuidance(props: GuidanceProps, events: GuidanceEvents) {
  const route = shallowRef<NavigationRoute | null>(null)
  const progress = shallowRef<Progress | null>(null)
  const speed = shallowRef<SpeedSample | null>(null)
  /** Why another route is being looked for now. */
  const recalculating = ref<'recalculating' | 'closedAhead' | null>(null)
  /** How the way around a closed road compares with the way through it. */
  const detour = shallowRef<{ seconds: number; since: number } | null>(null)
  const closures = useClosuresAhead(route, () => progress.value?.remainingDistance)
  const starts = useLatest()
  /** Since when every measured position has been too rough for a new route. */
  const roughSince = ref<number | null>(null)

  const callbacks: NavigationCallbacks = {
    onUpdate: update => (progress.value = update),
    onArrival: events.arrived,
    onRouteRebuilt: (route, { reason }) => takeRoute(route, reason),
  }

  function takeRoute(taken: NavigationRoute, reason: RouteReason) {
    const before = closures.isClosedAhead.value ? progress.value : null
    route.value = taken
    const [first] = taken.steps
    // The engine has told already where on the route a saved one goes on.
    if (reason !== 'cold_restore')
      progress.value = first
        ? {
            currentStep: first,
            distanceToManeuver: first.distance,
            remainingDistance: taken.distance,
            remainingDuration: taken.duration,
          }
        : null
    const isAround = before && !closures.isClosedAhead.value
    if (isAround) detour.value = { seconds: taken.duration - before.remainingDuration, since: Date.now() }
    events.routeBuilt(taken, { reason })
  }

  async function start() {
    const run = starts.start()
    route.value = progress.value = detour.value = null
    try {
      const { built, reason } = await beginRoute(run)
      if (!run.current || !built) return
      takeRoute(built, reason)
    } catch (error) {
      if (run.current) events.routeError(error)
    }
  }

  async function beginRoute(run: Run): Promise<{ built: NavigationRoute | null; reason: RouteReason }> {
    const { destination, currentPosition, restoreCandidate: saved, avoidFerries } = props
    const originOptions = toStartOriginOptions(currentPosition)
    if (!currentPosition || !originOptions) throw untrustedOriginError('построения маршрута')
    if (saved && !saved.fallbackOnly) return resume(saved, currentPosition, originOptions)
    try {
      const options = { ...originOptions, avoidFerries: saved ? saved.route.avoidFerries : avoidFerries }
      const start = navigationService.startNavigation(currentPosition, destination, callbacks, options)
      return { built: await start, reason: 'initial' }
    } catch (error) {
      if (!saved || !run.current || !isRecoverableNavigationRouteError(error)) throw error
      return resumeWithoutNetwork(saved, error)
    }
  }

  function resume(saved: RestorableRoute, position: NavigationPosition, originOptions: RoutingOriginOptions) {
    const built = navigationService.resumeNavigationFromCachedRoute(
      position,
      props.destination,
      saved.route,
      callbacks,
      {
        ...originOptions,
        currentStepIndex: saved.currentStepIndex,
        speedKmh: 3.6 * (position.speed ?? 0),
        heading: normalizeHeading(position.heading),
      },
    )
    return { built, reason: 'cold_restore' as const }
  }

  /** The driver may have gone on while a new route was asked for. */
  function resumeWithoutNetwork(saved: RestorableRoute, failure: unknown) {
    const position = props.currentPosition
    const originOptions = toPreciseOriginOptions(position)
    if (!position || !originOptions) throw failure
    const found = restoreRouteProgress(saved.route, position)
    if (!found) throw failure
    return resume({ ...saved, ...found }, position, originOptions)
  }

  function follow(position: NavigationPosition | null) {
    if (position?.isPredicted || position?.source === 'prediction') {
      // The sign goes on with the map.
      progress.value = navigationService.foresee() ?? progress.value
      return
    }
    if (!position || position.isStale || !isServerUsableLocation(position)) {
      speed.value = null
      return
    }
    speed.value = smoothSpeedSample(speed.value, position)
    if (speed.value) navigationService.updateUserSpeed(speed.value.kmh)
    navigationService.updateGpsSignalData(position.accuracy, position.source)

    const originOptions = toPreciseOriginOptions(position)
    roughSince.value = originOptions ? null : (roughSince.value ?? Date.now())
    if (!recalculating.value) {
      if (navigationService.checkRouteDeviation(position))
        void recalculate(position, originOptions, 'recalculating')
      else if (closures.needsDetour.value) void recalculate(position, originOptions, 'closedAhead')
    }
    // Also off the route: the engine has to know that the signal is there.
    navigationService.updatePosition(
      position.lat,
      position.lon,
      speed.value?.kmh,
      normalizeHeading(position.heading),
      { ...originOptions, allowArrival: Boolean(originOptions) },
    )
  }

  async function recalculate(
    { lat, lon }: LatLon,
    originOptions: RoutingOriginOptions | null,
    why: 'recalculating' | 'closedAhead',
  ) {
    recalculating.value = why
    await navigationService.autoRecalculateRoute(lat, lon, originOptions ?? {}, why)
    recalculating.value = null
  }

  /** Those to choose from before the next turn, from its first announcement on, however the speed changes then. */
  const lanes = computed<RouteStep['lanes']>(before => {
    const { currentStep, distanceToManeuver = Infinity } = progress.value ?? {}
    const kmh = props.currentPosition ? 3.6 * paceOf(props.currentPosition) : 0
    const isAnnounced = currentStep?.lanes === before || distanceToManeuver <= firstAnnouncementMeters(kmh)
    return isAnnounced ? currentStep?.lanes : undefined
  })

  const now = useNow(500)
  const hasSignal = computed(() => {
    const isLost = Boolean(route.value) && now.value > 0 && navigationService.getGPSStatus().status === 'lost'
    // A browser is silent about whoever stands still.
    const { currentPosition } = props
    return !isLost || ((currentPosition?.speed ?? 0) < 0.5 && isServerUsableLocation(currentPosition))
  })

  const isRough = computed(
    () => Boolean(route.value) && now.value - (roughSince.value ?? Infinity) > ROUGH_MS,
  )

  onMounted(start)
  watch(() => props.destination, start)
  watch([() => props.currentPosition, closures.needsDetour], ([position]) => follow(position))
  onScopeDispose(() => navigationService.stopNavigation())

  return {
    route,
    progress,
    lanes,
    speed,
    // Also where no search can begin: without a line, or right after another.
    recalculating: computed(() => (progress.value?.hasLeft ? 'recalculating' : recalculating.value)),
    detour,
    isClosedAhead: closures.isClosedAhead,
    hasSignal,
    isRough,
    now,
  }
}
