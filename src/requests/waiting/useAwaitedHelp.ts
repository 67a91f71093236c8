import { computed } from 'vue'
import { createRequestEndHandlers } from '@/server/live/events'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { useOwnList } from '@/shell/loading/useOwnList'
import { fetchHelpedRequests } from '../fetchHelpedRequests'
import { byNextStep } from '../steps/nextStep'

/** The requests whose authors wait for the signed-in person, until they have said that the work is done. */
export function useAwaitedHelp() {
  const { entries, reload } = useOwnList(fetchHelpedRequests)
  useSocketEvents({
    response_accepted: reload,
    'helper:arrived_self': reload,
    ...createRequestEndHandlers(reload),
    'socket:connected': reload,
  })
  return computed(() => byNextStep(entries.value, help => help))
}
