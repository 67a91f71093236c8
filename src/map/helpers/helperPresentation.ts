import { durationInLargestUnit } from '@/lib/durationInLargestUnit'
import { resolveAvatarUrl } from '@/shell/mediaUrls'
import peopleTexts from '@/shell/peopleTexts'
import { accuracyValueAndUnit } from '../accuracyValueAndUnit'
import { locationSourceLabel } from '../locationSources'
import { isOnline, type Helper } from './helper'
import t from './helperTexts'

/** Up to how many metres a position may be off for how good a signal, in percent. */
const SIGNAL_WITHIN = [
  [5, 100],
  [10, 95],
  [20, 85],
  [30, 80],
  [50, 70],
  [100, 50],
  [200, 30],
  [500, 15],
  [Infinity, 5],
] as const

const SIGNAL_BY_SOURCE = new Map(
  Object.entries({
    gps: 95,
    agps: 90,
    stationary: 90,
    bluetooth: 85,
    fused: 85,
    wifi: 80,
    network: 65,
    cell: 60,
    prediction: 40,
    dead_reckoning: 35,
  }),
)
const SIGNAL_UNKNOWN = 70

const CARS = ['sedan', 'suv', 'truck', 'van', 'motorcycle'] as const
const TIERS = ['bronze', 'silver', 'gold', 'diamond'] as const

const PRECISE_METERS = 50
/** Browsers don't say how they have found out; there the accuracy alone decides. */
const MAY_BE_PRECISE = /^((gps|agps|gnss|fused)([-_]|$)|web$|web_watch$)/

const text = (value: unknown) => (typeof value === 'string' ? value.trim() : '')

function accuracyOf({ told }: Helper) {
  const accuracy = Number(told.last_location_accuracy ?? NaN)
  return accuracy >= 0 && accuracy < Infinity ? accuracy : null
}

export const nameOf = ({ told }: Helper) =>
  text(told.first_name) || text(told.name) || text(told.full_name).split(/\s+/)[0] || peopleTexts('helper')

/** What a helper's marker says. */
export const markerPresentation = (helper: Helper) => ({
  name: nameOf(helper),
  fullName: text(helper.told.full_name) || nameOf(helper),
  picture: resolveAvatarUrl(text(helper.told.avatar_url)),
  isOnline: isOnline(helper),
  isApproximate: isApproximate(helper),
  tier: TIERS.find(tier => tier === helper.told.premium_status),
  title: t(isOnline(helper) ? 'markerOnline' : 'markerOffline', { name: nameOf(helper) }),
})

/** What a press on it tells. */
export const helperPresentation = (helper: Helper, now = Date.now()) => ({
  ...markerPresentation(helper),
  seen: formatLastSeen(helper, now),
  speed: speedOf(helper),
  signal: signalOf(helper),
  accuracy: formatAccuracy(helper),
  car: CARS.find(car => car === helper.told.car_type),
  source: locationSourceLabel(helper.told.last_location_source || 'network'),
})

function isApproximate(helper: Helper): boolean {
  const source = text(helper.told.last_location_source).toLowerCase()
  return (accuracyOf(helper) ?? 0) > PRECISE_METERS || (source !== '' && !MAY_BE_PRECISE.test(source))
}

/** How good the position of a helper is, in percent. */
function signalOf(helper: Helper): number {
  const accuracy = accuracyOf(helper)
  if (accuracy !== null) return SIGNAL_WITHIN.find(([metres]) => accuracy <= metres)![1]
  return SIGNAL_BY_SOURCE.get(text(helper.told.last_location_source).toLowerCase()) ?? SIGNAL_UNKNOWN
}

/** How far a position may be off, or nothing. */
function formatAccuracy(helper: Helper): string {
  const figure = accuracyValueAndUnit(accuracyOf(helper))
  return figure ? `±${figure.value} ${figure.unit}` : ''
}

/** Null for whoever stands. */
function speedOf({ told }: Helper): number | null {
  const kmh = Number(told.last_location_speed) * 3.6
  return kmh >= 1 && kmh < Infinity ? Math.round(kmh) : null
}

const NOW_MS = 30_000

function formatLastSeen({ at }: Helper, now: number): string {
  if (at === null) return ''
  const { unit, count } = durationInLargestUnit(now - at)
  if (count) return t(`${unit}sAgo`, { count })
  return t(now - at < NOW_MS ? 'now' : 'justNow')
}
