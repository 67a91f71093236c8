import IconBattery from '~icons/ph/car-battery'
import IconBatteryFill from '~icons/ph/car-battery-fill'
import IconFuel from '~icons/ph/gas-pump'
import IconFuelFill from '~icons/ph/gas-pump-fill'
import IconQuestion from '~icons/ph/question'
import IconQuestionFill from '~icons/ph/question-fill'
import IconSiren from '~icons/ph/siren'
import IconSirenFill from '~icons/ph/siren-fill'
import IconWheel from '~icons/ph/steering-wheel'
import IconWheelFill from '~icons/ph/steering-wheel-fill'
import IconTire from '~icons/ph/tire'
import IconTireFill from '~icons/ph/tire-fill'
import IconTruck from '~icons/ph/truck'
import IconTruckFill from '~icons/ph/truck-fill'
import IconWrench from '~icons/ph/wrench'
import IconWrenchFill from '~icons/ph/wrench-fill'
import { formatDate, fromNow, timeOfDay } from '@/lib/formatDate'
import { logger } from '@/server/logger'
import { beganAt, isForgotten } from './forgotten'
import { isUnderWay, stageOf, type HelpRequest, type ProblemType } from './helpRequest'
import t from './requestTexts'

const FIRST_YEAR = 2020

/* How the kinds of trouble, the states, the times and the distances of help requests are told to people. */

const problemIcons = {
  battery: [IconBattery, IconBatteryFill],
  fuel: [IconFuel, IconFuelFill],
  towing: [IconTruck, IconTruckFill],
  tire: [IconTire, IconTireFill],
  sober_driver: [IconWheel, IconWheelFill],
  road_conflict: [IconSiren, IconSirenFill],
  other: [IconWrench, IconWrenchFill],
} as const satisfies Record<ProblemType, unknown>
const unknownProblem = [IconQuestion, IconQuestionFill] as const

const iconsOf = (type: unknown) =>
  Object.hasOwn(problemIcons, String(type)) ? problemIcons[type as ProblemType] : unknownProblem

export { getProblemTypeName } from '@/shell/problemNames'
export const getProblemIcon = (type: unknown) => iconsOf(type)[0]
/** Of a type that has been chosen. */
export const getFilledProblemIcon = (type: unknown) => iconsOf(type)[1]

const statusNames = {
  active: 'status.active',
  pending: 'status.pending',
  accepted: 'status.accepted',
  pending_acceptance: 'status.pendingAcceptance',
  in_progress: 'status.inProgress',
  completed: 'status.completed',
  cancelled: 'status.cancelled',
  expired: 'status.expired',
} as const

const responseStatusNames = {
  pending: 'status.pending',
  accepted: 'response.accepted',
  rejected: 'response.rejected',
  cancelled: 'response.cancelled',
} as const

const nameOf = (names: Record<string, Parameters<typeof t>[0]>, status: string): string =>
  Object.hasOwn(names, status) ? t(names[status]!) : status
export const getStatusName = (status: string) => nameOf(statusNames, status)
export const getResponseStatusName = (status: string) => nameOf(responseStatusNames, status)

/** Where a request stands for the one who has made it. */
export const stageText = (request: HelpRequest) =>
  isUnderWay(request) ? t(`stage.${stageOf(request)}`) : getStatusName(request.status)

/** The last day in words, anything else in full. */
export function requestDate(value: string | null | undefined, now: number): string {
  if (!value) {
    logger.warn('A date is missing')
    return t('date.missing')
  }
  const year = new Date(value).getFullYear()
  const isPlausible = year >= FIRST_YEAR && year <= new Date(now).getFullYear() + 1
  if (!isPlausible) {
    logger.error('A date can’t be read:', value)
    return t('date.invalid')
  }
  const hours = (now - Date.parse(value)) / 3600_000
  if (hours > -1 && hours < 24) return fromNow(value, now)
  return `${formatDate(value, { day: '2-digit', month: 'long' })} ${year}, ${timeOfDay(value)}`
}

/** When a help was that nobody has ended: in place of words that sound like now. */
export const dateIfForgotten = (request: HelpRequest) =>
  isForgotten(request) ? requestDate(beganAt(request), Date.now()) : undefined

export const formatDistance = (kilometres: number): string =>
  kilometres < 1
    ? t('distance.meters', { value: Math.round(kilometres * 1000) })
    : t('distance.kilometers', { value: kilometres.toFixed(1) })
