import { onScopeDispose, shallowRef, watch } from 'vue'
import { mergedReload } from '@/lib/mergedReload'
import { pause } from '@/lib/pause'
import { useLatest } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { logger } from '@/server/logger'
import { useMapStage } from '../mapStage'
import { useSettledView } from '../useSettledView'
import { boundsOf } from '../viewport'
import { fuelBoxes } from './fuelBoxes'
import { MOST_STATIONS, readFuelStations, type FuelStation } from './fuelStation'

/** Streets can be told apart from here on. */
const LEAST_ZOOM = 13
/** A map that follows somebody moves with every position; the stations in view hardly change in between. */
const FOLLOWING_REST_MS = 5000

/** The filling stations in view, as soon as the map is near enough. */
export function useFuelStations() {
  const { map, signedIn, followed } = useMapStage()
  const stations = shallowRef<FuelStation[]>([])
  const loading = useLatest()

  async function load() {
    const run = loading.start()
    // The map has gone while this waited for its turn.
    if (!run.current) return
    const isNear = signedIn.value && map.getZoom() >= LEAST_ZOOM
    const boxes = isNear ? fuelBoxes(boundsOf(map)) : []
    try {
      const replies = await Promise.all(boxes.map(box => apiService.getFuelStations(box, run)))
      const found = new Map(replies.flatMap(readFuelStations).map(station => [station.id, station]))
      if (run.current) stations.value = [...found.values()].slice(0, MOST_STATIONS)
    } catch (error) {
      if (!run.current) return
      logger.warn('No filling stations came', error)
      // Those of another view, or of an hour ago, would lead people astray.
      stations.value = []
    }
    if (followed.value && run.current) await pause(FOLLOWING_REST_MS, run.signal)
  }
  // A map that follows somebody moves all the time, and tells no start of it: then each load may finish.
  map.on('movestart', loading.end)
  onScopeDispose(() => map.off('movestart', loading.end))
  watch([useSettledView(), signedIn], mergedReload(load), { immediate: true })
  return stations
}
