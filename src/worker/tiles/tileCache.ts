import { pause } from '@/lib/pause'
import { TILES_CACHE_NAME } from '@/map/tiles/offline/cacheNames'
import type { TileCacheStats } from '@/map/tiles/offline/tileCacheStats'
import { logger } from '@/server/logger'
import { isMapTile } from './isMapTile'
import { TILES_CACHE_MAX_SIZE, tilesToDrop } from './tilesToDrop'

const DAY_MS = 86_400_000
const USUAL_KILOBYTES = 15
/** Room is made now and then, not for each new picture. */
const TRIMMED_HOW_OFTEN = 0.02
const PREFETCHED = { most: 200, atOnce: 10, pauseMs: 50 }

/** When pictures were last shown, since the browser has started this worker. */
const tileAccessTimes = new Map<string, number>()

const openCache = () => caches.open(TILES_CACHE_NAME)

function trackTileAccess(address: string) {
  const now = Date.now()
  tileAccessTimes.set(address, now)
  if (tileAccessTimes.size <= 1.5 * TILES_CACHE_MAX_SIZE) return
  for (const [address, seen] of tileAccessTimes) if (now - seen > DAY_MS) tileAccessTimes.delete(address)
}

/** Makes room when there are too many pictures. */
export async function cleanupTilesCache(options?: { aggressive?: boolean }) {
  try {
    const cache = await openCache()
    const kept = (await cache.keys()).map(({ url }) => url)
    const dropped = tilesToDrop(kept, tileAccessTimes, options)
    await Promise.all(dropped.map(address => cache.delete(address)))
    for (const address of dropped) tileAccessTimes.delete(address)
  } catch (error) {
    logger.warn('[SW] Tile cache was not trimmed:', error)
  }
}

/** What the device has of a picture. A storage that fails costs nobody the map. */
const findTile = (address: string) =>
  openCache()
    .then(cache => cache.match(address, { ignoreVary: true }))
    .catch(() => undefined)

async function keepTile(address: string, response: Response) {
  try {
    await (await openCache()).put(address, response)
  } catch (error) {
    logger.warn('[SW] Tile was not kept:', error)
  }
}

/** A server or a network may answer with a page of its own instead. */
const isPicture = ({ ok, headers }: Response) => ok && headers.get('Content-Type')?.startsWith('image/')

async function fetchTile(event: FetchEvent) {
  const response = await fetch(event.request)
  if (isPicture(response)) event.waitUntil(keepTile(event.request.url, response.clone()))
  return response
}

/** A map can do without a picture while the device is offline: the place stays empty. */
const emptyTile = () => {
  const picture =
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAQAAAC1HAwCAAAAC0lEQVR42mNkYAAAAAYAAjCB0C8AAAAASUVORK5CYII='
  const bytes = Uint8Array.from(atob(picture), letter => letter.charCodeAt(0))
  return new Response(bytes, { headers: { 'Content-Type': 'image/png' } })
}

/** Gives the map what the device has at once, and brings it up to date for the next time. */
export async function serveTile(event: FetchEvent): Promise<Response> {
  const { url } = event.request
  const kept = await findTile(url)
  if (kept) {
    trackTileAccess(url)
    event.waitUntil(fetchTile(event).catch(() => {}))
    return kept
  }
  try {
    const response = await fetchTile(event)
    if (response.ok) {
      trackTileAccess(url)
      if (Math.random() < TRIMMED_HOW_OFTEN) event.waitUntil(cleanupTilesCache())
    }
    return response
  } catch {
    logger.warn('[SW] Tile fetch failed:', url)
    // With a network the map must hear of it: it may have other pictures to show.
    return navigator.onLine ? Response.error() : emptyTile()
  }
}

/** Fetches pictures before anybody looks at them. */
export async function prefetchTileUrls(addresses: unknown) {
  const isSafe = (address: unknown): address is string =>
    typeof address === 'string' &&
    ['https://', `${location.origin}/`].some(start => address.startsWith(start))
  const given = Array.isArray(addresses) ? [...new Set<unknown>(addresses)] : []
  const wanted = given.filter(isSafe).filter(isMapTile).slice(0, PREFETCHED.most)

  const cache = await openCache()
  async function prefetch(address: string) {
    if (await cache.match(address, { ignoreVary: true })) return
    const response = await fetch(address, { mode: 'cors', cache: 'force-cache' })
    if (isPicture(response)) await cache.put(address, response)
  }
  while (wanted.length) {
    await Promise.allSettled(wanted.splice(0, PREFETCHED.atOnce).map(prefetch))
    if (wanted.length) await pause(PREFETCHED.pauseMs)
  }
  await cleanupTilesCache()
}

export async function getCacheStats(): Promise<TileCacheStats | { error: string }> {
  try {
    const { length } = await (await openCache()).keys()
    return {
      tilesCount: length,
      maxTiles: TILES_CACHE_MAX_SIZE,
      estimatedSizeMB: ((length * USUAL_KILOBYTES) / 1024).toFixed(1),
      cacheVersion: TILES_CACHE_NAME,
    }
  } catch (error) {
    return { error: String((error as Error | null)?.message ?? error) }
  }
}

export async function clearTileCache() {
  await caches.delete(TILES_CACHE_NAME)
  tileAccessTimes.clear()
}
