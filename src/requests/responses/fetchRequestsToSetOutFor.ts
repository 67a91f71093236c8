import { defineContract, lenientList } from '@/lib/defineContract'
import { apiService } from '@/server/api/apiService'
import { readReplyList } from '@/server/api/replies'
import { HelpResponse, isUnderWay, stageOf } from '../helpRequest'

const DAY_MS = 86_400_000

const Offers = defineContract('RESPONSES_CONTRACT_INVALID', lenientList(HelpResponse))

/**
 * The requests whose authors have chosen the person since yesterday, and wait for them to set out. Every screen asks, so
 * this brings along as little as it can.
 */
export async function fetchRequestsToSetOutFor(options: { signal: AbortSignal }) {
  const offers = Offers.read(readReplyList(await apiService.getMyResponses('accepted', options)))
  return offers.flatMap(({ status, created_at, helper_id, helpRequest }) => {
    const isOld = Date.now() - Date.parse(created_at ?? '') > DAY_MS
    if (status !== 'accepted' || isOld || !helpRequest || !isUnderWay(helpRequest)) return []
    const isOwn = (helpRequest.helper_id ?? helper_id) === helper_id
    return isOwn && stageOf(helpRequest) === 'chosen' ? helpRequest : []
  })
}
