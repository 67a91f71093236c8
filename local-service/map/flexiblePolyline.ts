import type { LatLon } from '../../src/lib/parseLatLon'

const digits = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_'
const version = 1
const precision = 5

/** A line as text, the way traffic services write it: every place as its difference from the one before. */
export function flexiblePolyline(line: LatLon[]): string {
  const whole = line.map(({ lat, lon }) => [lat, lon].map(degrees => Math.round(degrees * 10 ** precision)))
  const differences = whole.flatMap((place, index) =>
    place.map((number, axis) => number - (whole[index - 1]?.[axis] ?? 0)),
  )
  return [version, precision, ...differences.map(number => (number < 0 ? -2 * number - 1 : 2 * number))]
    .map(write)
    .join('')
}

/** Five bits a letter, the lowest first; all but the last have 32 added. */
const write = (number: number): string =>
  number < 32 ? digits[number]! : digits[32 + (number % 32)]! + write(Math.floor(number / 32))
