/*
 * Answers how full the tile cache is, from whichever side keeps it. In the native shell it
 * corrects the index against storage, waits for the queued changes and then counts; in a browser
 * it asks the service worker over a message channel. What can't be answered comes back as an error
 * text.
 */
import { isNativeShell } from '@/lib/nativeShell'
import { withDeadline } from '@/lib/withDeadline'
import { NATIVE_TILES_CACHE_NAME } from './cacheNames'
import { canKeepTiles, correctTileIndexOnce, settled } from './tileCache'
import { keptTiles, OFFLINE_TILE_LIMITS, totalBytes } from './tileIndex'

/** How many pictures of the map the device has, or why that isn't known. */
export interface TileCacheStats {
  tilesCount: number
  maxTiles: number
  /**
   * An estimate, because pictures nobody has measured count with a usual size.
   */
  estimatedSizeMB: string
  cacheVersion: string
}
type Answer = TileCacheStats | { error: string }

export async function getTileCacheStats(): Promise<Answer> {
  if (!isNativeShell()) return askWorker()
  if (!canKeepTiles()) return { error: 'Cache API unavailable' }
  await correctTileIndexOnce()
  // Pictures still being stored or dropped would otherwise be missed or counted too many.
  await settled()
  const megabytes = totalBytes(keptTiles().values()) / 1024 / 1024
  return {
    tilesCount: keptTiles().size,
    maxTiles: OFFLINE_TILE_LIMITS.tiles,
    estimatedSizeMB: megabytes.toFixed(1),
    cacheVersion: NATIVE_TILES_CACHE_NAME,
  }
}

/** In a browser the service worker keeps them. */
async function askWorker(): Promise<Answer> {
  const worker = navigator.serviceWorker?.controller
  if (!worker) return { error: 'No service worker' }
  // The worker gets one end of a channel made for this question, so its reply can't be mixed up
  // with other messages.
  const { port1, port2 } = new MessageChannel()
  const answer = new Promise<Answer>(resolve => (port1.onmessage = ({ data }) => resolve(data)))
  worker.postMessage({ type: 'GET_CACHE_STATS' }, [port2])
  // A worker that doesn't answer within three seconds yields an error, and the port is closed
  // either way.
  return withDeadline(3000, () => answer)
    .catch(() => ({ error: 'Timeout' }))
    .finally(() => port1.close())
}
