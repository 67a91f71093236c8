import { tileLayer, type Coords, type DoneCallback, type TileEvent } from 'leaflet'
import { isNativeShell } from '@/lib/nativeShell'
import { connectivityBackoffDelay } from '@/server/connectivity'
import type { MapTheme } from './mapThemes'
import { canKeepTiles, keptTile, tileCacheFirst } from './offline/tileCache'
import { coarserTiles, tileAddress } from './tileAddress'
import { enlargePart, loadPicture, pauseBeforeRetry } from './tilePicture'

const LATE_MS = 4500

interface Tile {
  image: HTMLImageElement
  coords: Coords
  /** Ends with the tile. */
  signal: AbortSignal
  /** Tells the map that there is something to see. */
  ready(): void
}

/** What the browser has kept by itself. */
async function knownTile(address: string) {
  const response = await fetch(address, { cache: 'force-cache', credentials: 'omit' })
  return response.ok ? response.blob() : null
}

/**
 * The pictures that the map is made of. While one can't be had, the place is shown from a coarser picture, or as it was
 * before. Phones keep whatever they show.
 */
export function createTileLayer(theme: MapTheme) {
  const keepsTiles = isNativeShell() && canKeepTiles()
  const layer = tileLayer(theme.url, {
    attribution: theme.attribution,
    maxZoom: 19,
    maxNativeZoom: 18,
    keepBuffer: theme.allowPrefetch ? 8 : 2,
    updateWhenIdle: false,
    // The pictures between where a flight begins and where it ends would come when it is over.
    updateWhenZooming: false,
    updateInterval: 100,
    className: 'map-tiles',
  })

  const asked = new Map<string, Promise<Blob | null>>()
  /** One coarser picture serves many tiles, which need it at the same time. */
  function findCoarser(address: string) {
    const running = asked.get(address)
    if (running) return running
    const search = (keepsTiles ? keptTile : knownTile)(address)
      .catch(() => null)
      .finally(() => asked.delete(address))
    asked.set(address, search)
    return search
  }

  async function findStandIn({ coords, signal }: Tile) {
    for (const { tile, ...part } of coarserTiles(coords)) {
      const address = tileAddress(theme.url, tile)
      const found = address && !signal.aborted && (await findCoarser(address))
      const picture = found && (await loadPicture(found, signal).catch(() => null))
      if (picture) return enlargePart(picture, part)
    }
    return null
  }

  async function bring(tile: Tile) {
    const { image, coords, signal } = tile
    const address = tileAddress(theme.url, coords) ?? layer.getTileUrl(coords)
    let isThere = false

    async function show(source: Blob | string) {
      const { src } = await loadPicture(source, signal)
      isThere = true
      delete image.dataset.kivrelApproximate
      image.src = src
      tile.ready()
    }
    async function showStandIn() {
      if (image.dataset.kivrelApproximate) return
      const found = await findStandIn(tile)
      const picture = found && (await loadPicture(found, signal).catch(() => null))
      if (!picture || isThere) return
      image.dataset.kivrelApproximate = '1'
      image.src = picture.src
      tile.ready()
    }

    for (let attempt = 1; !signal.aborted; attempt++) {
      const late = setTimeout(() => keepsTiles && showStandIn(), LATE_MS)
      try {
        if (keepsTiles)
          await tileCacheFirst(address, signal)
            .then(show)
            .catch(() => show(address))
        else await show(address)
        return
      } catch (error) {
        if (signal.aborted) return
        layer.fire('tileerror', { tile: image, coords, error })
      } finally {
        clearTimeout(late)
      }
      await showStandIn()
      if (!layer._noPrune) layer._pruneTiles()
      await pauseBeforeRetry(connectivityBackoffDelay(attempt), signal)
    }
  }

  const ends = new WeakMap<HTMLElement, AbortController>()
  layer.on('tileunload tileabort', event => ends.get((event as TileEvent).tile)?.abort())

  return Object.assign(layer, {
    createTile(coords: Coords, done: DoneCallback) {
      const image = document.createElement('img')
      image.alt = ''
      image.setAttribute('role', 'presentation')
      image.crossOrigin = 'anonymous'
      const end = new AbortController()
      ends.set(image, end)
      let isReady = false
      const ready = () => {
        if (!isReady) done(undefined, image)
        isReady = true
      }
      void bring({ image, coords, signal: end.signal, ready })
      return image
    },
  })
}
