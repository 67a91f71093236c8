import IconBattery from '~icons/ph/battery-charging-duotone'
import IconCar from '~icons/ph/car-profile-duotone'
import IconFuel from '~icons/ph/gas-pump-duotone'
import IconSiren from '~icons/ph/siren-duotone'
import IconTaxi from '~icons/ph/taxi-duotone'
import IconTire from '~icons/ph/tire-duotone'
import IconWrench from '~icons/ph/wrench-duotone'
import type { HelpRequest, ProblemType } from '@/requests/helpRequest'
import { getAgreedAmount } from '@/requests/requestPricing'
import { shortDateAndTime } from '@/lib/formatDate'
import { durationInLargestUnit } from '@/lib/durationInLargestUnit'
import { parseLatLon, type LatLon } from '@/lib/parseLatLon'
import { formatRoubles } from '@/ui/formatFigure'
import t from './mapRequestTexts'

const problems = {
  battery: ['problem.battery', IconBattery],
  fuel: ['problem.fuel', IconFuel],
  tire: ['problem.tire', IconTire],
  towing: ['problem.towing', IconCar],
  sober_driver: ['problem.soberDriver', IconTaxi],
  road_conflict: ['problem.roadConflict', IconSiren],
  other: ['problem.other', IconWrench],
} as const satisfies Record<ProblemType, unknown>

/** A request as the map shows it, with what its hosts know besides. */
export type MapRequest = HelpRequest & {
  /** From the person who looks, where both places are known. */
  distanceKm?: number | null
  /** The person who looks is its helper. */
  isHelped?: boolean
  /** They are on the way there, and read beside the map what becomes of it. */
  isServed?: boolean
}

export const placeOfRequest = ({ latitude, longitude }: HelpRequest): LatLon | null =>
  parseLatLon(latitude, longitude)

const LONGEST_DESTINATION = 180

/** What a request says on the map, in the language of now. */
export function requestPresentation(request: MapRequest, now = Date.now()) {
  const { problem_type: type } = request
  const [name, icon] = problems[Object.hasOwn(problems, type) ? (type as keyof typeof problems) : 'other']
  const problem = t(name)
  const told = getAgreedAmount(request)
  const amount = told && told > 0 ? told : null
  const reward = amount ? formatRoubles(amount) : ''
  const price = reward || t('priceOnAgreement')
  const heading = request.title || request.problem_type_name || problem
  return {
    icon,
    problem,
    amount,
    reward,
    price,
    isUrgent: request.is_urgent === true || request.priority === 'urgent',
    heading,
    description: request.description || t('descriptionFallback'),
    /** What a drive there is called. */
    destination: (request.description || heading).slice(0, LONGEST_DESTINATION),
    age: formatAge(request.created_at, now),
    label: t('markerTitle', { problem, price }),
  }
}

function formatAge(value: unknown, now: number) {
  const time = Date.parse(String(value))
  if (isNaN(time)) return ''
  const { unit, count } = durationInLargestUnit(now - time)
  if (unit === 'day') return shortDateAndTime(time, 'en-US')
  return count ? t(`${unit}sAgo`, { count }) : t('justNow')
}
