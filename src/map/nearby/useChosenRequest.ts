import { ref } from 'vue'
import { pause } from '@/lib/pause'
import { useLatest } from '@/lib/useLatest'
import { placeOfRequest } from '../requests/mapRequest'
import type { NearbyRequest } from './useNearbyRequests'

/** So long one sees on a phone where it is, before one reads about it. */
const SEEN_MS = 1000

/** The request that was chosen from the list: the map shows it, and on phones its responses follow. */
export function useChosenRequest({
  show,
  open,
}: {
  show: (request: NearbyRequest) => void
  open: (id: string) => void
}) {
  const chosenId = ref<string | null>(null)
  const opening = useLatest()

  async function choose(request: NearbyRequest) {
    chosenId.value = request.id
    const run = opening.start()
    if (!placeOfRequest(request)) return open(request.id)
    show(request)
    if (!matchMedia('(max-width: 639px)').matches) return
    await pause(SEEN_MS, run.signal)
    if (run.current) open(request.id)
  }
  return { chosenId, choose }
}
