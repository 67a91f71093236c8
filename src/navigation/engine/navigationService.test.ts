import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { interfaceLocale } from '@/lib/texts'
import { featureHooks } from '@/server/featureHooks'
import { claimCriticalAudioSession, releaseCriticalAudioSession } from '@/server/sounds/criticalAudioSession'
import { toLatLon } from '../geometry'
import type { LatLonPair, NavigationRoute, RouteStep } from '../route'
import { buildNavigationRoute, type RoutePicker } from '../routing/buildRoutes'
import { at, testRoute } from '../testRoute'
import { navigationService } from './navigationService'
import { drive, listenToVoice } from './testDrive'

vi.mock('../routing/buildRoutes', () => ({ buildNavigationRoute: vi.fn() }))
const build = vi.mocked(buildNavigationRoute)

/** A route with a maneuver at each of its points. */
function routeAlong(line: readonly LatLonPair[], maneuvers: Partial<RouteStep>[]): NavigationRoute {
  const { steps, ...route } = testRoute(line)
  return {
    ...route,
    steps: steps.map((step, index) => ({ ...step, ...maneuvers[index] })),
  }
}

const line = [at(0, 0), at(0, 1800), at(600, 1800), at(600, 2000)]
const town = () =>
  routeAlong(line, [
    { maneuver: 'depart', name: 'Озёрная' },
    { maneuver: 'turn-slight right', name: 'Мира' },
    { maneuver: 'end of road-left' },
    { maneuver: 'arrive' },
  ])
/** For whoever has missed the first turn. */
const missedLine = [at(0, 1950), at(600, 1950), at(600, 2000)]
const detour = () =>
  routeAlong(missedLine, [{ maneuver: 'depart' }, { maneuver: 'turn-left' }, { maneuver: 'arrive-right' }])

const callbacks = { onArrival: vi.fn(), onRouteRebuilt: vi.fn() }
const [home, client] = [toLatLon(line[0]!), toLatLon(line.at(-1)!)]
const trust = () => ({ allowRouteRefresh: true, sampleTimestamp: Date.now() })
const start = () => navigationService.startNavigation(home, client, callbacks, trust())
const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000)
const takeFirst: RoutePicker = routes => routes[0]!

/** The planner answers with these routes, after so many seconds, and in spite of any signal. */
function answer(routes: NavigationRoute[], after = 0) {
  build.mockImplementation(async (_from, _to, { choose = takeFirst } = {}) => {
    if (after) await new Promise(resolve => setTimeout(resolve, after * 1000))
    return choose(routes)
  })
}

let heard: string[]

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-03-01T10:00:00') })
  vi.clearAllMocks()
  heard = listenToVoice()
  answer([town()])
})

afterEach(() => {
  navigationService.stopNavigation()
  interfaceLocale.value = 'ru'
})

describe('on the way', () => {
  it.each([
    [
      25,
      'ru',
      [
        '0 Маршрут построен. 2.6 км, примерно 4 мин',
        '216 Через 300 метров Плавно поверните направо, Мира',
        '245 Через 100 метров Плавно поверните направо, Мира',
        '256 Плавно поверните направо, Мира',
        '303 Через 300 метров В конце дороги налево',
        '332 Через 90 метров В конце дороги налево',
        '342 В конце дороги налево',
        '346 Через 200 метров пункт назначения',
        '360 Через 100 метров пункт назначения',
        '371 Вы прибыли в пункт назначения',
      ],
    ],
    [
      90,
      'en',
      [
        '0 Route ready. 2.6 km, about 4 min',
        '32 In 1 kilometer, bear right onto Мира',
        '60 In 300 meters, bear right onto Мира',
        '69 Bear right onto Мира',
        '72 In 600 meters, at the end of the road, turn left',
        '84 In 300 meters, at the end of the road, turn left',
        '93 At the end of the road, turn left',
        '96 In 200 meters, your destination',
        '103 You have arrived at your destination',
      ],
    ],
    [
      130,
      'ru',
      [
        '0 Маршрут построен. 2.6 км, примерно 4 мин',
        '31 Через 700 метров Плавно поверните направо, Мира',
        '47 Плавно поверните направо, Мира',
        '50 Через 600 метров В конце дороги налево',
        '64 В конце дороги налево',
        '67 Через 200 метров пункт назначения',
        '72 Вы прибыли в пункт назначения',
      ],
    ],
  ] as const)('each maneuver is told in time, at %i km/h in "%s"', async (speed, locale, words) => {
    interfaceLocale.value = locale
    answer([town()])
    await start()
    await drive(line, { speed })
    await seconds(20)
    expect(heard).toEqual(words)
    expect(callbacks.onArrival).toHaveBeenCalledOnce()
    const [lat, lon] = at(600, 1960)
    expect(navigationService.updatePosition(lat, lon, 0, null, trust())).toMatchObject({ arrived: false })
    const there = navigationService.updatePosition(client.lat, client.lon, 0, null, trust())
    expect(there).toEqual({ arrived: true, announced: false })
  })

  it('also where the device tells no speed', async () => {
    await start()
    await drive(line, { speed: 90, isSpeedKnown: false })
    expect(heard.slice(2, 5)).toEqual([
      '32 Через 1 километр Плавно поверните направо, Мира',
      '60 Через 300 метров Плавно поверните направо, Мира',
      '69 Плавно поверните направо, Мира',
    ])
  })

  it.each(['new name', 'notification'])('a "%s" is nothing to do, and hides no turn', async type => {
    const road = [at(0, 0), at(0, 1700), at(0, 1800), at(600, 1800)]
    const turn = { maneuver: 'turn-right', name: 'Мира' }
    answer([routeAlong(road, [{ maneuver: 'depart' }, { maneuver: `${type}-straight` }, turn, {}])])
    await start()
    await drive(road, { speed: 90, to: 1750 })
    expect(heard.slice(1)).toEqual([
      '32 Через 1 километр Поверните направо, Мира',
      '60 Через 300 метров Поверните направо, Мира',
      '69 Поверните направо, Мира',
    ])
  })

  it('in the language of now', async () => {
    await start()
    await drive(line, { speed: 50, to: 1400 })
    interfaceLocale.value = 'en'
    await drive(line, { speed: 50, from: 1414, to: 1700 })
    expect(heard.slice(1)).toEqual([
      '94 Через 500 метров Плавно поверните направо, Мира',
      '119 In 150 meters, bear right onto Мира',
    ])
  })

  it('a turn is told to its end before the next one', async () => {
    const corners = [at(0, 0), at(0, 400), at(300, 400), at(300, 2000)]
    const turn = { maneuver: 'turn-right', name: 'Большая Кленовая набережная' }
    answer([routeAlong(corners, [{ maneuver: 'depart' }, turn, turn, turn])])
    await start()
    await drive(corners, { speed: 60, to: 500 })
    expect(heard.slice(-2)).toEqual([
      '21 Поверните направо, Большая Кленовая набережная',
      '24 Через 300 метров Поверните направо, Большая Кленовая набережная',
    ])
  })

  it('a tunnel of a minute costs nothing but what was to be said in it', async () => {
    await start()
    await drive(line, { speed: 60, tunnel: [500, 1500] })
    expect(heard.slice(1, 3)).toEqual([
      '90 Через 300 метров Плавно поверните направо, Мира',
      '99 Через 150 метров Плавно поверните направо, Мира',
    ])
    expect(build).toHaveBeenCalledOnce()
    expect(callbacks.onArrival).toHaveBeenCalledOnce()
  })

  it.each([
    ['behind the next turn', 1950],
    ['right before it', 1780],
  ])('a position too far ahead, as after a tunnel, hides no turn: %s', async (_, from) => {
    await start()
    await drive(line, { speed: 50, to: 1500 })
    await drive(line, { speed: 50, from, to: from + 10 })
    const said = heard.length
    await drive(line, { speed: 50, from: 1640, to: 1790 })
    expect(heard.slice(said).join()).toContain('Плавно поверните направо, Мира')
  })

  it.each([
    ['far before a turn', 1510],
    ['right before it', 1775],
    ['behind it', 1810],
  ])('whoever waits at a light between high houses %s hears nothing again', async (_, meters) => {
    await start()
    await drive(line, { speed: 50, to: meters })
    await seconds(10)
    const said = heard.length
    for (let second = 0; second < 60; second++) {
      const { lat, lon } = toLatLon(at(0, Math.min(1795, meters) - (second % 16 < 8 ? 0 : 65)))
      navigationService.updateUserSpeed(0)
      navigationService.updatePosition(lat, lon, 0, null, trust())
      await seconds(1)
    }
    expect(heard.slice(said)).toEqual([])
  })

  it('whoever drives between high houses hears only once how far it is to a turn', async () => {
    await start()
    await drive(line, { speed: 25, to: 1600 })
    const said = heard.length
    await drive(line, { speed: 15, from: 1540, to: 1640 })
    expect(heard.slice(said)).toEqual([])
  })

  it.each([
    ['is that of the roads ahead', [60, 180, 20, 0], 230],
    ['is counted by metres where only the whole way has one', [0, 0, 0, 0], 170],
  ])('the time left %s', async (_, times, left) => {
    answer([
      routeAlong(
        line,
        times.map(duration => ({ duration })),
      ),
    ])
    await start()
    await drive(line, { speed: 100, to: 900 })
    const [lat, lon] = at(0, 900)
    expect(navigationService.updatePosition(lat, lon, 100, 0, trust())).toMatchObject({
      remainingDuration: expect.closeTo(left, -1),
    })
  })

  it('a destination away from the road is told at the end of the road', async () => {
    await navigationService.startNavigation(home, toLatLon(at(700, 2000)), callbacks, trust())
    await drive(line, { speed: 50 })
    expect(heard.slice(-2)).toEqual(['177 Через 150 метров пункт назначения', '186 Вы прибыли'])
    expect(callbacks.onArrival).not.toHaveBeenCalled()
  })

  it('nobody is spoken to during a call, and nothing is said twice after it', async () => {
    const call = claimCriticalAudioSession('call')
    await start()
    await drive(line, { speed: 50, to: 1700 })
    releaseCriticalAudioSession(call)
    await drive(line, { speed: 50, from: 1715, to: 1790 })
    expect(heard).toEqual(['128 Плавно поверните направо, Мира'])
  })
})

describe('whoever misses the turn', () => {
  const straightOn = [at(0, 0), at(0, 9000)]
  const missTheTurn = (to: number) => drive(straightOn, { speed: 50, from: 1780, to })

  beforeEach(async () => {
    await start()
    await drive(line, { speed: 50, to: 1770 })
    heard.length = 0
  })

  it('hears of a new route once, and is led along it', async () => {
    answer([detour()], 2)
    await missTheTurn(1940)
    await drive(missedLine, { speed: 50 })
    expect(heard).toEqual([
      '135 Пересчитываю маршрут',
      '137 Новый маршрут. 650 м, 1 мин',
      '150 Через 500 метров Поверните налево',
      '175 Через 150 метров Поверните налево',
      '183 Поверните налево',
      '187 Вы прибыли в пункт назначения',
    ])
    expect(callbacks.onRouteRebuilt).toHaveBeenCalledExactlyOnceWith(
      expect.objectContaining({ steps: expect.any(Array) }),
      { reason: 'off_route' },
    )
  })

  it('hears at once of a turn that is near on the new route', async () => {
    const corner = [at(0, 1850), at(0, 2040), at(600, 2040), at(600, 2000)]
    answer([routeAlong(corner, [{ maneuver: 'depart' }, { maneuver: 'turn-right', name: 'Мира' }, {}, {}])])
    await missTheTurn(1920)
    expect(heard.slice(2)).toEqual(['138 Через 150 метров Поверните направо, Мира'])
  })

  it('is told to turn round where the new route leads back', async () => {
    const back = [at(0, 1860), ...line.slice(1)]
    answer([routeAlong(back, [{ maneuver: 'depart' }, { maneuver: 'turn-left', name: 'Мира' }, {}, {}])])
    await missTheTurn(1890)
    const [lat, lon] = at(0, 1890)
    const there = navigationService.updatePosition(lat, lon, 50, 0, trust())
    expect(there).toMatchObject({ currentStep: { maneuver: 'uturn' }, distanceToManeuver: 0 })
    await drive(back, { speed: 50, to: 50 })
    expect(heard.slice(-2)).toEqual(['137 Развернитесь', '140 Поверните налево, Мира'])
  })

  it('waits for a slow answer, which no later question ends', async () => {
    answer([detour()], 20)
    await missTheTurn(2130)
    expect(build).toHaveBeenCalledTimes(2)
    expect(callbacks.onRouteRebuilt).toHaveBeenCalledOnce()
  })

  it('hears of it once where the service fails', async () => {
    build.mockRejectedValue(new Error('500'))
    await missTheTurn(2500)
    expect(build.mock.calls.length).toBeGreaterThan(3)
    expect(heard).toEqual(['135 Пересчитываю маршрут'])
  })

  it('gets a new route also when the clock of the device is set back after a failure', async () => {
    build.mockRejectedValueOnce(new Error('500'))
    answer([detour()])
    await missTheTurn(1880)
    expect(callbacks.onRouteRebuilt).not.toHaveBeenCalled()
    vi.setSystemTime(Date.now() - 3 * 3_600_000)
    await drive(straightOn, { speed: 50, from: 1880, to: 2100 })
    expect(callbacks.onRouteRebuilt).toHaveBeenCalledOnce()
  })

  it('hears nothing without a network, wherever they drive', async () => {
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
    await missTheTurn(2500)
    await drive([at(0, 2500), at(0, 2000)], { speed: 50 })
    expect(heard).toEqual([])
    expect(build).toHaveBeenCalledOnce()
  })
})

const waitInTraffic = async () => {
  for (let second = 0; second < 240; second++) {
    navigationService.updatePosition(home.lat, home.lon, 0, null, trust())
    await seconds(1)
  }
}

describe('every four minutes', () => {
  /** The same destination by other roads, and quicker. */
  const otherWay = () => testRoute([at(0, 0), at(900, 0), at(900, 2000), at(600, 2000)])

  it('the route is asked for anew, and replaced without a word', async () => {
    await start()
    const quicker = otherWay()
    answer([quicker, town()])
    await waitInTraffic()
    expect(navigationService.getCurrentRoute()).toBe(quicker)
    expect(callbacks.onRouteRebuilt).toHaveBeenCalledWith(quicker, { reason: 'traffic_refresh' })
    expect(heard.slice(1)).toEqual(['3 Начните движение, Озёрная'])
  })

  it('whoever has chosen a way stays on it', async () => {
    answer([otherWay(), town()])
    navigationService.setPreferredRouteIndex(1)
    await start()
    const same = town()
    answer([same, otherWay()])
    await waitInTraffic()
    expect(navigationService.getCurrentRoute()).toBe(same)
    answer([otherWay()])
    await waitInTraffic()
    expect(navigationService.getCurrentRoute()).toBe(same)
  })
})

it('whoever drives on while they choose is led along the way that they have chosen, unless they leave it', async () => {
  const chosen = town()
  const end = line.at(-1)!
  const same = testRoute([at(0, 400), ...line.slice(1)], { duration: 900 })
  const slower = testRoute([at(0, 400), at(-900, 400), at(-900, 2000), end], { duration: 600 })
  const quicker = testRoute([at(0, 400), at(600, 400), end], { duration: 300 })
  const startAt = async (east: number, routes: NavigationRoute[]) => {
    answer(routes)
    navigationService.setPreferredRouteIndex(2, true, chosen)
    return navigationService.startNavigation(toLatLon(at(east, 400)), client, callbacks, trust())
  }
  expect(await startAt(0, [slower, quicker, same])).toBe(same)
  expect(await startAt(0, [slower, quicker])).toBe(chosen)
  expect(await startAt(300, [slower, quicker])).toBe(quicker)
})

it('an older answer never replaces a newer one', async () => {
  await start()
  answer([town()], 30)
  await waitInTraffic()
  const newest = detour()
  answer([newest])
  await navigationService.autoRecalculateRoute(home.lat, home.lon, trust())
  await seconds(60)
  expect(build).toHaveBeenCalledTimes(3)
  expect(navigationService.getCurrentRoute()).toBe(newest)
})

describe('the end', () => {
  it('of the stay of an account ends all of it', async () => {
    await start()
    await drive(line, { speed: 50, to: 300 })
    const { length } = heard
    for (const end of featureHooks.accountEndings) await end()
    expect(vi.getTimerCount()).toBe(0)
    expect(navigationService.getIsNavigating()).toBe(false)
    expect(navigationService.updatePosition(home.lat, home.lon, 50, 0, trust())).toBeNull()
    expect(heard).toHaveLength(length)
  })

  it('before there is a route leaves none behind', async () => {
    answer([town()], 3)
    const [first, second] = [start(), start()]
    await seconds(1)
    navigationService.stopNavigation()
    await seconds(5)
    expect(await Promise.all([first, second])).toEqual([null, null])
    expect(heard).toEqual([])
  })
})
