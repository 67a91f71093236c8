import { onScopeDispose, toRaw, watch } from 'vue'
import { mergedReload } from '@/lib/mergedReload'
import { pause } from '@/lib/pause'
import type { Run } from '@/lib/useLatest'
import { asRecord } from '@/lib/unknown'
import { setAvoidEvents } from '@/navigation/routing/routePenalties'
import { apiService } from '@/server/api/apiService'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { useOwnList } from '@/shell/loading/useOwnList'
import { useMapStage } from '../mapStage'
import t from './eventTexts'
import { readMapEvents } from './mapEvent'
import { readMapEventIds, sweepExpiredRouteEvents } from './routeEvents'

const RADIUS_KM = 100
/** By then the map mostly knows where the person is, and needn't ask for the events of the whole country. */
const PLACE_MS = 1000
const REMEMBERED_MS = 5 * 60_000
const MOST_REMEMBERED = 2000
/** Somewhere in the country people report something all the time, and each list of hundreds is paid for by drivers. */
const REST_MS = 10_000

/** What is on the road around the person now. What is over leaves by itself, whether anybody tells of it or not. */
export function useRoadEvents(sayGone: (ids: string[]) => void) {
  const { ownPlace } = useMapStage()
  const opening = pause(PLACE_MS)
  /** Since when: a late list may still hold them. */
  const removed = new Map<string, number>()

  const { entries, reload } = useOwnList(fetchEvents, { fallback: () => t('event') })

  async function fetchEvents(run: Run) {
    await opening
    const { lat, lon } = ownPlace.value ?? {}
    const events = readMapEvents(
      await apiService.getMapEvents({ radius: RADIUS_KM, latitude: lat, longitude: lon }, run),
    )
    for (const [id, since] of removed) if (Date.now() - since > REMEMBERED_MS) removed.delete(id)
    return events.filter(({ id }) => !removed.has(id))
  }

  function drop(ids: string[]) {
    const gone = new Set(ids)
    const left = toRaw(entries.value).filter(({ id }) => !gone.has(id))
    if (left.length < entries.value.length) entries.value = left
    sayGone(ids)
  }
  function remove(message: unknown) {
    const ids = readMapEventIds(message)
    if (!ids.length) return reload()
    for (const id of ids) {
      removed.set(id, Date.now())
      const [oldest] = removed.keys()
      if (removed.size > MOST_REMEMBERED) removed.delete(oldest!)
    }
    drop(ids)
  }

  let timer: ReturnType<typeof setTimeout>
  function dropExpired() {
    clearTimeout(timer)
    const { expiredIds, nextExpiryDelayMs } = sweepExpiredRouteEvents(toRaw(entries.value))
    if (expiredIds.length) drop(expiredIds)
    if (nextExpiryDelayMs !== null) timer = setTimeout(dropExpired, Math.ceil(nextExpiryDelayMs))
  }
  watch(entries, events => {
    setAvoidEvents(toRaw(events))
    dropExpired()
  })
  onScopeDispose(() => clearTimeout(timer))

  const hearNews = mergedReload(async () => {
    await reload()
    await pause(REST_MS)
  })
  useSocketEvents({
    'mapEvent:created': hearNews,
    'mapEvent:deleted': remove,
    'mapEvent:voted': vote => (asRecord(vote).is_active === false ? remove(vote) : hearNews()),
    'socket:connected': reload,
  })
  return { events: entries, reload }
}
