import { apiService } from '@/server/api/apiService'
import { statusOf } from '@/server/api/requestErrors'
import { hasHelperArrived, isOver } from '../helpRequest'
import { readHelpRequest } from '../helpRequestContract'

/** Whether nobody has to see any more where the helper is. */
export async function hasDriveEnded(requestId: string) {
  try {
    const request = readHelpRequest(await apiService.getHelpRequest(requestId))
    return isOver(request) || hasHelperArrived(request)
  } catch (error) {
    // It has been deleted.
    if (statusOf(error) === 404) return true
    throw error
  }
}
