import { distanceMeters } from '@/lib/distanceMeters'
import { searchable } from '@/lib/searchable'
import type { LatLon } from '@/lib/parseLatLon'
import { isTown, type GeocodeResult } from './geocodeResult'

const NEAR_METERS = 80_000

const namesAirport = (text: string) => /аэропорт|airport/i.test(text)
const isAirport = ({ category, name }: GeocodeResult) => category === 'aeroway' || namesAirport(name)

/** Whether the words are the whole name of this town, or its other name in brackets. */
function isCalled(town: GeocodeResult, words: string) {
  const name = town.name.split(',')[0]!
  const others = [...name.matchAll(/\(([^)]*)\)/g)].map(([, other]) => other!)
  const names = [town.address.city ?? '', name.replace(/\([^)]*\)/g, ''), ...others]
  return isTown(town.type) && names.some(known => searchable(known) === searchable(words))
}

/** Airports for who asks for one, then the town that is called so, then what is near, then what the geocoder thinks best. */
export function prioritizeResults(
  results: GeocodeResult[],
  words: string,
  near: LatLon | null = null,
): GeocodeResult[] {
  const [best] = [...results].sort((a, b) => b.importance - a.importance)
  const town = best && isCalled(best, words) ? best : null
  const rules: ((result: GeocodeResult) => number)[] = [
    result => Number(namesAirport(words) && isAirport(result)),
    result => Number(result === town),
    result => Number(near !== null && distanceMeters(near, result) <= NEAR_METERS),
    result => result.importance,
  ]
  return [...results].sort((a, b) => rules.reduce((order, rule) => order || rule(b) - rule(a), 0))
}
