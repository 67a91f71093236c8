import sharp from 'sharp'
import { blocksWithin, streetsBetween, type Area, type Direction, type Street } from './town'

/** A tile of the map. */
export interface Tile {
  z: number
  x: number
  y: number
}

const size = 256

export const looks = {
  map: { ground: '#edf1f6', park: '#dbe9df', house: '#dfe5ee' },
  satellite: { ground: '#26402f', park: '#1a3022', house: '#3d5546' },
}

/** The streets with their names, and from near also houses and parks. */
export function drawTown(tile: Tile, { ground, park, house }: (typeof looks)['map']) {
  const { z, x, y } = tile
  const roads = roadsOf(tile)
  const avenues = roads.filter(road => road.isAvenue)
  const others = roads.filter(road => !road.isAvenue)
  const width = Math.min(Math.max(2 ** (z - 13), 0.6), 16)
  const area = { west: x / 2 ** z, north: y / 2 ** z, east: (x + 1) / 2 ** z, south: (y + 1) / 2 ** z }
  const { parks, houses } = z < 14 ? { parks: [], houses: [] } : blocksWithin(area)
  return draw([
    `<path fill="${ground}" d="M0 0h${size}v${size}H0z"/>`,
    `<path fill="${park}" d="${outline(parks, tile)}"/>`,
    `<path fill="${house}" d="${outline(houses, tile)}"/>`,
    ...others.map(road => line(road, '#fff', width)),
    ...avenues.map(road => line(road, '#ffe08a', 1.6 * width)),
    ...labels(z >= 15 ? roads : z >= 13 ? avenues : []),
  ])
}

/** The avenues alone, in the colours of their traffic. */
export function drawTraffic(tile: Tile) {
  const avenues = roadsOf(tile).filter(({ isAvenue }) => isAvenue)
  const colors = { northSouth: '#16a34a', westEast: '#dc2626' }
  return draw(avenues.map(road => line(road, colors[road.direction], tile.z < 13 ? 2 : 5)))
}

interface Road extends Street {
  /** In pixels from the left or the upper edge. */
  offset: number
}

function roadsOf({ z, x, y }: Tile): Road[] {
  const cut = (direction: Direction, tile: number) =>
    streetsBetween(direction, tile / 2 ** z, (tile + 1) / 2 ** z, z).map(street => ({
      ...street,
      offset: toPixels(street.at, tile, z),
    }))
  return [...cut('northSouth', x), ...cut('westEast', y)]
}

const toPixels = (place: number, tile: number, z: number) => (place * 2 ** z - tile) * size

const outline = (areas: Area[], { z, x, y }: Tile) =>
  areas
    .map(({ west, north, east, south }) => {
      const [left, right] = [west, east].map(place => toPixels(place, x, z))
      const [top, bottom] = [north, south].map(place => toPixels(place, y, z))
      return `M${left} ${top}H${right}V${bottom}H${left}z`
    })
    .join('')

const line = ({ direction, offset }: Road, color: string, width: number) =>
  `<path stroke="${color}" stroke-width="${width}" d="${
    direction === 'westEast' ? `M0 ${offset}H${size}` : `M${offset} 0V${size}`
  }"/>`

const halo = 'stroke="#fff" stroke-width="3" stroke-linejoin="round" paint-order="stroke"'

/** Names stand between the crossings, where they are read best and reach no other tile. */
const labels = (roads: Road[]) =>
  roads.map(({ direction, offset, name }) => {
    const crossings = roads.filter(road => road.direction !== direction).map(road => road.offset)
    const middle = middleOfWidestGap([0, ...crossings, size])
    const place = direction === 'westEast' ? `${middle} ${offset}` : `${offset} ${middle}) rotate(-90`
    return `<text transform="translate(${place})" dy="4" ${halo}>${name}</text>`
  })

function middleOfWidestGap(ends: number[]) {
  const gaps = ends.slice(1).map((end, index) => [ends[index]!, end] as const)
  const [from, to] = gaps.reduce((widest, gap) => (gap[1] - gap[0] > widest[1] - widest[0] ? gap : widest))
  return (from + to) / 2
}

const draw = (shapes: string[]) =>
  sharp(
    Buffer.from(
      `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}" font-family="sans-serif" ` +
        `font-size="11.5" text-anchor="middle" fill="#1f2937">${shapes.join('')}</svg>`,
    ),
  )
    .png()
    .toBuffer()
