import { fetchResponses } from '../fetchResponses'
import { checkDriveEnded, checkRequestEnded } from '../steps/endOfHelp'

/* Whether what a notice has told of a request still holds. */

/** Whether the help that was agreed on has yet to come. */
export const checkHelpComing = async (requestId: string) => !(await checkDriveEnded(requestId))

/** Whether the request's author can still choose this offer; without a `responseId`, any offer. */
export async function checkOfferOpen(requestId: string, responseId?: string) {
  // Nobody can be chosen any more, whether or not the service has declined them.
  if (await checkRequestEnded(requestId)) return false
  const offers = await fetchResponses(requestId)
  return offers.some(({ id, status }) => status === 'pending' && id === (responseId ?? id))
}
