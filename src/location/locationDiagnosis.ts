import type { SensorReadings } from './deviceSensors'
import { isValidLatLon, type LocationFix } from './locationFix'
import { isGuessedLocation } from './locationUsagePolicy'

/** For how long a reading, or a forged position that was refused, still says something about now. */
const RECENT_MS = 60_000

export interface LocationProbe {
  /** What the position service has just answered. */
  fix: LocationFix | null
  durationMs: number
  /** The last position known before. */
  last: LocationFix | null
  /** The last forged position that was refused. */
  blocked: { at: number; reason: string } | null
  sensors: SensorReadings
}

const FAMILIES = {
  network: ['cell', 'cell_fingerprint', 'network', 'unified_fingerprint', 'wifi_fingerprint', 'wifi_rtt'],
  gps: ['fused', 'glonass', 'gps', 'native', 'web'],
  ip: ['ip'],
  prediction: ['inertial', 'prediction'],
  simulator: ['gps_simulator', 'simulator'],
}

/** Sources go by many names; here one for each kind. */
function sourceOf(fix: LocationFix): string {
  const source = fix.source?.trim().toLowerCase() || 'default'
  if (source === 'default' || source === 'cached') return source
  if (isGuessedLocation(fix)) return 'ip'
  if (source.startsWith('gps-')) return 'gps'
  return { web_watch: 'web', wifi: 'network', wifi_rtt_verified: 'wifi_rtt' }[source] ?? source
}

const isUsable = (fix: LocationFix) =>
  isValidLatLon(fix.lat, fix.lon) &&
  fix.isSpoofed !== true &&
  !['default', ...FAMILIES.simulator].includes(sourceOf(fix))

/** Whether a way to find the place has given the position, and how good it is. */
type Origin = {
  status: 'ok' | 'unavailable'
  source?: string
  accuracy?: number | null
  speed?: number | null
  time?: number
  anomaly?: boolean
}

type LayerStatus = 'active' | 'inactive' | 'ok' | 'empty' | 'no_base_position' | 'unavailable'

export type LocationDiagnosticsReport = ReturnType<typeof diagnoseLocation>

/** What an operator is shown of the positioning of the device they hold. */
export function diagnoseLocation({ fix, durationMs, last, blocked, sensors }: LocationProbe) {
  const now = Date.now()
  const isRecent = (at: number | null | undefined) => at != null && now - at <= RECENT_MS
  const isSpoofed = isRecent(blocked?.at)

  const base = fix ?? last
  const baseSource = base && sourceOf(base)
  /** The default point was never anybody's position. */
  const hasPosition = base !== null && baseSource !== 'default'
  const baseAge = hasPosition && base.timestamp ? Math.max(0, now - base.timestamp) : null
  const baseUsable = base !== null && isUsable(base)
  const good = fix && isUsable(fix) && !isSpoofed ? fix : null
  const comesFrom = (family: keyof typeof FAMILIES) => good && FAMILIES[family].includes(sourceOf(good))

  const isMoving = base?.isMoving ?? null
  const compass = isRecent(sensors.compass?.at) ? sensors.compass : null
  const heading = compass?.heading ?? base?.heading ?? null
  const accelerometer = isRecent(sensors.movedAt)
  const predicted = comesFrom('prediction') === true

  const measured: Origin = {
    status: 'ok',
    ...(good && { source: sourceOf(good), accuracy: good.accuracy ?? null }),
  }
  const timed: Origin = { ...measured, time: durationMs, anomaly: false }
  const unavailable: Origin = { status: 'unavailable' }

  const layers = {
    motion: { status: accelerometer ? 'active' : 'inactive', isMoving },
    network: comesFrom('network') ? timed : unavailable,
    gps: comesFrom('gps') ? { ...timed, speed: good?.speed ?? null } : unavailable,
    ip: { ...(comesFrom('ip') ? measured : unavailable), city: null },
    orientation: { status: heading === null ? 'inactive' : 'active', heading },
    prediction: {
      status: predicted ? 'active' : hasPosition ? 'inactive' : 'no_base_position',
      lastPositionAge: baseAge,
      stepPrediction: predicted,
    },
    cache: {
      status: baseUsable && baseAge !== null ? 'ok' : 'empty',
      ...(baseUsable && { age: baseAge }),
      ...(baseSource === 'cached' && { source: baseSource }),
    },
    // Positions aren't smoothed here.
    kalman: { status: 'inactive' },
  } satisfies Record<string, { status: LayerStatus; [known: string]: unknown }>

  const anomalies = {
    location_probe_failed: !fix && !isSpoofed,
    default_location_fallback: baseSource === 'default',
    cached_location_fallback: baseSource === 'cached',
    development_simulator_source: baseSource !== null && FAMILIES.simulator.includes(baseSource),
    spoof_blocked: isSpoofed,
  }

  return {
    timestamp: new Date(now).toISOString(),
    device: {
      isMoving,
      heading,
      /** Nobody counts them. */
      stepCount: null,
      sensorsInitialized: accelerometer || compass !== null,
    },
    layers,
    summary: {
      workingLayers: Object.values(layers).filter(({ status }) => ['active', 'ok'].includes(status)).length,
      totalLayers: 8,
      anomalies: (Object.keys(anomalies) as (keyof typeof anomalies)[]).filter(name => anomalies[name]),
    },
    spoofDetection: {
      isSpoofed,
      confidence: null,
      counters: { suspiciousAccuracy: null, crossValidationFailures: null },
      warnings: isSpoofed && blocked ? [blocked.reason] : [],
    },
  }
}
