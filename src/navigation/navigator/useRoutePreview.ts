import { computed, ref, shallowRef, type Ref } from 'vue'
import type { LatLon } from '@/lib/parseLatLon'
import { useLatest } from '@/lib/useLatest'
import type { LocationFix } from '@/location/locationFix'
import { isDisplayableLocation } from '@/location/locationUsagePolicy'
import { isCancellationError } from '@/server/api/requestErrors'
import { logger } from '@/server/logger'
import { useToast } from '@/shell/toasts/useToast'
import type { NavigationRoute } from '../route'
import { buildRouteAlternatives } from '../routing/buildRoutes'
import { pickQuickestRoute, pickShortestRoute } from '../routing/pickRoute'
import t from './navigatorTexts'
import { routingErrorText } from './routingErrorText'
import { findStartPosition } from './startPosition'

export interface NamedPlace extends LatLon {
  name: string
}
export type LabelledRoute = NavigationRoute & { label: string }

export function labelRoutes(routes: readonly NavigationRoute[]): LabelledRoute[] {
  const [fast, short] = [pickQuickestRoute(routes), pickShortestRoute(routes)]
  // With what is reported along it, a way may be the quickest and still show more minutes than another.
  const hasFewestMinutes = routes.every(({ duration }) => fast.duration <= duration)
  const labelOf = (route: NavigationRoute) => {
    if (route === fast) return t(route !== short && hasFewestMinutes ? 'faster' : 'best')
    return route === short ? t('shorter') : ''
  }
  return routes.map(route => ({ ...route, label: labelOf(route) }))
}

/** The ways to a place, to compare before setting off. */
export function useRoutePreview(fix: Ref<LocationFix | null>) {
  const toast = useToast()
  const building = useLatest()
  const isBuilding = ref(false)
  const avoidFerries = ref(false)
  /** Known from the first wish on, so that another wish about ferries can be looked up again. */
  const place = shallowRef<NamedPlace | null>(null)
  const routes = shallowRef<readonly LabelledRoute[]>([])
  const selectedIndex = ref(0)

  function end() {
    building.end()
    isBuilding.value = false
    place.value = null
    routes.value = []
  }

  async function show(to: NamedPlace) {
    end()
    const run = building.start()
    place.value = to
    isBuilding.value = true
    try {
      const from = await findStartPosition(fix, run)
      if (!run.current) return
      if (!from) return void toast.error(t('locationUnavailable'))
      if (!isDisplayableLocation(from)) return void toast.error(t('trustedLocationRequired'))
      const found = await buildRouteAlternatives(from, to, {
        avoidFerries: avoidFerries.value,
        signal: run.signal,
      })
      if (!run.current) return
      if (!found.length) {
        return void toast.error(t(avoidFerries.value ? 'noFerryRoute' : 'notFound'), t('notFoundTitle'))
      }
      selectedIndex.value = pickQuickestRoute(found).id
      routes.value = labelRoutes(found)
    } catch (error) {
      if (!run.current || isCancellationError(error)) return
      logger.warn('[Navigator] No routes to compare', error)
      toast.error(...routingErrorText(error))
    } finally {
      if (run.current) isBuilding.value = false
    }
  }

  function setAvoidFerries(avoid: boolean) {
    if (avoid === avoidFerries.value) return
    avoidFerries.value = avoid
    if (place.value) void show(place.value)
  }

  return {
    place,
    routes,
    selectedIndex,
    selected: computed(() => routes.value.find(({ id }) => id === selectedIndex.value)),
    avoidFerries,
    isBuilding,
    show,
    setAvoidFerries,
    end,
  }
}
