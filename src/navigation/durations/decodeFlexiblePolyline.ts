import type { LatLonPair } from '../route'

const DIGITS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_'
const VERSION = 1
/** So many digits hold 64 bits. */
const LONGEST_NUMBER = 13

/** Five bits a letter, the lowest first; all but the last letter have 32 added. */
function readNumbers(text: string): number[] | null {
  const numbers: number[] = []
  let [number, digits] = [0, 0]
  for (const letter of text) {
    const value = DIGITS.indexOf(letter)
    if (value < 0 || digits === LONGEST_NUMBER) return null
    number += (value % 32) * 32 ** digits++
    if (value >= 32) continue
    numbers.push(number)
    number = digits = 0
  }
  return digits ? null : numbers
}

/** The line that a traffic service sends as text; null for what is none. A third dimension is left out. */
export function decodeFlexiblePolyline(text: string): LatLonPair[] | null {
  const [version, header = 0, ...differences] = readNumbers(text) ?? []
  if (version !== VERSION || header > 0x7ff) return null
  const size = header & 0b1110000 ? 3 : 2
  if (differences.length < 2 * size || differences.length % size) return null

  const unit = 10 ** (header & 0b1111)
  const signed = (number: number) => (number % 2 ? -(number + 1) / 2 : number / 2)
  const line: LatLonPair[] = []
  let [lat, lon] = [0, 0]
  for (let at = 0; at < differences.length; at += size) {
    lat += signed(differences[at]!)
    lon += signed(differences[at + 1]!)
    if (Math.abs(lat) > 90 * unit || Math.abs(lon) > 180 * unit) return null
    line.push([lat / unit, lon / unit])
  }
  return line
}
