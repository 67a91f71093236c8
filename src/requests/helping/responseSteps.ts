import { isOver, isStanding, mayStillCome } from '../helpRequest'
import { byNextStep, isDriving, nextStep } from '../steps/nextStep'
import type { RouteStep } from '../steps/routeSteps'
import { sortByTurn } from '../turn'
import type { MyResponse } from './myResponsesContract'

/** The help has ended, whichever way, or nobody can accept the offer any more. */
export const isHelpOver = (response: MyResponse) => isStanding(response) && isOver(response.helpRequest)

export const nextRouteStepFor = ({ status, helpRequest }: MyResponse) =>
  status === 'accepted' ? nextStep(helpRequest) : null

/** The requests that the helper is on the way to. */
export const requestsEnRoute = (responses: readonly MyResponse[]) =>
  responses
    .filter(({ status }) => status === 'accepted')
    .map(({ helpRequest }) => helpRequest)
    .filter(isDriving)

export type HelperStep = RouteStep | 'confirmPayment' | 'rate'

/** All that the helper can do now about an offer. */
export function stepsFor(response: MyResponse): HelperStep[] {
  const { status, helpRequest, pendingPaymentId, payment_confirmed } = response
  const canRate = status === 'accepted' && helpRequest.status === 'completed'
  return [
    nextRouteStepFor(response) ?? [],
    pendingPaymentId && !payment_confirmed ? ('confirmPayment' as const) : [],
    canRate && helpRequest.userHasRated === false ? ('rate' as const) : [],
  ].flat()
}
/** What an offer waits for from its helper; null while it is somebody else's turn. */
export const dueStep = (response: MyResponse): HelperStep | null => stepsFor(response)[0] ?? null

/**
 * Whether the due step has a button in the list. A rating has none: that it is due is learnt only later, and its button
 * would push down the rows below.
 */
export const hasStepInRow = (response: MyResponse) => ![null, 'rate'].includes(dueStep(response))

/** Whoever has been chosen by two finds the one first to whom they are on the way, and last the one of last week. */
export function responsesByTurn(responses: readonly MyResponse[]) {
  const accepted = responses.filter(({ status }) => status === 'accepted')
  const awaited = byNextStep(accepted, ({ helpRequest }) => helpRequest)
  const others = responses.filter(response => !awaited.includes(response))
  return [
    ...awaited,
    ...sortByTurn(others, response => mayStillCome(response.helpRequest, response), dueStep),
  ]
}

const AN_HOUR = 3_600_000

/** A requester has had an hour to answer: the helper may be free again. */
export const isWithdrawable = ({ status, created_at, helpRequest }: MyResponse, now: number) =>
  status === 'pending' && !isOver(helpRequest) && (!created_at || now - Date.parse(created_at) >= AN_HOUR)
