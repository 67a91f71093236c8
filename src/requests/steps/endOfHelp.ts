import { apiService } from '@/server/api/apiService'
import { statusOf } from '@/server/api/requestErrors'
import { isForgotten } from '../forgotten'
import { hasHelperArrived, isOver, type HelpRequest } from '../helpRequest'
import { readHelpRequest } from '../helpRequestContract'

/** What has been deleted has ended in any case. */
const askWhether = (hasEnded: (request: HelpRequest) => boolean) => async (requestId: string) => {
  try {
    return hasEnded(readHelpRequest(await apiService.getHelpRequest(requestId)))
  } catch (error) {
    if (statusOf(error) === 404) return true
    throw error
  }
}

/** Whether nobody can offer help any more. */
export const checkOffersClosed = askWhether(({ status }) => status !== 'active')

/** Whether nobody waits for help any more. */
export const checkRequestEnded = askWhether(isOver)

/** Whether nobody has to see any more where the helper is. */
export const checkDriveEnded = askWhether(
  request =>
    isOver(request) || hasHelperArrived(request) || Boolean(request.en_route && isForgotten(request)),
)
