import { GridLayer, type Coords, type DoneCallback, type TileEvent } from 'leaflet'
import { logger } from '@/server/logger'
import { settings } from '@/settings'

const TILE = 256
const ECCENTRICITY = 0.0818191908426
const FRESH_S = 15 * 60

/**
 * The row of pixels, from the north of the world, that shows the same latitude as a row of the map. The service for
 * jams draws the earth flattened, as it is, and the map draws it round: they differ by some kilometres.
 */
export function toJamProjectionRow(row: number, zoom: number): number {
  const world = TILE * 2 ** zoom
  const northing = Math.PI * (1 - (2 * row) / world)
  const flattening = ECCENTRICITY * Math.atanh(ECCENTRICITY * Math.tanh(northing))
  return ((1 - (northing - flattening) / Math.PI) / 2) * world
}

/** Where the rows of a tile lie in the pictures of the jams: those that follow each other there are one strip. */
function stripsOf(y: number, zoom: number) {
  const strips: { tile: number; from: number; to: number; height: number }[] = []
  for (let to = 0; to < TILE; to++) {
    const row = Math.floor(toJamProjectionRow(y * TILE + to, zoom))
    const [tile, from] = [Math.floor(row / TILE), row % TILE]
    const last = strips.at(-1)
    if (last?.tile === tile && last.from + last.height === from) last.height++
    else strips.push({ tile, from, to, height: 1 })
  }
  return strips
}

/** How the roads of Russia are jammed, as a layer of the map. */
export function createJamTiles() {
  let newest = Math.floor(Date.now() / 1000)
  const pictures = new Map<string, Promise<HTMLImageElement>>()
  /** Draws each of the tiles on the map anew. */
  const shown = new Map<HTMLElement, () => Promise<void>>()

  function load(x: number, y: number, z: number) {
    const query = new URLSearchParams({ l: 'trf,trfe', x: `${x}`, y: `${y}`, z: `${z}`, tm: `${newest}` })
    const address = `${settings.hosts.yandexTrafficTiles || '/traffic'}/1.1/tiles?${query}&scale=1&lang=ru_RU`
    const known = pictures.get(address)
    if (known) return known
    const picture = new Image()
    picture.crossOrigin = 'anonymous'
    picture.src = address
    const loaded = picture.decode().then(() => picture)
    pictures.set(address, loaded)
    // The next drawing asks for it again.
    loaded.catch(() => pictures.delete(address))
    return loaded
  }

  async function draw(canvas: HTMLCanvasElement, { x, y, z }: Coords) {
    const strips = stripsOf(y, z)
    const sources = await Promise.all(strips.map(({ tile }) => load(x, tile, z)))
    const context = canvas.getContext('2d')!
    context.clearRect(0, 0, TILE, TILE)
    strips.forEach(({ from, to, height }, n) =>
      context.drawImage(sources[n]!, 0, from, TILE, height, 0, to, TILE, height),
    )
  }

  const layer = new GridLayer({ opacity: 0.7, minZoom: 8, maxNativeZoom: 18, zIndex: 500 })
  layer.on('tileunload', event => shown.delete((event as TileEvent).tile))

  return Object.assign(layer, {
    createTile(coords: Coords, done: DoneCallback) {
      const canvas = document.createElement('canvas')
      canvas.width = canvas.height = TILE
      const tryToDraw = () =>
        draw(canvas, coords).catch(() => logger.warn('A picture of the jams could not be loaded'))
      shown.set(canvas, tryToDraw)
      void tryToDraw().then(() => done(undefined, canvas))
      return canvas
    },

    /** Asks for what has become old, or hasn't come yet. Until it comes, people see what they saw. */
    renew() {
      const now = Math.floor(Date.now() / 1000)
      // A clock may also have been set back.
      if (Math.abs(now - newest) >= FRESH_S) {
        newest = now
        pictures.clear()
      }
      for (const tryToDraw of shown.values()) void tryToDraw()
    },
  })
}
