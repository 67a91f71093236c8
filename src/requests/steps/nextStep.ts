import { isForgotten } from '../forgotten'
import { isOver, stageOf, type HelpRequest } from '../helpRequest'

/** So near, a helper is there, whether or not they have said so. */
const AT_PLACE_KM = 0.3

/** Whether a helper has yet to get there. It counts as far while nobody knows how far it is. */
export const isFarAway = (km: number | null | undefined) => (km ?? Infinity) > AT_PLACE_KM

/** What the helper of a request does next; null while it is somebody else's turn. */
export function nextStep(request: HelpRequest) {
  if (isOver(request)) return null
  const steps = { chosen: 'onMyWay', driving: 'arrived', arrived: 'workDone', done: null } as const
  return steps[stageOf(request)]
}

/** The helper is on the way. */
export const isDriving = (request: HelpRequest) => nextStep(request) === 'arrived' && !isForgotten(request)

const TURNS = ['arrived', 'workDone', 'onMyWay'] as const

/**
 * Those that wait for their helper. Of several the one comes first to which they are on the way, or where they are, and
 * last what they have only forgotten to end.
 */
export function byNextStep<Help>(helped: readonly Help[], requestOf: (help: Help) => HelpRequest): Help[] {
  const turnOf = (help: Help) => {
    const request = requestOf(help)
    return TURNS.indexOf(nextStep(request)!) + (isForgotten(request) ? TURNS.length : 0)
  }
  return helped.filter(help => nextStep(requestOf(help))).sort((one, other) => turnOf(one) - turnOf(other))
}
