import { fromGeojsonVt, type Feature } from '@maplibre/vt-pbf'
import type { Tile } from './picture'
import { blocksWithin, streetsBetween, type Area, type Direction, type Street } from './town'

/** How finely a tile is divided, and how far its lines go on beyond it, so that none ends at an edge. */
const extent = 4096
const beyond = 64

/** The town for maps that draw it themselves. */
export function describeTown({ z, x, y }: Tile): Uint8Array {
  const tiles = 2 ** z
  const margin = beyond / extent
  const area = {
    west: (x - margin) / tiles,
    north: (y - margin) / tiles,
    east: (x + 1 + margin) / tiles,
    south: (y + 1 + margin) / tiles,
  }
  const toTile = (east: number, south: number): [number, number] => [
    Math.round((east * tiles - x) * extent),
    Math.round((south * tiles - y) * extent),
  ]

  const square = (kind: string, { west, north, east, south }: Area): Feature => ({
    type: 3,
    tags: { kind },
    geometry: [
      [
        toTile(west, north),
        toTile(east, north),
        toTile(east, south),
        toTile(west, south),
        toTile(west, north),
      ],
    ],
  })
  const road = ({ direction, name, isAvenue, at }: Street): Feature => ({
    type: 2,
    tags: {
      name,
      // Without it names stand beside their streets.
      script: 'Cyrillic',
      ...(isAvenue
        ? { kind: 'major_road', kind_detail: 'primary', min_zoom: 9 }
        : { kind: 'minor_road', kind_detail: 'residential', min_zoom: 12 }),
    },
    geometry: [
      direction === 'westEast'
        ? [toTile(area.west, at), toTile(area.east, at)]
        : [toTile(at, area.north), toTile(at, area.south)],
    ],
  })

  const streets = (direction: Direction, from: number, to: number) => streetsBetween(direction, from, to, z)
  const { parks, houses } = z < 14 ? { parks: [], houses: [] } : blocksWithin(area)
  const isWithin = (part: Area) =>
    part.west < area.east && part.east > area.west && part.north < area.south && part.south > area.north
  const layers = {
    earth: [square('earth', area)],
    landuse: parks.filter(isWithin).map(park => square('park', park)),
    buildings: houses.filter(isWithin).map(house => square('building', house)),
    roads: [
      ...streets('northSouth', area.west, area.east),
      ...streets('westEast', area.north, area.south),
    ].map(road),
  }
  return fromGeojsonVt(
    Object.fromEntries(
      Object.entries(layers)
        .filter(([, features]) => features.length)
        .map(([name, features]) => [name, { features }]),
    ),
    { version: 2, extent },
  )
}
