import type { ErrorEvent, Map, Tile } from 'maplibre-gl'
import { onScopeDispose } from 'vue'
import { logger } from '@/server/logger'
import { OWN_VECTOR_SOURCE_ID } from './basemap/ownVectorStyle'

const ERRORS_BORNE = 3
const AGAIN_AFTER_MS = 4000

/** Sees to it that drivers have ground to drive on: what a bad line has lost is asked for again. */
export function retryFailedTiles(map: Map, onManyErrors: () => void) {
  let hasTiles = false
  let errors = 0
  const timers = new Set<ReturnType<typeof setTimeout>>()
  onScopeDispose(() => timers.forEach(clearTimeout))

  map.on('sourcedata', ({ tile }) => (hasTiles ||= Boolean(tile)))
  map.on('error', ({ error, sourceId, tile }: ErrorEvent & { sourceId?: string; tile?: Tile }) => {
    if (!errors++) logger.warn('[NavigationCamera] Recoverable map resource error observed', error)
    if (errors === ERRORS_BORNE && !hasTiles) return onManyErrors()
    if (!tile || !sourceId) return
    const timer = setTimeout(() => {
      timers.delete(timer)
      if (tile.state === 'errored') map.refreshTiles(sourceId, [tile.tileID.canonical])
    }, AGAIN_AFTER_MS)
    timers.add(timer)
  })

  /** Whether there is anything to see. In the vector map a missing tile counts as loaded. */
  const hasGround = () =>
    hasTiles &&
    (!map.getSource(OWN_VECTOR_SOURCE_ID) ||
      ['earth', 'water', 'roads'].some(
        sourceLayer => map.querySourceFeatures(OWN_VECTOR_SOURCE_ID, { sourceLayer }).length,
      ))
  return { hasGround }
}
