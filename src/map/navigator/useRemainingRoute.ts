import { shallowRef, watch, type Ref } from 'vue'
import type { NavigationPosition } from '@/navigation/navigationPosition'
import type { LatLonPair } from '@/navigation/route'

/** What is left of the route. At a crossing nobody takes the road that they came by for the one to go. */
export function useRemainingRoute(
  route: Readonly<Ref<readonly LatLonPair[] | undefined>>,
  position: Readonly<Ref<NavigationPosition | null>>,
) {
  const ahead = shallowRef<readonly LatLonPair[]>([])
  // At once: a position tells only where on the route of its time somebody is.
  watch(route, (line = []) => (ahead.value = line), { immediate: true, flush: 'sync' })
  watch(
    position,
    now => {
      const { displayLat, displayLon, routeSegmentIndex: segment, routeMatched = true } = now ?? {}
      if (!route.value || !routeMatched || typeof segment !== 'number') return
      const rest = route.value.slice(segment + 1)
      const [lat, lon] = ahead.value[0] ?? []
      // Whoever waits at a light needs no new pictures of the way.
      if (lat === displayLat && lon === displayLon && ahead.value.length === rest.length + 1) return
      ahead.value = [[displayLat!, displayLon!], ...rest]
    },
    { flush: 'sync' },
  )
  return ahead
}
