import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { fetchMyResponses } from './helping/useMyResponses'
import { isBeingHelped } from './helpRequest'
import { readHelpRequests } from './helpRequestContract'

/** The help for which one of two people still waits: the signed-in one, or somebody else whose helper they are. */
export async function fetchOngoingHelpWith(userId: string, run: Run) {
  const [own, responses] = await Promise.all([apiService.getMyRequests(run), fetchMyResponses(run)])
  const given = responses.filter(({ status }) => status === 'accepted').map(({ helpRequest }) => helpRequest)
  const request = [...readHelpRequests(own), ...given].find(
    request => [request.user_id, request.helper_id].includes(userId) && isBeingHelped(request),
  )
  return request && { request, isHelper: request.helper_id === userId }
}
