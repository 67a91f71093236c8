import { asRecord, readNumber } from '@/lib/unknown'
import type { Run } from '@/lib/useLatest'
import { haptics } from '@/phone/haptics'
import { apiService } from '@/server/api/apiService'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { useOwnList } from '@/shell/loading/useOwnList'
import peopleTexts from '@/shell/peopleTexts'
import { useToast } from '@/shell/toasts/useToast'
import { sortNewestFirst, type HelpRequest } from '../helpRequest'
import { readHelpRequests } from '../helpRequestContract'
import { useUserHasRatedFlags } from '../rating/useUserHasRatedFlags'
import requestTexts from '../requestTexts'
import { useOpenOfferCounts } from '../useOpenOfferCounts'
import { reloadOnRequestEvents } from '../waiting/reloadOnRequestEvents'
import t from './myRequestsTexts'
import { requestsByTurn } from './requestActions'

/** The person's own requests, and what happens to them. */
export function useMyRequests() {
  const toast = useToast()
  const list = useOwnList(fetchRequests, { fallback: () => t('errorFallback'), newcomers: 'first' })
  const { entries: requests, update } = list
  useOpenOfferCounts(requests)
  const checkRating = useUserHasRatedFlags(requests, request => Boolean(request.helper_id) && request)

  async function fetchRequests({ signal }: Run): Promise<HelpRequest[]> {
    return requestsByTurn(sortNewestFirst(readHelpRequests(await apiService.getMyRequests({ signal }))))
  }

  function hearResponse(event: unknown) {
    const { id, responses_count } = asRecord(asRecord(event).helpRequest)
    const count = readNumber(responses_count)
    if (count >= 0) update(id, row => Object.assign(row, { responses_count: count, open_responses: null }))
  }
  reloadOnRequestEvents(list)
  useSocketEvents({
    new_response: hearResponse,
    'helper:en_route': () => toast.info(t('realtime.enRoute'), requestTexts('onTheWay')),
    'helper:arrived'(event) {
      void haptics.vibratePattern([200, 100, 200])
      const name = String(asRecord(event).helperName || peopleTexts('helper'))
      toast.success(t('realtime.helperArrived', { name }), requestTexts('arrival'))
    },
    'helpRequest:helperMarkedDone'() {
      void haptics.vibrate(300)
      toast.success(t('realtime.helperDone'), t('realtime.helperDoneTitle'))
    },
  })

  return { ...list, requests, checkRating }
}
