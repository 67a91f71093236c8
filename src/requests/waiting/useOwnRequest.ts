import { computed } from 'vue'
import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { useOwnList } from '@/shell/loading/useOwnList'
import { tellNobodyComes } from '@/shell/notices/lastingNotices'
import { isForgotten, isWaitedFor } from '../forgotten'
import { countOffers, isOver, isUnderWay, sortNewestFirst, stageOf, type HelpRequest } from '../helpRequest'
import { readHelpRequests } from '../helpRequestContract'
import { useOpenOfferCounts } from '../useOpenOfferCounts'
import { reloadOnRequestEvents } from './reloadOnRequestEvents'
import { useKnownOwnRequests } from './useKnownOwnRequests'

/**
 * The request with which the signed-in person waits for help, until it is over. Screens on which they might think
 * themselves forgotten, or ask for help once more, tell them of it.
 */
export function useOwnRequest() {
  const known = useKnownOwnRequests()
  const wasWaitedFor = ({ id }: HelpRequest) => known.value.some(request => request.id === id)
  async function fetchUnfinished(run: Run) {
    const requests = sortNewestFirst(readHelpRequests(await apiService.getMyRequests(run)))
    // It would just vanish for whoever has no live connection.
    for (const request of requests)
      if (request.status === 'expired' && wasWaitedFor(request))
        tellNobodyComes('request_expired', request.id)
    // Whoever has been helped since would take what they forgot to confirm for that help, and pay the wrong person.
    const lastHelp = requests.find(request => isUnderWay(request) || request.status === 'completed')
    return requests.filter(request => !isOver(request) && (request === lastHelp || !isForgotten(request)))
  }
  const list = useOwnList(fetchUnfinished, {
    kept: { read: async () => known.value, write: async requests => (known.value = requests) },
  })
  useOpenOfferCounts(list.entries)
  reloadOnRequestEvents(list)
  return computed(() => mostUrgent(list.entries.value))
}

/**
 * Of several the one to which somebody is coming, else one whose helper can be chosen. Whoever has taken a second helper
 * without cancelling the first has to see who of them has set out. People forget to say that a help is done: it never
 * hides the next one.
 */
function mostUrgent(unfinished: HelpRequest[]) {
  const awaited = unfinished.filter(isWaitedFor)
  const helped = awaited.filter(isUnderWay)
  const lastToSetOut = helped.find(request => stageOf(request) !== 'chosen')
  const coming = lastToSetOut && stageOf(lastToSetOut) === 'driving' ? lastToSetOut : helped[0]
  return coming ?? awaited.find(countOffers) ?? awaited[0] ?? unfinished[0]
}
