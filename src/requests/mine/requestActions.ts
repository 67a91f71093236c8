import type { HelpRequest } from '../helpRequest'

export type RequestAction = 'complete' | 'cancel' | 'rate' | 'pay' | 'share'

const actions: Partial<Record<string, RequestAction[]>> = {
  active: ['cancel', 'share'],
  accepted: ['complete', 'share'],
  in_progress: ['complete'],
  completed: ['rate', 'pay'],
}

/** What the author can do with a request as it stands now. */
export const actionsFor = ({ status, userHasRated, payment_completed }: HelpRequest): RequestAction[] =>
  (actions[status] ?? []).filter(
    action => !(action === 'rate' && userHasRated) && !(action === 'pay' && payment_completed),
  )
