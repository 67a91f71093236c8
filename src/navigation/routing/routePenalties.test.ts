import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { LatLonPair } from '../route'
import { computeHazardPenalty, computeTrafficPenalty, setAvoidEvents, type RoadEvent } from './routePenalties'

const geometry: LatLonPair[] = [
  [54.7, 20.4],
  [54.7, 20.6],
]
/** Fifty metres north of the road. */
const place = { lat: 54.7 + 50 / 111_195, lon: 20.5 }
const noon = new Date(2026, 5, 3, 12)
const at = (hour: number) => new Date(new Date(noon).setHours(hour)).toISOString()

beforeEach(() => vi.useFakeTimers({ now: noon }))
afterEach(() => setAvoidEvents([]))

const accident = { place, event_type: 'accident', confirmations_count: 3, created_at: at(6) }

it.each([
  ['an accident of six hours ago', {}, 276],
  ['the same at night', { hour: 23, created_at: at(17) }, 373],
  ['one that many have confirmed just now', { confirmations_count: 30, created_at: undefined }, 900],
  ['a camera', { event_type: 'camera' }, 66],
  ['what will soon be over', { expires_at: at(13) }, 166],
  ['what is over', { expires_at: at(11) }, 0],
  ['what nobody has confirmed', { confirmations_count: 0 }, 0],
  ['what is in another street', { place: { lat: 54.702, lon: 20.5 } }, 0],
  ['what is behind the end of the road', { place: { lat: 54.7, lon: 20.61 } }, 0],
])(
  'charges a route for %s',
  (_, { hour = 12, ...event }: Partial<RoadEvent> & { hour?: number }, seconds) => {
    vi.setSystemTime(new Date(noon).setHours(hour))
    setAvoidEvents([{ ...accident, ...event }])
    expect(computeHazardPenalty({ geometry })).toBe(seconds)
  },
)

it.each([
  ['in the afternoon', 3, 15, 210],
  ['on the way to work', 3, 8, 284],
  ['on a Sunday morning', 7, 8, 210],
  ['at noon on a Saturday', 6, 12, 284],
])('charges for a jam of ten minutes %s', (_, day, hour, seconds) => {
  vi.setSystemTime(new Date(2026, 5, day, hour))
  expect(computeTrafficPenalty({ trafficDelay: 600 })).toBe(seconds)
  expect(computeTrafficPenalty({})).toBe(0)
})
