import { computed, shallowRef } from 'vue'
import { mergedReload } from '@/lib/mergedReload'
import { pause } from '@/lib/pause'
import { asRecord } from '@/lib/unknown'
import { useLatest } from '@/lib/useLatest'
import { isUnderWay, type HelpRequest } from '@/requests/helpRequest'
import { readHelpRequest } from '@/requests/helpRequestContract'
import { apiService } from '@/server/api/apiService'
import { isCancellationError, statusOf } from '@/server/api/requestErrors'
import { useAuthStore } from '@/server/auth/authStore'
import { helpRequestIdOf } from '@/server/live/events'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { keepUpToDate } from '@/shell/loading/keepUpToDate'

const AGAIN_MS = 5_000

/**
 * The person's own request whose helper the map shows: the one that it was given, else the first whose helper is heard
 * of. It ends with the help, also when that was told while nobody could hear it.
 */
export function useFollowedRequest() {
  const auth = useAuthStore()
  const request = shallowRef<HelpRequest | null>(null)
  const loading = useLatest()

  /** Helpers hear of their own drive, too. */
  function follow(found: HelpRequest | null) {
    const isHelped = found?.helper && found.helper.id !== auth.user?.id && isUnderWay(found)
    request.value = isHelped ? found : null
  }

  async function load(id: string) {
    const run = loading.start()
    try {
      const found = readHelpRequest(await apiService.getHelpRequest(id, run))
      if (run.current) follow(found)
    } catch (error) {
      if (!run.current || isCancellationError(error)) return
      if ([403, 404].includes(statusOf(error))) follow(null)
    }
  }
  const reload = mergedReload(async () => {
    if (request.value) await load(request.value.id)
  })
  keepUpToDate(reload)

  let isLooking = false
  /** Positions come every second; not each of them is a reason to ask whose they are. */
  async function look(event: unknown) {
    const id = helpRequestIdOf(event)
    if (!id || isLooking || asRecord(event).helperId === auth.user?.id) return
    isLooking = true
    await load(id)
    if (!request.value) await pause(AGAIN_MS)
    isLooking = false
  }

  const isFollowed = (event: unknown) => request.value?.id === helpRequestIdOf(event)
  /** Of another one only while nobody is followed. */
  const hear = (event: unknown) => void (isFollowed(event) ? reload() : request.value || look(event))
  const end = (event: unknown) => void (isFollowed(event) && setRequest(null))
  useSocketEvents({
    'helper:location_update': event => void (request.value || look(event)),
    'helper:en_route': hear,
    'helper:arrived'(event) {
      if (isFollowed(event)) request.value = { ...request.value!, notified_helper_arrived: true }
      hear(event)
    },
    'response:cancelled': event => void (isFollowed(event) && reload()),
    'helpRequest:completed': end,
    'helpRequest:cancelled': end,
    'helpRequest:expired': end,
    'socket:connected': reload,
  })

  /** Nothing: whoever is heard of next. */
  function setRequest(given: HelpRequest | null | undefined) {
    loading.end()
    follow(given ?? null)
  }
  return { request: computed(() => request.value), setRequest }
}
