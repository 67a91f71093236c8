import { isOver, isUnderWay, type HelpRequest } from '@/requests/helpRequest'
import { readHelpRequest } from '@/requests/helpRequestContract'
import { apiService } from '@/server/api/apiService'
import { statusOf } from '@/server/api/requestErrors'
import type { Run } from '@/lib/useLatest'

/** Why nobody has to drive to a request any more. */
export type DriveEndReason = 'cancelled' | 'taken' | 'over'

/**
 * Asks the service whether this person is the request's helper. Gives the request if so, else why not: `open` still
 * waits for a helper, and `unknown` means that there was no clear answer, which must not end a drive.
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
