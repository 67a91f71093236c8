import type { LocationDiagnosticsReport } from '@/location/locationDiagnosis'
import { conditionLooks } from '../../../frame/conditionLooks'
import t from './geoTexts'

type Layers = LocationDiagnosticsReport['layers']
type LayerName = keyof Layers
/** What is known of something, each by what it is called. */
type Facts = Record<string, string>

const statuses = {
  active: ['layerStatus.active', conditionLooks.ok.tone],
  ok: ['layerStatus.ok', conditionLooks.ok.tone],
  /** It doesn't tell whether by satellites, which many devices don't have. */
  browser: ['layerStatus.browser', conditionLooks.ok.tone],
  inactive: ['layerStatus.inactive', conditionLooks.warning.tone],
  empty: ['layerStatus.empty', conditionLooks.critical.tone],
  no_base_position: ['layerStatus.noBasePosition', conditionLooks.critical.tone],
  unavailable: ['layerStatus.unavailable', conditionLooks.critical.tone],
  unchecked: ['layerStatus.unchecked', conditionLooks.unknown.tone],
} as const

type Known = number | null | undefined
const measured = (value: Known, digits: number, unit = '') =>
  value == null ? t('unavailable') : value.toFixed(digits) + unit
const angle = (value: Known) => measured(value, 1, '°')
const movement = (isMoving: boolean | null) =>
  isMoving === null ? t('unavailable') : t(isMoving ? 'moving' : 'still')
const yesOrNo = (answer: boolean) => t(answer ? 'yes' : 'no')

/** Where a position comes from. Only one of them gives it. */
const origins = ['network', 'gps', 'ip', 'prediction'] as const
const works = ({ status }: { status: string }) => status === 'ok' || status === 'active'
export const isLocated = ({ layers }: LocationDiagnosticsReport) => origins.some(name => works(layers[name]))

const sourceText = (source: string) => (source === 'web' ? t('satellitesOrNetwork') : source)

/** What each layer tells, in their order, whether it works or not. */
const facts: { [Name in LayerName]: (layer: Layers[Name]) => Facts } = {
  motion: ({ status, isMoving }) => ({
    [t('accelerometer')]: movement(status === 'active' ? isMoving : null),
  }),
  network: layer =>
    layer.source
      ? {
          [t('source')]: sourceText(layer.source),
          [t('accuracy')]: measured(layer.accuracy, 1, ' m'),
          [t('duration')]: measured(layer.time, 0, ' ms'),
        }
      : { [t('availability')]: t('unavailable') },
  gps: layer =>
    layer.source
      ? {
          [t('source')]: sourceText(layer.source),
          [t('accuracy')]: measured(layer.accuracy, 1, ' m'),
          [t('speed')]: measured(layer.speed, 1, ' m/s'),
          [t('duration')]: measured(layer.time, 0, ' ms'),
        }
      : { [t('availability')]: t('gpsUnavailable') },
  ip: layer =>
    layer.source
      ? {
          [t('source')]: sourceText(layer.source),
          [t('city')]: layer.city ?? t('unknown'),
          [t('accuracy')]: measured(layer.accuracy, 0, ' m'),
        }
      : {},
  orientation: ({ heading }) => ({ [t('heading')]: angle(heading) }),
  prediction: ({ lastPositionAge, stepPrediction }) => ({
    [t('lastPosition')]:
      lastPositionAge === null
        ? t('unavailable')
        : t('secondsAgo', { count: Math.round(lastPositionAge / 1000) }),
    [t('stepPrediction')]: yesOrNo(stepPrediction),
  }),
  cache: ({ age }) => ({
    [t('cacheAge')]: age == null ? t('cacheEmpty') : t('minutes', { count: Math.round(age / 60_000) }),
  }),
  kalman: () => ({ [t('latitude')]: t('unavailable'), [t('longitude')]: t('unavailable') }),
}

function statusOf(report: LocationDiagnosticsReport, name: LayerName): keyof typeof statuses {
  const layer = report.layers[name]
  if (works(layer)) return 'source' in layer && layer.source === 'web' ? 'browser' : layer.status
  // Nobody has asked for a place by the internet address, nor for any other once there was one.
  const isAsked = name !== 'ip' && !(isLocated(report) && (name === 'network' || name === 'gps'))
  return isAsked ? layer.status : 'unchecked'
}

function describe<Name extends LayerName>(report: LocationDiagnosticsReport, name: Name) {
  const status = statusOf(report, name)
  const [label, tone] = statuses[status]
  return {
    name,
    title: t(`layer.${name}`),
    status: t(label),
    tone,
    facts: status === 'unchecked' ? undefined : facts[name](report.layers[name]),
  }
}

export const locationLayerFacts = (report: LocationDiagnosticsReport) =>
  (Object.keys(facts) as LayerName[]).map(name => describe(report, name))

export const deviceSensorFacts = ({ device }: LocationDiagnosticsReport): Facts => ({
  [t('movement')]: movement(device.isMoving),
  [t('compass')]: angle(device.heading),
  [t('steps')]: measured(device.stepCount, 0),
  [t('sensors')]: yesOrNo(device.sensorsInitialized),
})

export const spoofFacts = ({
  spoofDetection: { confidence, counters },
}: LocationDiagnosticsReport): Facts => ({
  [t('spoof.confidence')]: measured(confidence, 0, '%'),
  [t('spoof.suspiciousAccuracy')]: measured(counters.suspiciousAccuracy, 0),
  [t('spoof.crossValidation')]: measured(counters.crossValidationFailures, 0),
})
