import { watch } from 'vue'
import { asRecord } from '@/lib/unknown'
import { useLatest, type Run } from '@/lib/useLatest'
import { haptics } from '@/phone/haptics'
import { apiService } from '@/server/api/apiService'
import { isCancellationError } from '@/server/api/requestErrors'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { logger } from '@/server/logger'
import { accepted } from '@/shell/loading/replies'
import { useOwnList } from '@/shell/loading/useOwnList'
import people from '@/shell/peopleTexts'
import { useToast } from '@/shell/toasts/useToast'
import requestTexts from '../requestTexts'
import t from './myRequestsTexts'
import type { MyRequest } from './requestActions'

/** The person's own requests, the newest first, and what happens to them. */
export function useMyRequests() {
  const toast = useToast()
  const list = useOwnList(fetchRequests, () => t('errorFallback'))
  const { entries: requests, reload, find, update } = list

  async function fetchRequests({ signal }: Run): Promise<MyRequest[]> {
    const rows = readRequests(await apiService.getMyRequests({ signal }))
    // Who has rated once has rated for good.
    return rows.map(row => ({ ...row, userHasRated: row.userHasRated || find(row.id)?.userHasRated }))
  }

  const asking = useLatest()
  watch(requests, () => {
    const { signal } = asking.start()
    const unrated = requests.value.filter(
      ({ status, helper_id, userHasRated }) => status === 'completed' && helper_id && !userHasRated,
    )
    for (const request of unrated) {
      void apiService.getRatingStatus(request.id, { signal }).then(
        reply => (request.userHasRated ||= readHasRated(reply)),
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

type Row = MyRequest & { createdAt?: string; responsesCount?: number }

function readRequests(reply: unknown): MyRequest[] {
  const list = accepted(reply).data ?? reply
  if (!Array.isArray(list)) throw new Error('The reply holds no list of requests')
  const timeOf = ({ created_at }: MyRequest) => Date.parse(created_at) || 0
  return (list as Row[])
    .filter(row => row?.id)
    .map(row => ({
      ...row,
      created_at: row.createdAt ?? row.created_at,
      responses_count: row.responses_count ?? row.responsesCount,
    }))
    .sort((one, other) => timeOf(other) - timeOf(one))
}

function readHasRated(reply: unknown): boolean | undefined {
  const { data, currentUserHasRated } = asRecord(reply)
  return (asRecord(data).currentUserHasRated ?? currentUserHasRated) as boolean | undefined
}
