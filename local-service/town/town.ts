/**
 * A made-up town that covers the whole earth, so that maps have streets wherever somebody is. Places are those of the
 * square map that tiles divide, from 0 to 1: eastwards and southwards.
 */

const streetsAcross = 65_536
/** Where a street crosses the map, by its number. None lies on the edge of a tile, where it would be drawn in halves. */
const placeOf = (number: number) => (number + 1 / 3) / streetsAcross
const lastBefore = (place: number) => Math.ceil(place * streetsAcross - 1 / 3) - 1

const names = {
  northSouth: [
    'Янтарный проспект',
    'Липовая улица',
    'Рябиновая улица',
    'Берёзовая улица',
    'Ольховый проспект',
    'Кленовая улица',
    'Сосновая улица',
    'Каштановая улица',
  ],
  westEast: [
    'Морской проспект',
    'Озёрная улица',
    'Речная улица',
    'Лесная улица',
    'Южный проспект',
    'Полевая улица',
    'Заводская улица',
    'Садовая улица',
  ],
}

export type Direction = keyof typeof names

export interface Street {
  direction: Direction
  name: string
  isAvenue: boolean
  /** Where it crosses the map. */
  at: number
}

const street = (direction: Direction, number: number): Street => ({
  direction,
  name: names[direction].at(number % 8)!,
  isAvenue: number % 4 === 0,
  at: placeOf(number),
})

/** The street that is nearest to a place, or one so many streets further. */
export const streetNear = (direction: Direction, place: number, further = 0) =>
  street(direction, Math.round(place * streetsAcross - 1 / 3) + further)

/** The streets of one direction between two places, as far as a map of this zoom shows them. */
export function streetsBetween(direction: Direction, from: number, to: number, zoom: number): Street[] {
  if (zoom < 9) return []
  return numbersBetween(lastBefore(from) + 1, lastBefore(to))
    .map(number => street(direction, number))
    .filter(({ isAvenue }) => isAvenue || zoom >= 12)
}

export interface Area {
  west: number
  north: number
  east: number
  south: number
}

/** What lies between the streets: houses around yards, and every fifth time a park. */
export function blocksWithin({ west, north, east, south }: Area) {
  const blocks = numbersBetween(lastBefore(west), lastBefore(east)).flatMap(column =>
    numbersBetween(lastBefore(north), lastBefore(south)).map(row => ({ column, row })),
  )
  const isPark = ({ column, row }: Block) => (column + 2 * row) % 5 === 0
  return {
    parks: blocks.filter(isPark).map(block => part(block, 0.06, 0.06, 0.88)),
    houses: blocks
      .filter(block => !isPark(block))
      .flatMap(block => aroundYard.map(([x, y]) => part(block, 0.08 + x * 0.145, 0.08 + y * 0.145, 0.115))),
  }
}

interface Block {
  column: number
  row: number
}

const places = numbersBetween(0, 5)
const aroundYard = places.flatMap(x =>
  places.filter(y => x % 5 === 0 || y % 5 === 0).map(y => [x, y] as const),
)

/** A square in a block, which itself counts as 1. */
const part = ({ column, row }: Block, x: number, y: number, side: number): Area => ({
  west: placeOf(column + x),
  north: placeOf(row + y),
  east: placeOf(column + x + side),
  south: placeOf(row + y + side),
})

function numbersBetween(first: number, last: number) {
  return Array.from({ length: last - first + 1 }, (_, index) => first + index)
}
