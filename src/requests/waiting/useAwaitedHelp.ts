import { computed } from 'vue'
import { createRequestEndHandlers } from '@/server/live/events'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { useOwnList } from '@/shell/loading/useOwnList'
import { nextRouteStepFor } from '../helping/responseSteps'
import { fetchMyResponses } from '../helping/useMyResponses'

/** The request whose author waits for the signed-in person, until they have said that the work is done. */
export function useAwaitedHelp() {
  const { entries, reload } = useOwnList(async run => (await fetchMyResponses(run)).filter(nextRouteStepFor))
  useSocketEvents({
    response_accepted: reload,
    'helper:arrived_self': reload,
    ...createRequestEndHandlers(reload),
    'socket:connected': reload,
  })
  return computed(() => entries.value[0]?.helpRequest)
}
