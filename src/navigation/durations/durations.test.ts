import { beforeEach, describe, expect, it, vi } from 'vitest'
import type { LatLon } from '@/lib/parseLatLon'
import { toLatLon } from '../geometry'
import type { LatLonPair } from '../route'
import { at, testRoute } from '../testRoute'
import { applyTrafficDurations, pairTrafficRoutes } from './applyTrafficDurations'
import { decodeFlexiblePolyline } from './decodeFlexiblePolyline'
import type * as fetched from './fetchTrafficRoutes'

const POLYLINE = 'BFoz5xJ67i1B1B7PzIhaxL7Y'
const LINE = [
  [50.10228, 8.69821],
  [50.10201, 8.69567],
  [50.10063, 8.6915],
  [50.09878, 8.68752],
]

describe('a line sent as text', () => {
  it.each([
    ['flat', POLYLINE],
    ['with heights', 'BlBoz5xJ67i1BU1B7PUzIhaUxL7YU'],
  ])('is read %s', (_, text) => expect(decodeFlexiblePolyline(text)).toEqual(LINE))

  it.each([
    ['of another version', POLYLINE.replace('B', 'C')],
    ['with an unknown header', POLYLINE.replace('F', 'lgC')],
    ['that is cut off', POLYLINE.slice(0, -1)],
    ['with a foreign letter', `${POLYLINE}.`],
    ['with an endless number', `BF${'g'.repeat(13)}B${POLYLINE}`],
    ['beyond the pole', 'BFgutrRAAA'],
    ['of one point', 'BFoz5xJ67i1B'],
    ['without a letter', ''],
  ])('is refused %s', (_, text) => expect(decodeFlexiblePolyline(text)).toBeNull())
})

describe('the traffic service', () => {
  const summary = { length: 500, duration: 90, baseDuration: 60 }
  const section = (changes = {}) => ({ summary: { ...summary, ...changes }, polyline: POLYLINE })
  const answer = (...sections: unknown[]) => Response.json({ routes: [{ sections }] })
  const fetching = vi.fn<typeof fetch>()
  const [here, there] = [at(0, 0), at(0, 900)].map(toLatLon) as [LatLon, LatLon]
  let ask: (signal?: AbortSignal) => ReturnType<typeof fetched.fetchTrafficRoutes>

  async function load(hosts: string, key = '') {
    vi.stubEnv('VITE_HOSTS', hosts)
    vi.stubEnv('VITE_HERE_API_KEY', key)
    vi.resetModules()
    const { fetchTrafficRoutes } = await import('./fetchTrafficRoutes')
    ask = signal => fetchTrafficRoutes(here, there, { signal })
  }
  beforeEach(async () => {
    vi.useFakeTimers()
    vi.stubGlobal('fetch', fetching.mockReset())
    vi.spyOn(console, 'warn').mockReturnValue()
    await load('{"hereRouting":""}')
  })

  it('tells durations and delays', async () => {
    fetching.mockResolvedValue(answer(section(), section({ baseDuration: undefined })))
    expect(await ask()).toEqual([
      {
        distance: 1000,
        duration: 180,
        trafficDelay: 30,
        trafficDelayPercent: 20,
        geometry: [...LINE, ...LINE],
      },
    ])
  })

  it('is asked outside only with a key', async () => {
    fetching.mockImplementation(async () => answer(section()))
    await load('{}')
    expect(await ask()).toBeNull()
    await load('{}', 'key')
    expect(await ask()).toHaveLength(1)
    expect(fetching).toHaveBeenCalledTimes(1)
  })

  it.each<[string, () => Promise<Response>, number]>([
    ['is silent', () => new Promise(() => {}), 1],
    ['is in trouble', async () => new Response('', { status: 503 }), 1],
    ['answers nonsense', async () => answer({ ...section(), polyline: 'nonsense' }), 1],
    ['refuses', async () => new Response('', { status: 403 }), 2],
    ['knows no route', async () => Response.json({}), 2],
  ])('is asked as often as it makes sense when it %s', async (_, reply, times) => {
    fetching.mockImplementation(reply)
    for (let n = 0; n < 2; n++) {
      const asked = ask()
      await vi.advanceTimersByTimeAsync(4000)
      expect((await asked) ?? []).toEqual([])
    }
    expect(fetching).toHaveBeenCalledTimes(times)
    vi.advanceTimersByTime(5 * 60_000)
    void ask()
    expect(fetching).toHaveBeenCalledTimes(times + 1)
  })

  it('rests for nobody who has lost interest', async () => {
    fetching.mockImplementation(() => new Promise(() => {}))
    const caller = new AbortController()
    const asked = ask(caller.signal)
    caller.abort('gone')
    await expect(asked).rejects.toBe('gone')
    void ask()
    expect(fetching).toHaveBeenCalledTimes(2)
  })
})

describe('routes in traffic', () => {
  const way = (aside: number): LatLonPair[] => [at(0, 0), at(aside, 1500), at(0, 3000)]
  const ways = (...asides: number[]) => asides.map(aside => ({ geometry: way(aside) }))

  it('are told apart by their roads', () => {
    expect(pairTrafficRoutes(ways(0, 900), ways(910, 5))).toEqual([
      { baseIndex: 0, trafficIndex: 1 },
      { baseIndex: 1, trafficIndex: 0 },
    ])
    expect(pairTrafficRoutes(ways(0, 900), ways(10, 30))).toEqual([])
    expect(pairTrafficRoutes(ways(0), ways(400))).toEqual([])
    expect(pairTrafficRoutes([], ways(0))).toEqual([])
  })

  it('take longer, where traffic is known', () => {
    const [jammed, free] = [testRoute(way(0)), testRoute(way(900))]
    const usual = free.duration
    const delay = { duration: 777, trafficDelay: 77, trafficDelayPercent: 11 }
    applyTrafficDurations([jammed, free], [{ ...delay, distance: 3000, geometry: way(3) }])
    expect(jammed).toMatchObject({ ...delay, trafficDuration: 777 })
    expect(free.duration).toBe(usual)
    expect(free).not.toHaveProperty('trafficDelay')
  })
})
