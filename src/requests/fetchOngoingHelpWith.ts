import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { fetchHelpedRequests } from './fetchHelpedRequests'
import { isBeingHelped } from './forgotten'
import { readHelpRequests } from './helpRequestContract'

/** The help for which one of two people still waits: the signed-in one, or somebody else whose helper they are. */
export async function fetchOngoingHelpWith(userId: string, run: Run) {
  const [own, helped] = await Promise.all([apiService.getMyRequests(run), fetchHelpedRequests(run)])
  const request = [...readHelpRequests(own), ...helped].find(
    request => [request.user_id, request.helper_id].includes(userId) && isBeingHelped(request),
  )
  return request && { request, isHelper: request.helper_id === userId }
}
