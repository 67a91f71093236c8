import { computed, watch, type Ref } from 'vue'
import { asRecord } from '@/lib/unknown'
import { restOf, toLineMeters } from '../geometry'
import type { NavigationRoute } from '../route'
import { closuresOn, isConfirmed, ON_ROAD_METERS } from '../routing/routePenalties'

/** Where the road ahead is reported closed. */
export function useClosuresAhead(
  route: Readonly<Ref<NavigationRoute | null>>,
  remainingDistance: () => number | undefined,
) {
  const onRoute = computed(() => (route.value ? closuresOn(route.value.geometry) : []))
  const ahead = computed(() => {
    if (!route.value || !onRoute.value.length) return []
    const { geometry, distance } = route.value
    const driven = distance - (remainingDistance() ?? distance)
    // Beside the beginning of the rest also lies what the driver has just passed.
    return closuresOn(restOf(geometry, toLineMeters(route.value, driven) + ON_ROAD_METERS))
  })

  /** The route was chosen all the same: there is no better way, or the driver wants this one. */
  let accepted = new Set<unknown>()
  watch(
    route,
    route => {
      const known = (route?.communityHazards ?? []).map(hazard => asRecord(hazard).id)
      accepted = new Set([...known, ...onRoute.value.filter(isConfirmed).map(({ id }) => id)])
    },
    { flush: 'sync' },
  )

  return {
    isClosedAhead: computed(() => ahead.value.length > 0),
    /** Somebody has found the road closed since the route was built. */
    needsDetour: computed(() =>
      ahead.value.some(closure => isConfirmed(closure) && !accepted.has(closure.id)),
    ),
  }
}
