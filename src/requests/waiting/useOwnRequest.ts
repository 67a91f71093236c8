import { computed } from 'vue'
import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { useOwnList } from '@/shell/loading/useOwnList'
import { countOffers, isOver, isUnderWay, type HelpRequest } from '../helpRequest'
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
  const list = useOwnList(fetchUnfinished, {
    kept: { read: async () => known.value, write: async requests => (known.value = requests) },
  })
  useOpenOfferCounts(list.entries)
  reloadOnRequestEvents(list)
  return computed(() => mostUrgent(list.entries.value))
}

const fetchUnfinished = async (run: Run) =>
  readHelpRequests(await apiService.getMyRequests(run)).filter(request => !isOver(request))
/** Of several the one to which somebody is coming, else one whose helper can be chosen. */
const mostUrgent = (unfinished: HelpRequest[]) =>
  unfinished.find(isUnderWay) ?? unfinished.find(countOffers) ?? unfinished[0]
