import { expect, it } from 'vitest'
import { parseLatLon } from './parseLatLon'

it.each([
  ['numbers on the edge', 90, -180, { lat: 90, lon: -180 }],
  ['texts', ' 54.7', '20.5', { lat: 54.7, lon: 20.5 }],
  ['the equator', 0, 0, { lat: 0, lon: 0 }],
  ['nothing', null, undefined, null],
  ['a blank text', ' ', 20, null],
  ['a place beyond the pole', 91, 20, null],
  ['no number', NaN, 20, null],
  ['a list', [54], 20, null],
])('reads %s', (_, latitude, longitude, place) => expect(parseLatLon(latitude, longitude)).toEqual(place))
