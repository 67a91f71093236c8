/*
 * Turns a place or a route into a list of tile addresses and hands it to whatever can keep the
 * pictures. The prefetch functions remember what was last asked for and skip a repeat that comes
 * too soon. In the native shell the list goes through fetchAll into the tile cache; in a browser,
 * a route goes to the service worker or, without one, is loaded as plain images. usePrefetchAround
 * calls prefetchAround once the map has come to rest.
 */
import { CRS, latLng, type Map } from 'leaflet'
import { onScopeDispose } from 'vue'
import { distanceMeters } from '@/lib/distanceMeters'
import { limit } from '@/lib/limit'
import { isNativeShell } from '@/lib/nativeShell'
import type { LatLon } from '@/lib/parseLatLon'
import { pause } from '@/lib/pause'
import { useLatest, type Run } from '@/lib/useLatest'
import { samplesAlong, toLatLon } from '@/navigation/geometry'
import type { LatLonPair } from '@/navigation/route'
import type { MapTheme } from '../mapThemes'
import { tileAddress } from '../tileAddress'
import { canKeepTiles, tileCacheFirst } from './tileCache'

/* Fetches pictures of the map before anybody looks at them, where their owner allows it. */

const AT_ONCE = 4
/**
 * The surroundings are due again after 2 km, after five minutes or with another theme; the same
 * route after two minutes.
 */
const AGAIN = { metres: 2000, afterMs: 300_000, routeAfterMs: 120_000 }

/** How many tiles in each direction belong to the surroundings, by zoom. */
const SURROUNDINGS = { 12: 1, 13: 1, 14: 1, 15: 1, 16: 2, 17: 3, 18: 4 }

/**
 * Leaflet gives the place in pixels of the whole world at this zoom, and a tile is 256 pixels
 * wide, so dividing and rounding down gives column and row.
 */
function tileAt({ lat, lon }: LatLon, z: number) {
  const { x, y } = CRS.EPSG3857.latLngToPoint(latLng(lat, lon), z)
  return { z, x: Math.floor(x / 256), y: Math.floor(y / 256) }
}

/**
 * Rows beyond the poles have no address and fall out. The set removes duplicates but keeps the
 * first of each, so the order of the tiles survives.
 */
function addresses({ url }: MapTheme, tiles: { z: number; x: number; y: number }[]) {
  const found = tiles.map(tile => tileAddress(url, tile)).filter(address => address !== null)
  return [...new Set(found)]
}

/** From near to far, and from afar to near. */
export function tilesAround(theme: MapTheme, place: LatLon): string[] {
  if (!theme.allowPrefetch) return []
  // Integer keys are walked in ascending order, so the list begins with zoom 12 whatever order
  // they are written in.
  const tiles = Object.entries(SURROUNDINGS).flatMap(([zoom, radius]) => {
    const { z, x, y } = tileAt(place, Number(zoom))
    const steps = Array.from({ length: 2 * radius + 1 }, (_, step) => step - radius)
    // The larger of the two distances numbers the square ring around the middle: 0 is the tile
    // itself, 1 its eight neighbours. Sorting by it puts the middle first, should the run be cut
    // short.
    const ring = ({ dx, dy }: { dx: number; dy: number }) => Math.max(Math.abs(dx), Math.abs(dy))
    return steps
      .flatMap(dx => steps.map(dy => ({ dx, dy })))
      .sort((one, other) => ring(one) - ring(other))
      .map(({ dx, dy }) => ({ z, x: x + dx, y: y + dy }))
  })
  return addresses(theme, tiles)
}

/**
 * The budget for a whole route, shared among the zooms and the five tiles of each cross.
 */
const MOST_ALONG_ROUTE = 120
const CROSS = [
  [0, 0],
  [1, 0],
  [-1, 0],
  [0, 1],
  [0, -1],
] as const

/** For the map as it is while driving, and one step nearer. */
export function tilesAlongRoute(theme: MapTheme, route: readonly LatLonPair[], zoom = 16): string[] {
  if (!theme.allowPrefetch || route.length < 2) return []
  const nearest = limit(Math.trunc(zoom), 12, 18)
  const zooms = nearest < 18 ? [nearest, nearest + 1] : [nearest]
  // With two zooms this is 120 / 5 / 2 - 1 = 11, with zoom 18 alone 120 / 5 - 1 = 23.
  const samples = MOST_ALONG_ROUTE / CROSS.length / zooms.length - 1
  const tiles = samplesAlong(route, samples).flatMap(point =>
    zooms.flatMap(z => {
      const { x, y } = tileAt(toLatLon(point), z)
      return CROSS.map(([dx, dy]) => ({ z, x: x + dx, y: y + dy }))
    }),
  )
  return addresses(theme, tiles)
}

/** Whether the run came to its end. Single pictures may be missing. */
async function fetchAll(wanted: string[], run: Run) {
  if (!canKeepTiles()) return false
  // A copy, because the workers empty it and the caller's list must stay whole.
  const left = [...wanted]
  async function work() {
    // All workers take from the one list. Taking is synchronous, so no two get the same address,
    // and each stops before its next picture once the run is no longer current.
    for (let next = left.shift(); next && run.current; next = left.shift()) {
      // A failure is swallowed here, or it would end the worker and reject the whole run.
      await tileCacheFirst(next, run.signal).catch(() => {})
    }
  }
  await Promise.all(Array.from({ length: AT_ONCE }, work))
  return run.current
}

const surroundings = useLatest()
let lastAround: { theme: string; place: LatLon; at: number } | undefined

export async function prefetchAround(theme: MapTheme, place: LatLon, { force = false } = {}) {
  if (!isNativeShell() || !theme.allowPrefetch) return false
  const isKnown =
    lastAround?.theme === theme.id &&
    distanceMeters(lastAround.place, place) < AGAIN.metres &&
    Date.now() - lastAround.at < AGAIN.afterMs
  if (isKnown && !force) return false
  // Noted before the fetching begins, so that calls made meanwhile already find the place known.
  lastAround = { theme: theme.id, place, at: Date.now() }
  return fetchAll(tilesAround(theme, place), surroundings.start())
}

const routes = useLatest()
let lastRoute: { key: string; at: number } | undefined

/** Whether there is anything to fetch for this route. */
export function prefetchRoute(theme: MapTheme, route: readonly LatLonPair[], zoom?: number): boolean {
  // A route is recognised by its theme, zoom, number of points and two ends, which keeps the key
  // short for long routes.
  const key = JSON.stringify([theme.id, zoom, route.length, route[0], route.at(-1)])
  const isKnown = lastRoute?.key === key && Date.now() - lastRoute.at < AGAIN.routeAfterMs
  const wanted = isKnown ? [] : tilesAlongRoute(theme, route, zoom)
  if (!wanted.length) return false
  // Noted only when there is something to fetch, so an empty list leaves the former note in place.
  lastRoute = { key, at: Date.now() }
  const worker = navigator.serviceWorker?.controller
  if (isNativeShell()) void fetchAll(wanted, routes.start())
  else if (worker) worker.postMessage({ type: 'PREFETCH_TILES', tileUrls: wanted })
  else void warmBrowserCache(wanted, routes.start())
  return true
}

/**
 * One picture at a time with a pause after each, which leaves the connection free for the map in
 * view. A picture that fails costs one pause more and doesn't end the run.
 */
async function warmBrowserCache(wanted: string[], run: Run) {
  for (const address of wanted) {
    if (!run.current) return
    const picture = new Image()
    picture.crossOrigin = 'anonymous'
    picture.src = address
    await picture.decode().catch(() => pause(50))
    await pause(50)
  }
}

/** Keeps the surroundings of the map's middle ready. Returns a function for when the map has changed its pictures. */
export function usePrefetchAround(map: Map, theme: () => MapTheme | undefined) {
  let timer: ReturnType<typeof setTimeout>
  function soon(ms: number, force: boolean) {
    // The waiting call is dropped before the theme is looked at, so a change to pictures that may
    // not be fetched ahead cancels it too.
    clearTimeout(timer)
    const shown = theme()
    if (!isNativeShell() || !shown?.allowPrefetch) return
    timer = setTimeout(() => {
      // The middle is read when the timer fires, not when it is set, so it is where the map came
      // to rest.
      const { lat, lng: lon } = map.getCenter()
      void prefetchAround(shown, { lat, lon }, { force })
    }, ms)
  }
  const moved = () => soon(1200, false)
  map.on('moveend', moved)
  onScopeDispose(() => {
    clearTimeout(timer)
    map.off('moveend', moved)
  })
  // Forced, because new pictures are wanted even where the map hasn't moved.
  return () => soon(800, true)
}
