import { beforeEach, expect, it, vi } from 'vitest'
import { diagnoseLocation, type LocationProbe } from './locationDiagnosis'

const now = 1_700_000_000_000
beforeEach(() => void vi.spyOn(Date, 'now').mockReturnValue(now))

const fix = { lat: 55, lon: 37, accuracy: 20, speed: 3, heading: 10, source: 'web', timestamp: now - 5000 }
const nothing = { fix: null, last: null }
const diagnose = (probe: Partial<LocationProbe>) =>
  diagnoseLocation({
    fix,
    durationMs: 40,
    last: null,
    blocked: null,
    sensors: { movedAt: null, compass: null },
    ...probe,
  })

it('tells all that is known of a good position', () => {
  const sensors = { movedAt: now - 60_000, compass: { heading: 90, at: now - 60_000 } }
  expect(diagnose({ sensors })).toEqual({
    timestamp: new Date(now).toISOString(),
    device: { isMoving: null, heading: 90, stepCount: null, sensorsInitialized: true },
    layers: {
      motion: { status: 'active', isMoving: null },
      network: { status: 'unavailable' },
      gps: { status: 'ok', source: 'web', accuracy: 20, speed: 3, time: 40, anomaly: false },
      ip: { status: 'unavailable', city: null },
      orientation: { status: 'active', heading: 90 },
      prediction: { status: 'inactive', lastPositionAge: 5000, stepPrediction: false },
      cache: { status: 'ok', age: 5000 },
      kalman: { status: 'inactive' },
    },
    summary: { workingLayers: 4, totalLayers: 8, anomalies: [] },
    spoofDetection: {
      isSpoofed: false,
      confidence: null,
      counters: { suspiciousAccuracy: null, crossValidationFailures: null },
      warnings: [],
    },
  })
})

it.each([
  ['web_watch', 'gps', 'web'],
  ['gps-strict-unanchored', 'gps', 'gps'],
  ['wifi', 'network', 'network'],
  ['wifi_rtt_verified', 'network', 'wifi_rtt'],
  ['ip_geoip', 'ip', 'ip'],
] as const)('counts %s to the layer %s', (source, layer, shown) => {
  expect(diagnose({ fix: { ...fix, source } }).layers[layer]).toMatchObject({ status: 'ok', source: shown })
})

const blocked = { at: now - 60_000, reason: 'jump' }
it.each<[string, Partial<LocationProbe>, string[]]>([
  ['no position', nothing, ['location_probe_failed']],
  ['an earlier position only', { fix: null, last: fix }, ['location_probe_failed']],
  ['the default point', { fix: { ...fix, source: 'default' } }, ['default_location_fallback']],
  ['a kept position', { fix: { ...fix, source: 'cached' } }, ['cached_location_fallback']],
  ['a simulator', { fix: { ...fix, source: 'gps_simulator' } }, ['development_simulator_source']],
  ['a forged position', { ...nothing, blocked }, ['spoof_blocked']],
  ['one forged long ago', { blocked: { ...blocked, at: now - 60_001 } }, []],
])('names what is wrong with %s', (_, probe, anomalies) => {
  const { summary, layers } = diagnose(probe)
  expect(summary.anomalies).toEqual(anomalies)
  expect(layers.gps.status).toBe(anomalies.length ? 'unavailable' : 'ok')
})

it('never takes the default point for a position', () => {
  const { prediction, cache } = diagnose({ fix: { ...fix, source: 'default' } }).layers
  expect([prediction, cache]).toEqual([
    { status: 'no_base_position', lastPositionAge: null, stepPrediction: false },
    { status: 'empty' },
  ])
})
