import { isOver, isUnderWay, type HelpRequest } from '@/requests/helpRequest'
import { readHelpRequest } from '@/requests/helpRequestContract'
import { apiService } from '@/server/api/apiService'
import { statusOf } from '@/server/api/requestErrors'
import type { Run } from '@/lib/useLatest'

/** Why nobody has to drive to a request any more. */
export type DriveEndReason = 'cancelled' | 'taken' | 'over'

/**
 * A request as the service knows it, when this person serves it as its helper; else whether it still waits for one. While
 * the service can't be asked that is unknown, and a navigation to the request stays as it is.
 */
export async function checkServedRequest(
  helperId: string,
  requestId: string,
  run: Pick<Run, 'signal'>,
): Promise<HelpRequest | DriveEndReason | 'open' | 'unknown'> {
  try {
    const request = readHelpRequest(await apiService.getHelpRequest(requestId, run))
    if (request.id !== requestId || isOver(request)) return driveEndReason(request)
    if (!isUnderWay(request)) return 'open'
    return request.helper_id === helperId ? request : 'taken'
  } catch (error) {
    return [403, 404].includes(statusOf(error)) ? 'over' : 'unknown'
  }
}
export const driveEndReason = ({ status }: { status?: string }) => (status === 'cancelled' ? status : 'over')
