import { shallowReadonly, shallowRef } from 'vue'
import { mergedReload } from '@/lib/mergedReload'
import { pause } from '@/lib/pause'
import { asRecord } from '@/lib/unknown'
import { useLatest, type Run } from '@/lib/useLatest'
import { isBeingHelped, isForgotten } from '@/requests/forgotten'
import { isUnderWay, type HelpRequest } from '@/requests/helpRequest'
import { readHelpRequest, readHelpRequests } from '@/requests/helpRequestContract'
import { apiService } from '@/server/api/apiService'
import { isCancellationError, statusOf } from '@/server/api/requestErrors'
import { useOwnerId } from '@/server/auth/useOwnerId'
import { createRequestEndHandlers, helpRequestIdOf } from '@/server/live/events'
import { reloadOnNotification } from '@/server/live/reloadOnNotification'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { logger } from '@/server/logger'
import { keepUpToDate } from '@/shell/loading/keepUpToDate'

const AGAIN_MS = 5_000

/**
 * The person's own request whose helper the map shows: the one that it was given, else the one to which somebody is on
 * the way. It ends with the help, also when that was told while nobody could hear it.
 */
export function useFollowedRequest() {
  const me = useOwnerId()
  const request = shallowRef<HelpRequest | null>(null)
  const loading = useLatest()

  function follow(found: HelpRequest | null | undefined) {
    const isHelped = found?.helper && found.helper.id !== me.value && isUnderWay(found)
    request.value = isHelped ? found : null
  }

  /** The service may go on telling where last night's helpers are. */
  let forgotten: HelpRequest[] = []
  async function findOwn(run: Run) {
    const requests = readHelpRequests(await apiService.getMyRequests(run))
    forgotten = requests.filter(isForgotten)
    return requests.find(own => own.en_route && isBeingHelped(own))
  }
  const renew = async (id: string, run: Run) => readHelpRequest(await apiService.getHelpRequest(id, run))

  async function load() {
    const run = loading.start()
    const { value: known } = request
    try {
      // Whoever has finished makes way for the next one who comes.
      const next = known && isBeingHelped(known) ? undefined : await findOwn(run)
      const found = next ?? (known && (await renew(known.id, run)))
      if (run.current) follow(found)
    } catch (error) {
      if (!run.current || isCancellationError(error)) return
      if ([403, 404].includes(statusOf(error))) follow(null)
      else logger.warn('The request whose helper is on the way could not be loaded', error)
    }
  }
  const reload = mergedReload(load)
  keepUpToDate(reload)

  let isLooking = false
  /** Positions come every second; not each of them is a reason to ask whose they are. */
  async function look(event: unknown) {
    // Helpers hear of their own drive, too.
    if (request.value || isLooking || asRecord(event).helperId === me.value) return
    if (forgotten.some(({ id }) => id === helpRequestIdOf(event))) return
    isLooking = true
    await load()
    await pause(AGAIN_MS)
    isLooking = false
  }

  const about = (hear: (event: unknown) => unknown) => (event: unknown) =>
    void (request.value?.id === helpRequestIdOf(event) && hear(event))
  const end = about(() => setRequest(null))
  useSocketEvents({
    'helper:location_update': look,
    'helper:en_route': reload,
    'helper:arrived': about(() => {
      request.value = { ...request.value!, notified_helper_arrived: true }
      void reload()
    }),
    'response:cancelled': about(reload),
    ...createRequestEndHandlers(end),
  })
  reloadOnNotification(['helper_noshow'], reload)

  /** Follows this request; without one it looks for the request to which somebody is on the way. */
  function setRequest(given: HelpRequest | null | undefined) {
    loading.end()
    follow(given)
    if (!request.value) void load()
  }
  return { request: shallowReadonly(request), setRequest }
}
