import { expect, it } from 'vitest'
import { readWrittenPlace } from './writtenPlace'

const kant = { address: 'улица Канта' }
const point = { point: { lat: 54.7064, lon: 20.5117 } }

it.each([
  ['an address', ' улица Канта ', '', '', kant],
  ['coordinates', '', '54,7064', '20.5117', point],
  ['coordinates with words beside them', 'улица Канта', '54.7064', '20.5117', point],
  ['coordinates from a message', '', '54.70640, 20.51170 (±10 м)', '20', point],
  ['coordinates from a message, in the second field', 'улица Канта', '', '54.706400,20.511700', point],
  ['coordinates with commas, in place of an address', '54,7064, 20,5117', '', '', point],
  ['an address after half of the coordinates', 'улица Канта', '54.7064', '', kant],
  [
    'coordinates with a slip, and not the words beside them',
    'За мостом',
    '54.7O64',
    '20.5117',
    { mistake: 'error.latitude' },
  ],
  ['a latitude that is none', '', '91', '20.5117', { mistake: 'error.latitude' }],
  ['a longitude that is missing', '', '54.7064', ' ', { mistake: 'error.longitude' }],
  ['a word that is no address', 'Кант', '', '', { mistake: 'error.addressTooShort' }],
])('whoever goes on means %s', (_, address, latitude, longitude, meant) => {
  expect(readWrittenPlace({ address, latitude, longitude })).toEqual(meant)
})
