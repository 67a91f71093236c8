import { apiService } from '@/server/api/apiService'
import { fetchHelpedRequests } from '../fetchHelpedRequests'
import { isWaitedFor } from '../forgotten'
import type { HelpRequest } from '../helpRequest'
import { readHelpRequests } from '../helpRequestContract'
import { isDriving } from '../steps/nextStep'

/** Whoever waits for help, or drives to somebody, is asked to help nobody else. */
export const isFreeToHelp = (own: HelpRequest | undefined, helped: readonly HelpRequest[] = []) =>
  !(own && isWaitedFor(own)) && !helped.some(isDriving)

/** Asks the service, for wherever neither is on the screen. */
export async function checkFreeToHelp(options: { signal: AbortSignal }) {
  const [own, helped] = await Promise.all([apiService.getMyRequests(options), fetchHelpedRequests(options)])
  return isFreeToHelp(readHelpRequests(own).find(isWaitedFor), helped)
}

/** Whether somebody waits for them to come, whichever device they have set out with. */
export const checkDriving = async (options: { signal: AbortSignal }) =>
  (await fetchHelpedRequests(options)).some(isDriving)
