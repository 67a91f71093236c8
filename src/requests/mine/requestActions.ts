import type { HelpRequest, RequestStatus } from '../helpRequest'

export type RequestAction = 'complete' | 'cancel' | 'rate' | 'pay' | 'share'

/** One of the person's own requests. */
export interface MyRequest extends HelpRequest {
  /** The person has rated the helper. */
  userHasRated?: boolean
}

const actions: Partial<Record<RequestStatus, RequestAction[]>> = {
  active: ['cancel', 'share'],
  accepted: ['complete', 'share'],
  in_progress: ['complete'],
  completed: ['rate', 'pay'],
}

/** What the author can do with a request as it stands now. */
export const actionsFor = ({ status, userHasRated, payment_completed }: MyRequest): RequestAction[] =>
  (actions[status] ?? []).filter(
    action => !(action === 'rate' && userHasRated) && !(action === 'pay' && payment_completed),
  )
