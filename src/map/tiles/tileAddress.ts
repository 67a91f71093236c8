import { isSafeTileAddress } from '@/location/mapTilesService'

/** A picture of the map: the zoom, its column from the west and its row from the north. */
interface TilePlace {
  z: number
  x: number
  y: number
}

const DEEPEST = 22

/** Where a picture lies, or null where there is none. */
export function tileAddress(template: string, { z, x, y }: TilePlace): string | null {
  const count = 2 ** z
  const isOnMap = z >= 0 && z <= DEEPEST && y >= 0 && y < count && [z, x, y].every(Number.isInteger)
  if (!isSafeTileAddress(template) || !isOnMap) return null
  // The map goes on around the world.
  const column = ((x % count) + count) % count
  return template.replace('{z}', `${z}`).replace('{x}', `${column}`).replace('{y}', `${y}`)
}

const LEVELS = 4

/** The coarser pictures that show the same place, the nearest first, each with the part of it: offset and side, 0 to 1. */
export function coarserTiles({ z, x, y }: TilePlace) {
  return Array.from({ length: Math.min(z, LEVELS) }, (_, level) => {
    const tiles = 2 ** (level + 1)
    const tile = { z: z - level - 1, x: Math.floor(x / tiles), y: Math.floor(y / tiles) }
    return { tile, left: x / tiles - tile.x, top: y / tiles - tile.y, side: 1 / tiles }
  })
}
