import type { LatLon } from '@/lib/parseLatLon'
import { defineTexts } from '@/lib/texts'
import {
  bearing,
  lengthsAlong,
  metersUpTo,
  normalizeHeading,
  placeTowards,
  pointAlong,
  toLatLon,
  turnBetween,
} from '../geometry'
import { NAV_CONFIG } from '../navConfig'
import type { NavigationRoute } from '../route'
import type { createRouteMatching } from './routeMatching'

const t = defineTexts('nav.signal', {
  lost: ['Нет сигнала', 'No signal'],
  predicted: ['Предсказание', 'Prediction'],
  network: ['Сеть', 'Network'],
  satellites: ['GPS', 'GPS'],
  wifi: ['WiFi', 'WiFi'],
  rough: ['Низкая точность', 'Low accuracy'],
})

interface PredictedPosition extends LatLon {
  isPredicted: true
  /** Nobody knows any more how they have gone on: this is where they were last. */
  isStale: boolean
  /** In seconds. */
  timeSinceGPS: number
  /** In percent. */
  confidence: number
  /** In km/h. */
  speed: number
  heading: number | null
  /** Metres of the route since the last position; none beside it. */
  alongRoute?: number
  /** The stretch of the route that they are on by now. */
  segmentIndex?: number
}

interface SignalStatus {
  status: 'lost' | 'weak' | 'good' | 'excellent'
  label: string
  accuracy: number | null
  source: string | null
}

/** Whoever goes in another direction than the road, by so many degrees, doesn't follow it. */
const ASTRAY = 60
/** In km/h. */
const STANDING = 1
/** In metres: so short before a turn somebody still looks the way they came. */
const BEFORE_TURN = 2

/** In km/h: whoever stops has stopped at once. */
const smoothSpeed = (before: number, now: number) =>
  now <= 0.5 ? 0 : before ? 0.3 * now + 0.7 * before : now

const smoothHeading = (before: number | null, now: number | null) =>
  before === null || now === null ? now : normalizeHeading(before + 0.4 * turnBetween(before, now))

/** Tells where somebody is between two positions and, for a while, without any. */
export function createDeadReckoning(
  currentRoute: () => NavigationRoute | null,
  matchPosition: ReturnType<typeof createRouteMatching>,
  metersToManeuver = () => Infinity,
) {
  let last: { place: LatLon; time: number; speed: number; heading: number | null } | null = null
  /** One position alone says nothing of a way. */
  let isOnTheWay = false
  let signal = { accuracy: 10, source: 'gps' }

  const secondsSince = (now: number) => (last ? (now - last.time) / 1000 : Infinity)

  /** People who follow their route go on along it, also round a bend. Whether they take the next turn only they know. */
  function goAlongRoute(wanted: number) {
    const { place, speed, heading } = last!
    const motion = { accuracyMeters: signal.accuracy, speedMps: speed / 3.6, headingDegrees: heading }
    const match = matchPosition(place, motion)
    if (!match?.matched || match.headingDifference! > ASTRAY) return null
    const { geometry } = currentRoute()!
    const meters = Math.min(wanted, Math.max(0, metersToManeuver() - BEFORE_TURN))
    const along = metersUpTo(geometry, match.segmentIndex, match.segmentProgress) + meters
    const at = (meters: number) => pointAlong(geometry, meters)
    return {
      ...toLatLon(at(along)),
      heading: bearing(at(along - 2), at(along + 2)),
      alongRoute: meters,
      segmentIndex: lengthsAlong(geometry).filter(length => length <= along).length - 1,
    }
  }

  function goStraight(meters: number) {
    const { place, heading } = last!
    if (!meters) return { ...place, heading }
    if (heading === null) return null
    return { ...placeTowards(place, meters, heading), heading }
  }

  return {
    /** A measured position; the speed in km/h. */
    addPositionToHistory(lat: number, lon: number, speed = 0, heading: number | null = null) {
      isOnTheWay = last !== null
      last = {
        place: { lat, lon },
        time: Date.now(),
        speed: smoothSpeed(last?.speed ?? 0, speed),
        heading: smoothHeading(last?.heading ?? null, normalizeHeading(heading)),
      }
    },

    /** Null while nothing can be told, or nothing needs to be. */
    predictPosition(now = Date.now()): PredictedPosition | null {
      const timeSinceGPS = secondsSince(now)
      if (!last || !isOnTheWay || timeSinceGPS < 0.5) return null
      const known = { isPredicted: true, timeSinceGPS, speed: last.speed } as const
      if (timeSinceGPS > NAV_CONFIG.maxPredictionTime) {
        return { ...known, ...last.place, heading: last.heading, isStale: true, confidence: 5 }
      }

      const isStanding = last.speed < STANDING
      const meters = isStanding ? 0 : (last.speed / 3.6) * timeSinceGPS
      const place = goAlongRoute(meters) ?? goStraight(meters)
      const [hold, least] = isStanding ? [0.9, 20] : [0.88, 10]
      const confidence = Math.max(least, Math.round(100 * hold ** timeSinceGPS))
      return place && { ...known, ...place, isStale: false, confidence }
    },

    updateGpsSignalData(accuracy?: number | null, source?: string | null) {
      signal = { accuracy: accuracy! > 0 ? accuracy! : signal.accuracy, source: source || signal.source }
    },

    getGPSStatus(): SignalStatus {
      const seconds = secondsSince(Date.now())
      const { accuracy, source } = signal
      const weak = (label: string, from = source) =>
        ({ status: 'weak', label, accuracy, source: from }) as const
      if (seconds > 10) return { status: 'lost', label: t('lost'), accuracy: null, source: null }
      if (seconds > 5) return weak(t('predicted'), 'prediction')
      if (source === 'network' || source === 'ip') return weak(t('network'))
      if (accuracy > 50) return weak(t('rough'))
      if (accuracy > 15) return weak(source.startsWith('wifi_rtt') ? t('wifi') : t('satellites'))
      return { status: accuracy > 5 ? 'good' : 'excellent', label: t('satellites'), accuracy, source }
    },

    /** The accuracy of the last position, for whoever has no other. */
    getAccuracy: () => signal.accuracy,

    forgetPositions() {
      last = null
      isOnTheWay = false
    },
  }
}
