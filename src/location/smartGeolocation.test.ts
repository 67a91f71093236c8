import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { clearLocationPrivacyKeys, LOCATION_PRIVACY_RESUME_EVENT } from '@/server/locationPrivacy'
import { BROWSER_OPTIONS } from './browserPosition'
import type { LocationFix } from './locationFix'
import { getPresentationContext } from './locationOrdering'
import { smartGeolocation } from './smartGeolocation'

const phone = vi.hoisted(() => ({
  platform: 'web',
  getLocation: vi.fn<() => Promise<unknown>>(),
  listeners: [] as { name: string; hear: (told: unknown) => void }[],
}))
vi.mock('@/lib/nativeShell', () => ({
  devicePlatform: () => phone.platform,
  isNativeShell: () => phone.platform !== 'web',
  hasNativePlugin: () => phone.platform === 'android',
  nativePlugin: () => ({
    getLocation: phone.getLocation,
    async addListener(name: string, hear: (told: unknown) => void) {
      const listener = { name, hear }
      phone.listeners.push(listener)
      return { remove: async () => void phone.listeners.splice(phone.listeners.indexOf(listener), 1) }
    },
  }),
}))
vi.mock('@/settings', () => ({ settings: { ipLocationUrls: ['https://a.test', 'https://b.test'] } }))

const tell = (name: string, told: unknown) =>
  phone.listeners.filter(listener => listener.name === name).forEach(({ hear }) => hear(told))

const now = 1_700_000_000_000
const HOUR = 3600_000
const signOut = () => clearLocationPrivacyKeys()
const signIn = () => window.dispatchEvent(new Event(LOCATION_PRIVACY_RESUME_EVENT))

const measured = (accuracy: number, timestamp = now): GeolocationPosition =>
  ({
    coords: { latitude: 55, longitude: 37, accuracy, speed: null, heading: NaN, altitude: null },
    timestamp,
  }) as GeolocationPosition

type Answer = Parameters<Geolocation['getCurrentPosition']>
const geolocation = {
  getCurrentPosition: vi.fn<(...given: Answer) => void>(),
  watchPosition: vi.fn<(...given: Answer) => number>(() => 7),
  clearWatch: vi.fn(),
}
const browserKnows = (position: GeolocationPosition | null) =>
  geolocation.getCurrentPosition.mockImplementation((found, failed) =>
    position ? found(position) : failed?.({} as GeolocationPositionError),
  )
const ipServices = vi.fn<(url: string) => object>()

beforeEach(() => {
  vi.useFakeTimers({ now })
  phone.platform = 'web'
  vi.stubGlobal('navigator', { geolocation })
  vi.stubGlobal('fetch', async (url: string) => Response.json(ipServices(url)))
  ipServices.mockReset().mockReturnValue({})
  signOut()
  signIn()
})
afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

describe('in a browser', () => {
  it.each([
    [49, 90],
    [50, 70],
    [100, 50],
  ])('a position exact to %i m has a confidence of %i', async (accuracy, confidence) => {
    browserKnows(measured(accuracy, now - 1000))
    const fix = await smartGeolocation.getLocation()
    expect(fix).toMatchObject({
      lat: 55,
      lon: 37,
      source: 'web',
      accuracy,
      confidence,
      timestamp: now - 1000,
    })
    expect(smartGeolocation.getLastPosition()).toBe(fix)
    // Only what can be relied on is kept for later.
    expect(JSON.parse(localStorage.geo_cache ?? 'null')).toEqual(
      confidence > 50 ? { lat: 55, lon: 37, accuracy, timestamp: now } : null,
    )
  })

  it('is where it was when it came to rest there', async () => {
    browserKnows(measured(20, now - HOUR))
    expect((await smartGeolocation.getLocation())?.timestamp).toBe(now - BROWSER_OPTIONS.maximumAge)
  })

  it('goes on to what is known less well, and says how old it is', async () => {
    browserKnows(null)
    const locate = async (allowCoarseFallback?: boolean) => {
      const fix = await smartGeolocation.getLocation({ allowCoarseFallback })
      return [fix?.source, fix?.confidence, fix?.timestamp]
    }
    const keep = (timestamp: number) => {
      localStorage.geo_cache = JSON.stringify({ lat: 55, lon: 37, accuracy: 20, timestamp })
    }
    keep(now - 2 * HOUR + 1)
    expect(await locate()).toEqual(['cached', 30, now - 2 * HOUR + 1])
    keep(now - 2 * HOUR)
    expect(await locate()).toEqual(['default', 5, now])

    // Services that have just failed are spared; then the second one answers.
    vi.setSystemTime(now + HOUR)
    ipServices
      .mockClear()
      .mockImplementation(url => (url.includes('b') ? { latitude: 56, longitude: 38 } : {}))
    expect(await locate(false)).toEqual(['default', 5, now + HOUR])
    expect(await locate()).toEqual(['ip_geoip', 20, now + HOUR])
    expect(await locate()).toEqual(['ip_geoip', 20, now + HOUR])
    expect(ipServices).toHaveBeenCalledTimes(2)
  })

  it('never passes the default point off as somebody’s position', async () => {
    browserKnows(null)
    await expect(smartGeolocation.getCurrentPosition()).rejects.toThrow('Geolocation unavailable')
    browserKnows(measured(20))
    expect(await smartGeolocation.getCurrentPosition({ timeout: 5000 })).toMatchObject({
      coords: { latitude: 55, longitude: 37, accuracy: 20 },
      source: 'web',
      confidence: 90,
      timestamp: now,
    })
    expect(geolocation.getCurrentPosition.mock.lastCall?.[2]).toMatchObject({ timeout: 5000 })
    browserKnows(null)
    localStorage.clear()
    expect((await smartGeolocation.getLocation({ allowCoarseFallback: false }))?.source).toBe('default')
    expect(smartGeolocation.getLastPosition()?.source).toBe('web')
  })

  it('tells every new position until the subscription or the sign-in ends', async () => {
    const heard: LocationFix[] = []
    const end = await smartGeolocation.subscribeRealtime(fix => void heard.push(fix))
    const [tellPosition] = geolocation.watchPosition.mock.lastCall!
    tellPosition(measured(60, 5))
    const farther = measured(20)
    tellPosition({ ...farther, coords: { ...farther.coords, latitude: 55.01 } } as GeolocationPosition)
    expect(heard).toMatchObject([
      { source: 'web_watch', confidence: 70, timestamp: now, isMoving: false, heading: null },
      { confidence: 90, isMoving: true },
    ])
    tellPosition(measured(1500))
    expect(JSON.parse(localStorage.geo_cache).accuracy, 'the next mast is kept for nobody').toBe(20)
    end()
    expect(geolocation.clearWatch).toHaveBeenCalledTimes(1)
    await smartGeolocation.subscribeRealtime(() => {})
    signOut()
    expect(geolocation.clearWatch).toHaveBeenCalledTimes(2)
  })

  it('notices a drive through town also where no speed is told', async () => {
    const moving: unknown[] = []
    await smartGeolocation.subscribeRealtime(fix => void moving.push(fix.isMoving))
    const [tellPosition] = geolocation.watchPosition.mock.lastCall!
    const { coords } = measured(20)
    for (let second = 0; second < 30; second++) {
      // 11 metres a second, then a red light.
      const latitude = 55 + Math.min(second, 12) / 10_000
      tellPosition({ coords: { ...coords, latitude }, timestamp: now } as GeolocationPosition)
      vi.advanceTimersByTime(1000)
    }
    expect(moving.slice(2, 20)).toEqual(Array(18).fill(true))
    expect(moving.at(-1)).toBe(false)
  })

  it('tells nobody that a driver stands at an airport all at once', async () => {
    const heard: number[] = []
    await smartGeolocation.subscribeRealtime(fix => void heard.push(fix.lat))
    const [tellPosition] = geolocation.watchPosition.mock.lastCall!
    const { coords } = measured(10)
    const drive = [55, 55.006, 55.2, 55.004]
    for (const [second, latitude] of drive.entries())
      tellPosition({
        coords: { ...coords, latitude },
        timestamp: now + 10_000 * second,
      } as GeolocationPosition)
    expect(heard).toEqual([55, 55.006, 55.004])
    expect(JSON.parse(localStorage.geo_cache).lat, 'what is told once the device knows nothing').toBe(55.004)
  })

  it('gives a phone some seconds to find more than the next mast', async () => {
    vi.stubGlobal('navigator', { geolocation, maxTouchPoints: 5 })
    let ask: 'getLocation' | 'getCurrentPosition' = 'getLocation'
    const locate = async (...later: GeolocationPosition[]) => {
      const locating = smartGeolocation[ask]({ patient: true })
      await vi.advanceTimersByTimeAsync(9999)
      const [tellPosition] = geolocation.watchPosition.mock.lastCall!
      later.forEach(tellPosition)
      await vi.advanceTimersByTimeAsync(1)
      return (await locating)?.accuracy
    }
    browserKnows(measured(1500))
    expect(await locate(measured(2000), measured(12))).toBe(12)
    expect(await locate(measured(2000))).toBe(1500)
    browserKnows(null)
    ask = 'getCurrentPosition'
    expect(await locate(measured(20))).toBe(20)
  })

  it('leaves nothing of one person to the next', async () => {
    browserKnows(measured(20))
    await smartGeolocation.getLocation()
    let answer = (_: GeolocationPosition) => {}
    geolocation.getCurrentPosition.mockImplementation(found => (answer = found))
    const late = smartGeolocation.getLocation()
    signOut()
    expect([smartGeolocation.getLastPosition(), await smartGeolocation.getLocation()]).toEqual([null, null])
    const watched = geolocation.watchPosition.mock.calls.length
    await smartGeolocation.subscribeRealtime(() => {})
    expect(geolocation.watchPosition).toHaveBeenCalledTimes(watched)

    signIn()
    answer(measured(20))
    expect([await late, smartGeolocation.getLastPosition(), localStorage.geo_cache]).toEqual([
      null,
      null,
      undefined,
    ])
    browserKnows(measured(20))
    expect((await smartGeolocation.getLocation())?.source).toBe('web')
  })
})

describe('on a phone', () => {
  const sample = { latitude: 55, longitude: 37, source: 'gps', accuracy: 5, timestamp: now / 1000 }

  beforeEach(() => {
    phone.platform = 'android'
    phone.getLocation.mockReset().mockResolvedValue(sample)
  })

  it('only the phone itself is asked', async () => {
    const fix = { lat: 55, lon: 37, source: 'gps', timestamp: now, fromNativePlugin: true }
    expect(await smartGeolocation.getLocation()).toMatchObject(fix)
    phone.getLocation.mockRejectedValue(new Error('no signal'))
    expect(await smartGeolocation.getLocation()).toBe(null)
    await expect(smartGeolocation.getCurrentPosition()).rejects.toThrow('Geolocation unavailable')
    expect(smartGeolocation.getLastPosition()).toMatchObject(fix)
  })

  it.each([
    ['a denial', 'location_permission_denied', () => Promise.reject({ code: 'location_permission_denied' })],
    ['a forged place', 'location_spoofing_suspected', async () => ({ ...sample, isSpoofed: true })],
    ['an impossible place', 'location_invalid_coordinates', async () => ({ ...sample, latitude: 91 })],
    ['no place', 'location_invalid_coordinates', async () => ({ latitude: 0, longitude: 0 })],
    ['any other failure', 'location_unavailable', () => Promise.reject(new Error('broken'))],
    ['silence', 'location_unavailable', () => new Promise(() => {})],
  ])('%s is told as %s', async (_, code, answer) => {
    phone.getLocation.mockImplementation(answer)
    const refusal = smartGeolocation.getLocation({ throwOnFailure: true }).catch(error => error)
    await vi.advanceTimersByTimeAsync(30_000)
    expect(await refusal).toMatchObject({
      name: 'NativeLocationError',
      code,
      message: `Location request failed: ${code}`,
    })
    expect(smartGeolocation.getLastPosition()).toBe(null)
    expect(smartGeolocation.isLocationPermissionDenied()).toBe(code === 'location_permission_denied')
  })

  it('subscribers hear true samples with their order, and never a forged one', async () => {
    const heard: unknown[] = []
    const end = await smartGeolocation.subscribeRealtime(fix =>
      heard.push([fix.lat, getPresentationContext()]),
    )
    tell('location', { ...sample, presentationGeneration: 1, presentationSequence: 2 })
    tell('location', { ...sample, latitude: 50, isSpoofed: true, reason: 'jump' })
    tell('location', { code: 'location_permission_denied' })
    expect(heard).toEqual([[55, { generation: 1, sequence: 2 }]])
    expect(smartGeolocation.getLastPosition()?.lat).toBe(55)
    expect(smartGeolocation.isLocationPermissionDenied()).toBe(true)

    const diagnosis = smartGeolocation.runDiagnostics()
    await vi.advanceTimersByTimeAsync(300)
    expect((await diagnosis).spoofDetection).toMatchObject({ isSpoofed: true, warnings: ['jump'] })

    end()
    await vi.advanceTimersByTimeAsync(29_999)
    expect(phone.listeners).toHaveLength(3)
    await vi.advanceTimersByTimeAsync(1)
    expect(phone.listeners).toHaveLength(0)
  })

  it('listens anew on demand, once for all who ask, and not after a sign-out', async () => {
    const heard = vi.fn()
    await smartGeolocation.subscribeRealtime(heard)
    const [old] = phone.listeners
    const both = [smartGeolocation.rebindRealtime(), smartGeolocation.rebindRealtime()]
    expect(await Promise.all(both)).toEqual([true, true])
    expect([phone.listeners.length, phone.listeners.includes(old!)]).toEqual([3, false])
    tell('location', sample)
    signOut()
    tell('location', sample)
    expect(heard).toHaveBeenCalledTimes(1)
    expect(await smartGeolocation.rebindRealtime()).toBe(false)
    await vi.waitFor(() => expect(phone.listeners).toHaveLength(0))
    phone.platform = 'web'
    expect(await smartGeolocation.rebindRealtime()).toBe(false)
  })

  it('tells of a hold only when it is one in every respect, and turns what follows the compass', async () => {
    const hold = {
      state: 'hold',
      decision: 'hold_initial',
      timestamp: now,
      continuityProven: false,
      allowAutoRecenter: false,
      serverEligible: false,
      localOnly: true,
    }
    const heard = vi.fn()
    const end = smartGeolocation.subscribeSpoofRadioMotionState(heard)
    const changes = [
      {},
      { decision: 'continuous' },
      { timestamp: 1.5 },
      { localOnly: false },
      { serverEligible: 0 },
    ]
    await vi.waitFor(() => expect(phone.listeners).toHaveLength(3))
    for (const change of changes) tell('spoofRadioMotionState', { ...hold, ...change })
    expect(heard.mock.calls).toEqual([[hold]])
    end()
    globalThis._onCompassUpdate = vi.fn()
    tell('compass', { heading: 90, timestamp: now })
    tell('compass', { heading: null })
    expect(vi.mocked(globalThis._onCompassUpdate).mock.calls).toEqual([[90, now]])
  })
})
