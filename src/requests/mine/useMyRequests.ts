import { watch } from 'vue'
import { asRecord } from '@/lib/unknown'
import { useLatest, type Run } from '@/lib/useLatest'
import { haptics } from '@/phone/haptics'
import { apiService } from '@/server/api/apiService'
import { isCancellationError } from '@/server/api/requestErrors'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { logger } from '@/server/logger'
import { useOwnList } from '@/shell/loading/useOwnList'
import people from '@/shell/peopleTexts'
import { useToast } from '@/shell/toasts/useToast'
import type { HelpRequest } from '../helpRequest'
import { readHelpRequests } from '../helpRequestContract'
import { parseRatingStatus } from '../ratingContract'
import requestTexts from '../requestTexts'
import t from './myRequestsTexts'

/** The person's own requests, the newest first, and what happens to them. */
export function useMyRequests() {
  const toast = useToast()
  const list = useOwnList(fetchRequests, () => t('errorFallback'))
  const { entries: requests, reload, find, update } = list

  async function fetchRequests({ signal }: Run): Promise<HelpRequest[]> {
    const rows = readHelpRequests(await apiService.getMyRequests({ signal }))
    const timeOf = ({ created_at }: HelpRequest) => Date.parse(created_at ?? '') || 0
    return (
      rows
        // Who has rated once has rated for good.
        .map(row => ({ ...row, userHasRated: row.userHasRated || find(row.id)?.userHasRated }))
        .sort((one, other) => timeOf(other) - timeOf(one))
    )
  }

  const asking = useLatest()
  watch(requests, () => {
    const { signal } = asking.start()
    const unrated = requests.value.filter(
      ({ status, helper_id, userHasRated }) => status === 'completed' && helper_id && !userHasRated,
    )
    for (const request of unrated) {
      void apiService
        .getRatingStatus(request.id, { signal })
        .then(reply => (request.userHasRated ||= parseRatingStatus(reply, request.id).currentUserHasRated))
        .catch(
          error => isCancellationError(error) || logger.warn('The rating of a request is not known', error),
        )
    }
  })

  function hearResponse(event: unknown) {
    const { id, responses_count } = asRecord(asRecord(event).helpRequest)
    if (typeof responses_count === 'number') update(id, row => (row.responses_count = responses_count))
    void reload()
  }
  function hearSettingOut() {
    toast.info(t('realtime.enRoute'), requestTexts('onTheWay'))
    void reload()
  }
  useSocketEvents({
    new_response: hearResponse,
    'response:new': hearResponse,
    'response:cancelled': reload,
    response_accepted: reload,
    response_rejected: reload,
    // One event under two names; the same toast doesn't appear twice.
    'helper:enRoute': hearSettingOut,
    'helper:en_route': hearSettingOut,
    'helper:arrived'(event) {
      void haptics.vibratePattern([200, 100, 200])
      const name = String(asRecord(event).helperName || people('helper'))
      toast.success(t('realtime.helperArrived', { name }), requestTexts('arrival'))
      void reload()
    },
    'helpRequest:helperMarkedDone'() {
      void haptics.vibrate(300)
      toast.success(t('realtime.helperDone'), t('realtime.helperDoneTitle'))
      void reload()
    },
    'helpRequest:completed': reload,
    'helpRequest:cancelled': reload,
    'socket:connected': reload,
  })

  return { ...list, requests }
}

export type MyRequests = ReturnType<typeof useMyRequests>
