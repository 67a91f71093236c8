import { asRecord } from '@/lib/unknown'
import { readMapEvents, type MapEvent } from '@/map/events/mapEvent'
import { readMapEventIds } from '@/map/events/routeEvents'
import { apiService } from '@/server/api/apiService'
import { acknowledged } from '@/server/api/replies'
import { ensureGone } from '@/server/api/requestErrors'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { useOwnList } from '@/shell/loading/useOwnList'

/** What the signed-in person has reported on the map, as it is now. */
export function useOwnRoadEvents() {
  const list = useOwnList<MapEvent>(async run => readMapEvents(await apiService.getMyMapEvents(run)))
  useSocketEvents({
    'mapEvent:deleted'(message) {
      const gone = readMapEventIds(message)
      if (gone.some(list.find)) list.hear(events => events.filter(({ id }) => !gone.includes(id)))
    },
    'mapEvent:voted': vote => list.find(asRecord(vote).id) && list.reload(),
    'socket:connected': list.reload,
  })

  async function remove(id: string) {
    await ensureGone(async () => acknowledged(await apiService.deleteMapEvent(id)))
    list.remove(id)
  }
  return { ...list, remove }
}
