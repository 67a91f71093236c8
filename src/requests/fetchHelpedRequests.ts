import { defineContract, lenientList } from '@/lib/defineContract'
import { apiService } from '@/server/api/apiService'
import { readReplyList } from '@/server/api/replies'
import { HelpResponse, isUnderWay } from './helpRequest'

const Offers = defineContract('RESPONSES_CONTRACT_INVALID', lenientList(HelpResponse))

/**
 * The requests that the signed-in person helps with now, perhaps only those for which they have offered it since then.
 * Every screen asks, so this brings along as little as it can.
 */
export async function fetchHelpedRequests(options: { signal: AbortSignal }, since = 0) {
  const offers = Offers.read(readReplyList(await apiService.getMyResponses('accepted', options)))
  return offers.flatMap(({ status, created_at, helper_id, helpRequest }) => {
    const isOld = Date.parse(created_at ?? '') < since
    if (status !== 'accepted' || isOld || !helpRequest || !isUnderWay(helpRequest)) return []
    return (helpRequest.helper_id ?? helper_id) === helper_id ? helpRequest : []
  })
}
