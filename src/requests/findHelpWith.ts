import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { fetchMyResponses } from './helping/useMyResponses'
import { isUnderWay, type HelpRequest } from './helpRequest'
import { readHelpRequests } from './helpRequestContract'

const isAwaited = (request: HelpRequest) => isUnderWay(request) && !request.helper_marked_done

/** The help for which one of two people still waits: the signed-in one, or somebody else whose helper they are. */
export async function findHelpWith(userId: string, run: Run) {
  const [own, responses] = await Promise.all([apiService.getMyRequests(run), fetchMyResponses(run)])
  const received = readHelpRequests(own).find(request => request.helper_id === userId && isAwaited(request))
  if (received) return { request: received, isHelper: true }
  const given = responses.find(
    ({ status, helpRequest }) =>
      status === 'accepted' && helpRequest.user_id === userId && isAwaited(helpRequest),
  )
  return given ? { request: given.helpRequest, isHelper: false } : null
}
