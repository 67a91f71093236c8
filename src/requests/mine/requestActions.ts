import { isForgotten } from '../forgotten'
import { countOffers, isOver, isUnderWay, type HelpRequest } from '../helpRequest'
import { sortByTurn } from '../turn'
import t from './myRequestsTexts'

export type RequestAction = 'complete' | 'cancel' | 'rate' | 'pay' | 'share'

const actions: Partial<Record<string, RequestAction[]>> = {
  active: ['cancel', 'share'],
  accepted: ['complete', 'cancel', 'share'],
  in_progress: ['complete', 'cancel'],
  completed: ['rate', 'pay'],
}

/** What the author can do with a request as it stands now. Whose helper can't come has to be able to call it off. */
export function actionsFor(request: HelpRequest): RequestAction[] {
  const isDone = {
    rate: request.userHasRated,
    pay: request.payment_completed,
    cancel: request.helper_marked_done,
  } as Partial<Record<RequestAction, boolean>>
  return (actions[request.status] ?? []).filter(action => !isDone[action])
}

/** What a request waits for from its author; null while it is somebody else's turn. */
export function dueStep(request: HelpRequest): 'choose' | 'complete' | 'rate' | 'pay' | null {
  if (request.status === 'active') return countOffers(request) ? 'choose' : null
  if (isUnderWay(request)) return request.helper_marked_done ? 'complete' : null
  if (request.status !== 'completed') return null
  // Whether the helper has been rated is learnt later: that must not take the place of a button that stands there.
  if (!request.payment_completed) return 'pay'
  return request.userHasRated === false ? 'rate' : null
}

/** What a request waits for, in words. Whoever has paid in cash never marks it, and shall still read of the rating. */
export function dueStepText(request: HelpRequest) {
  const due = dueStep(request)
  return due && t(due === 'pay' && request.userHasRated === false ? 'due.payAndRate' : `due.${due}`)
}

/**
 * Whether the due step has a button in the list. A rating has none: that it is due is learnt only later, and its button
 * would push down the rows below.
 */
export const hasStepInRow = (request: HelpRequest) => ![null, 'rate'].includes(dueStep(request))

/** A help that people forgot to confirm never comes before a later one: its button would be taken for that one's. */
export const requestsByTurn = (requests: readonly HelpRequest[]) =>
  sortByTurn(requests, request => !isOver(request) && !isForgotten(request), dueStep)
