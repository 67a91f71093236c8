import { isUnderWay, type HelpRequest } from '@/requests/helpRequest'
import { readHelpRequest } from '@/requests/helpRequestContract'
import { apiService } from '@/server/api/apiService'
import { statusOf } from '@/server/api/requestErrors'
import type { Run } from '@/lib/useLatest'

/**
 * A request as the service knows it; null when this person doesn't serve it as its helper. While the service can't be
 * asked that is unknown, and a navigation to the request stays as it is.
 */
export async function findServed(
  helperId: string,
  requestId: string,
  run: Pick<Run, 'signal'>,
): Promise<HelpRequest | null | 'unknown'> {
  try {
    const request = readHelpRequest(await apiService.getHelpRequest(requestId, run))
    const isServed = request.id === requestId && isUnderWay(request) && helperOf(request) === helperId
    return isServed ? request : null
  } catch (error) {
    return [403, 404].includes(statusOf(error)) ? null : 'unknown'
  }
}
const helperOf = ({ helper_id, helper }: { helper_id?: string | null; helper?: { id: string } | null }) =>
  helper_id ?? helper?.id
