import { sweepExpiredAdminAssistantTurns } from './adminAssistantTurns'
import { sweepExpiredAssistantDeliveries } from './assistantDeliveries'

/** Removes answers of the assistant that are kept here past their time, those of administrators too. */
export const sweepExpiredAnswers = () =>
  Promise.all([sweepExpiredAssistantDeliveries(), sweepExpiredAdminAssistantTurns()])
