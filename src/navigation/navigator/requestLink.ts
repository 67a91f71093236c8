import { isUnderWay } from '@/requests/helpRequest'
import { readHelpRequest } from '@/requests/helpRequestContract'
import { apiService } from '@/server/api/apiService'
import { statusOf } from '@/server/api/requestErrors'
import type { Run } from '@/lib/useLatest'

/**
 * Whether somebody serves a request as its helper, as the service knows it. While it can't be asked that is unknown, and
 * a navigation to the request stays as it is.
 */
export async function isServedBy(
  helperId: string,
  requestId: string,
  run: Pick<Run, 'signal'>,
): Promise<boolean | 'unknown'> {
  try {
    const request = readHelpRequest(await apiService.getHelpRequest(requestId, run))
    return request.id === requestId && isUnderWay(request) && helperOf(request) === helperId
  } catch (error) {
    return [403, 404].includes(statusOf(error)) ? false : 'unknown'
  }
}
const helperOf = ({ helper_id, helper }: { helper_id?: string | null; helper?: { id: string } | null }) =>
  helper_id ?? helper?.id
