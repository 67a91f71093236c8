import { beforeEach, expect, it, vi } from 'vitest'
import { isInRussia } from './inRussia'
import { toJamProjectionRow } from './jamTiles'
import type * as level from './trafficLevel'

it.each([
  ['Saint Petersburg', 59.9, 30.3, true],
  ['Kaliningrad', 54.7, 20.5, true],
  ['Belgrade', 44.8, 20.5, false],
  ['New York', 40.7, -74, false],
])('knows whose jams to show in %s', (_, lat, lon, isThere) => expect(isInRussia({ lat, lon })).toBe(isThere))

it.each([
  ['near the equator', 131_071.9272, 131_071.9277],
  ['in Kaliningrad', 83_282.4313, 83_510.7462],
  ['far north', 58_667.8528, 58_930.8279],
])('finds the row of a flattened earth %s', (_, row, flattened) =>
  expect(toJamProjectionRow(row, 10)).toBeCloseTo(flattened, 3),
)

const area = { north: 54.4, south: 54.3, east: 18.7, west: 18.6 }
const answer = (...jams: number[]) =>
  Response.json({ results: jams.map(jamFactor => ({ currentFlow: { jamFactor } })) })

let fetchTrafficLevel: typeof level.fetchTrafficLevel
const fetching = vi.fn<typeof fetch>()
beforeEach(async () => {
  vi.useFakeTimers()
  vi.stubGlobal('fetch', fetching.mockReset())
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.resetModules()
  ;({ fetchTrafficLevel } = await import('./trafficLevel'))
})

it.each([
  ['the mean of all roads', () => answer(2, 3, 4), 3],
  ['no roads', () => answer(), 0],
  ['a refusal', () => new Response('', { status: 500 }), 0],
  ['an answer without roads', () => Response.json({}), 0],
])('tells the level from %s', async (_, reply, expected) => {
  fetching.mockResolvedValue(reply())
  expect(await fetchTrafficLevel(area)).toBe(expected)
})

it('asks again for the same roads only after a quarter of an hour', async () => {
  fetching.mockImplementation(async () => answer(5))
  await fetchTrafficLevel(area)
  vi.advanceTimersByTime(14 * 60_000)
  expect(await fetchTrafficLevel(area)).toBe(5)
  expect(fetching).toHaveBeenCalledTimes(1)
  vi.advanceTimersByTime(60_000)
  await fetchTrafficLevel(area)
  expect(fetching).toHaveBeenCalledTimes(2)
})

it('asks nothing more that day once the free questions are used up', async () => {
  fetching.mockImplementation(async () => answer(5))
  const { countTrafficQuestion } = await import('@/navigation/durations/trafficQuestions')
  for (let n = 0; n < 25_000; n++) countTrafficQuestion()
  expect(await fetchTrafficLevel({ ...area, south: -1 })).toBe(0)
  vi.advanceTimersByTime(24 * 3600_000 + 1)
  expect(await fetchTrafficLevel({ ...area, south: -1 })).toBe(5)
})
