import { distanceMeters } from '@/lib/distanceMeters'
import { parseLatLon } from '@/lib/parseLatLon'
import type { backgroundLocation } from '@/location/backgroundLocation'
import type { LocationFix } from '@/location/locationFix'
import { isGuessedLocation } from '@/location/locationUsagePolicy'
import type { NavigationPosition } from '@/navigation/navigationPosition'
import type { LatLonPair } from '@/navigation/route'
import type { Tone } from '@/ui/tone'
import type { TileCacheStats } from '../tiles/offline/tileCacheStats'
import t from './geoDebugTexts'

interface Fact {
  name: string
  value: string
  tone?: Tone
  note?: string
}

interface Known {
  now: number
  fix: LocationFix | null
  /** The phone's own way to positions. */
  device: { isNative: boolean; nativeReady: boolean }
  run: Pick<
    ReturnType<typeof backgroundLocation.getState>,
    'isActive' | 'useNative' | 'syncCount' | 'lastSyncTime'
  >
  tiles?: TileCacheStats
  /** While somebody is guided, where they are on their route. */
  guided?: { position: NavigationPosition; route: readonly LatLonPair[] } | null
}

const NOTHING = '—'

function figure(value: unknown, digits = 0, [least, most] = [-Infinity, Infinity]): string | null {
  const isSound = typeof value === 'number' && Number.isFinite(value) && value >= least && value <= most
  return isSound ? value.toFixed(digits) : null
}
const meters = (value: unknown, digits = 0, range?: [number, number]) => {
  const text = figure(value, digits, range)
  return text && t('meters', { value: text })
}
const yesOrNo = (answer: unknown) => (typeof answer === 'boolean' ? t(answer ? 'yes' : 'no') : NOTHING)
const joined = (...parts: (string | null | false | undefined)[]) =>
  parts.filter(Boolean).join(' · ') || NOTHING

const coordinates = (lat: number, lon: number) => `${lat.toFixed(5)}, ${lon.toFixed(5)}`

function routeFact(guided: Known['guided']): Fact {
  const name = t('route')
  if (!guided) return { name, value: t('off') }
  const { position, route } = guided
  const [distance, threshold] = [meters(position.routeMatchDistance), meters(position.routeMatchThreshold)]
  const index = figure(position.routeSegmentIndex)
  return {
    name,
    value: position.isPredicted
      ? position.source!
      : joined(t(position.routeMatched ? 'matched' : 'raw'), position.routeMatchReason),
    note: joined(
      distance && threshold && t('delta', { distance, threshold }),
      index && t('segment', { index }),
      t('input', { place: coordinates(position.lat, position.lon) }),
      t('points', { count: route.length }),
      route[0] && t('start', { place: coordinates(...route[0]) }),
    ),
  }
}

function trust(confidence: number | null | undefined): Tone {
  if (!((confidence ?? 0) >= 50)) return 'danger'
  return confidence! >= 70 ? 'success' : 'warning'
}

/** What those who test positions want to know of this device's, line by line. */
export function positionFacts({ now, fix, device, run, tiles, guided }: Known): Fact[] {
  const place = parseLatLon(fix?.lat, fix?.lon)
  const age = (time: number | null | undefined) =>
    time && time > 0 && time <= now ? t('ago', { seconds: Math.floor((now - time) / 1000) }) : NOTHING
  const movement = { true: 'moving', false: 'stationary' } as const
  const measured = parseLatLon(fix?.rawLatitude, fix?.rawLongitude)
  const snap = measured && place && meters(distanceMeters(measured, place))
  const plugin = device.nativeReady ? 'ready' : 'notReady'

  return [
    {
      name: t('position'),
      value: place ? coordinates(place.lat, place.lon) : NOTHING,
      note: fix?.source === 'default' ? t('referencePoint') : undefined,
    },
    { name: t('positionAge'), value: age(fix?.timestamp) },
    {
      name: t('source'),
      value: joined(fix?.source, meters(fix?.accuracy, 0, [0, Infinity]), fix?.isSpoofed && t('spoofed')),
      tone: fix?.isSpoofed ? 'danger' : isGuessedLocation(fix) ? 'warning' : undefined,
    },
    { name: t('heading360'), value: figure(fix?.heading, 0, [0, 359.999])?.concat('°') ?? NOTHING },
    {
      name: t('confidence'),
      value: joined(
        figure(fix?.confidence, 0, [0, 100])?.concat('%'),
        t(movement[`${fix?.isMoving}` as keyof typeof movement] ?? 'movementUnknown'),
      ),
      tone: trust(fix?.confidence),
    },
    {
      name: t('speed'),
      value: joined(
        typeof fix?.speed === 'number' &&
          fix.speed >= 0 &&
          t('speedKmh', { speed: (fix.speed * 3.6).toFixed(1) }),
      ),
    },
    { name: t('altitude'), value: meters(fix?.altitude, 1) ?? NOTHING },
    { name: t('sourceCounts'), value: t('noCounts') },
    {
      name: t('road'),
      value: fix?.isMapMatched
        ? joined(t('matched'), snap && t('snap', { distance: snap }))
        : place
          ? t('raw')
          : NOTHING,
    },
    routeFact(guided),
    {
      name: t('plugin'),
      value: t(device.isNative ? plugin : 'webMode'),
      tone: device.isNative ? (device.nativeReady ? 'success' : 'danger') : undefined,
    },
    {
      name: t('syncs'),
      value: joined(`${run.syncCount}`, t('mode', { mode: run.useNative ? 'Native' : 'Web' })),
      note: t('syncHint'),
    },
    {
      name: t('background'),
      value: joined(t('active', { answer: yesOrNo(run.isActive) }), `Native: ${yesOrNo(run.useNative)}`),
    },
    { name: t('lastSync'), value: age(run.lastSyncTime) },
    ...(tiles ? [{ name: t('tileCache'), value: t('tiles', { ...tiles }) }] : []),
  ]
}
