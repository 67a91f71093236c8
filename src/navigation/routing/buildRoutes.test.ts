import { beforeEach, describe, expect, it, vi } from 'vitest'
import { fetchTrafficRoutes } from '../durations/fetchTrafficRoutes'
import {
  buildNavigationRoute,
  buildRouteAlternatives,
  ferryDistanceMeters,
  isRecoverableNavigationRouteError,
} from './buildRoutes'
import { laneArrowAngle } from './lanes'

vi.mock('../durations/fetchTrafficRoutes', () => ({ fetchTrafficRoutes: vi.fn(async () => null) }))

const from = { lat: 54.7, lon: 20.5 }
const to = { lat: 54.71, lon: 20.5 }

const step = (distance: number, type: string, more = {}) => ({
  distance,
  duration: distance / 10,
  name: '',
  mode: 'driving',
  maneuver: { type, location: [20.5, 54.7] },
  ...more,
})
const route = (duration: number, more = {}) => ({
  distance: 1100,
  duration,
  geometry: {
    coordinates: [
      [20.5, 54.7],
      [20.5, 54.71],
    ],
  },
  legs: [{ steps: [step(600, 'depart', { name: 'улица Канта' }), step(500, 'arrive')] }],
  ...more,
})
const routes = (...durations: number[]) => ({
  code: 'Ok',
  routes: durations.map(duration => route(duration)),
})

let fetched: ReturnType<typeof vi.fn<typeof fetch>>
const answer = (reply: unknown, status = 200) => Response.json(reply, { status })
const serve = (reply: unknown) => fetched.mockImplementation(async () => answer(reply))
const unavailable = () => new Response('Bad gateway', { status: 503 })

/** The result or the failure, after all the pauses. */
async function settled<Result>(build: Promise<Result>) {
  const result = build.catch((error: Error) => error)
  await vi.runAllTimersAsync()
  return result
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockReturnValue()
  fetched = vi.fn<typeof fetch>(async () => answer(routes(300, 200, 200)))
  vi.stubGlobal('fetch', fetched)
})
it('reads a route with its maneuvers in words', async () => {
  const turn = { type: 'turn', modifier: 'slight left', location: [20.5, 54.705] }
  const legs = [
    { steps: [step(600, 'depart', { name: 'улица Канта' }), step(500, '', { maneuver: turn })] },
    { steps: [step(0, 'arrive')] },
  ]
  const kivrel = { communityHazardStatus: 'advisory', communityHazardPenaltySeconds: 1e9 }
  serve({ routes: [route(300, { legs, kivrel })] })

  const [read] = await buildRouteAlternatives(from, to)

  expect(read).toMatchObject({
    geometry: [
      [54.7, 20.5],
      [54.71, 20.5],
    ],
    communityHazardStatus: 'advisory',
    communityHazardCoverage: 'unavailable',
    avoidPenalty: 86_400,
    durationWithEvents: 86_700,
  })
  expect(
    read!.steps.map(({ index, accumulatedDistance, name, maneuver }) => [
      index,
      accumulatedDistance,
      name,
      maneuver,
    ]),
  ).toEqual([
    [0, 0, 'улица Канта', 'depart'],
    [1, 600, '', 'turn-slight left'],
    [2, 1100, '', 'arrive'],
  ])
})

it.each([
  [
    'as the road has them',
    [
      { valid: false, indications: ['slight left', 'left', 'left'] },
      { valid: true, indications: ['none'] },
      { valid: 'yes', indications: ['merge'] },
      {},
    ],
    [
      [-45, -90],
      [0], //
      [0],
      [0],
    ],
  ],
  ['unless there is only one', [{ valid: true, indications: ['left'] }], undefined],
  ['unless there are too many to be read', Array(13).fill({ valid: true }), undefined],
  ['unless none is right', Array(3).fill({ valid: false }), undefined],
  ['unless they are unreadable', 'left', undefined],
])('tells the lanes %s', async (_, lanes, angles) => {
  const intersections = [{ lanes }, { lanes: [] }]
  serve({ routes: [route(300, { legs: [{ steps: [step(600, 'depart', { intersections })] }] })] })
  const [read] = await buildRouteAlternatives(from, to)
  expect(read!.steps[0]!.lanes?.map(({ arrows }) => arrows.map(laneArrowAngle))).toEqual(angles)
  if (angles) expect(read!.steps[0]!.lanes!.map(({ valid }) => valid)).toEqual([false, true, false, false])
})

it('takes the first of the quickest routes, or the one that is chosen among all', async () => {
  expect((await buildNavigationRoute(from, to))?.id).toBe(1)
  serve(routes(300, 200, 200, 250, 220))
  const last = await buildNavigationRoute(from, to, { choose: routes => routes.at(-1)! })
  expect(last?.id).toBe(4)
  expect(await buildRouteAlternatives(from, to, { maxAlternatives: 1 })).toHaveLength(2)
})

it('goes by the traffic of the day', async () => {
  const geometry = [
    [54.7, 20.5],
    [54.71, 20.5],
  ] as const
  const traffic = { geometry, duration: 900, trafficDelay: 600, trafficDelayPercent: 200 }
  vi.mocked(fetchTrafficRoutes).mockResolvedValueOnce([traffic] as never)
  vi.setSystemTime(new Date(2026, 5, 3, 15))
  serve(routes(300))
  expect(await buildNavigationRoute(from, to)).toMatchObject({ duration: 900, durationWithEvents: 1110 })
})

it('asks once more after a failure, and a little later each time', async () => {
  fetched.mockImplementationOnce(async () => unavailable())
  fetched.mockRejectedValueOnce(new TypeError('Failed to fetch'))
  const build = buildNavigationRoute(from, to)
  await vi.advanceTimersByTimeAsync(999)
  expect(fetched).toHaveBeenCalledTimes(1)
  await vi.advanceTimersByTimeAsync(2000)
  expect(fetched).toHaveBeenCalledTimes(2)
  await vi.advanceTimersByTimeAsync(1)
  expect((await build)?.id).toBe(1)
})

it.each([
  [10_000, 1, 'lets a long answer come in over a slow line'],
  [20_000, 3, 'gives up a line that falls silent'],
])('after %i ms without a word asks %i times: %s', async (ms, times) => {
  fetched.mockImplementation(async () => {
    const parts = JSON.stringify(routes(300)).match(/.{1,200}/g)!
    const body = new ReadableStream({
      async pull(stream) {
        await new Promise(resolve => setTimeout(resolve, ms))
        const part = parts.shift()
        if (part) stream.enqueue(new TextEncoder().encode(part))
        else stream.close()
      },
    })
    return new Response(body, { headers: { 'Content-Type': 'application/json' } })
  })
  await settled(buildNavigationRoute(from, to))
  expect(fetched).toHaveBeenCalledTimes(times)
})

it.each([
  ['UNAVAILABLE', true, 3, () => Promise.reject(new TypeError('Failed to fetch'))],
  ['UNAVAILABLE', true, 3, () => new Promise<Response>(() => {})],
  ['HTTP_ERROR', true, 3, unavailable],
  ['HTTP_ERROR', false, 1, () => answer({}, 403)],
  ['INVALID_RESPONSE', true, 1, () => new Response('<html>')],
  ['NOT_FOUND', false, 1, () => answer({ code: 'NoRoute' }, 400)],
  ['NOT_FOUND', false, 1, () => answer({ code: 'Ok', routes: [] })],
  ['NO_COVERAGE', false, 1, () => answer({ code: 'NoSegment' }, 400)],
])('fails with %s (recoverable: %s) after %i attempts', async (code, recoverable, attempts, reply) => {
  fetched.mockImplementation(async () => reply())
  const error = await settled(buildNavigationRoute(from, to))
  expect(error).toMatchObject({ code: `NAV_ROUTING_${code}` })
  expect(isRecoverableNavigationRouteError(error)).toBe(recoverable)
  expect(fetched).toHaveBeenCalledTimes(attempts)
})

it('stops with the reason of whoever asked', async () => {
  const asked = new AbortController()
  fetched.mockImplementation(() => new Promise(() => {}))
  const build = settled(buildNavigationRoute(from, to, { signal: asked.signal }))
  asked.abort()
  const error = await build
  expect(error).toBe(asked.signal.reason)
  expect([isRecoverableNavigationRouteError(error), fetched.mock.calls.length]).toEqual([false, 1])
})

describe('without ferries', () => {
  const ferry = step(4000, 'depart', { mode: 'ferry' })

  it('is said to the planner and remembered with the route', async () => {
    expect(await buildNavigationRoute(from, to, { avoidFerries: true })).toMatchObject({ avoidFerries: true })
    const body = JSON.parse(String(fetched.mock.calls[0]![1]!.body))
    expect(body).toMatchObject({ waypoints: [from, to], options: { avoidFerries: true, steps: true } })
  })

  it.each([
    ['a ferry on one of them', [ferry, step(0, 'arrive')]],
    ['a step that may be one', [step(500, 'depart', { mode: undefined })]],
    ['no steps', []],
  ])('there is no route with %s', async (_, steps) => {
    const [first, second] = routes(300, 200).routes
    serve({ routes: [first, { ...second, legs: [{ steps }] }] })
    const error = await settled(buildNavigationRoute(from, to, { avoidFerries: true }))
    expect(error).toMatchObject({ code: 'NAV_ROUTING_NO_FERRY_ROUTE', recoverable: false })
  })

  it('is not asked for by everybody: they learn how far the ferry goes', async () => {
    serve({ routes: [route(300, { legs: [{ steps: [ferry] }] })] })
    expect(ferryDistanceMeters((await buildNavigationRoute(from, to))!)).toBe(4000)
  })
})
