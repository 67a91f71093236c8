import * as v from 'valibot'
import { computed, shallowRef } from 'vue'
import { publishNotificationRefresh } from '@/accounts/notifications/notificationChannel'
import { pause } from '@/lib/pause'
import { asRecord } from '@/lib/unknown'
import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { accepted } from '@/server/api/replies'
import { fetchIfExists, statusOf } from '@/server/api/requestErrors'
import { useOwnerId } from '@/server/auth/useOwnerId'
import { createRequestEndHandlers, helpRequestIdOf } from '@/server/live/events'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { useOwnList } from '@/shell/loading/useOwnList'
import { fetchMyResponsesTo, fetchResponses } from '../fetchResponses'
import { HelpResponse, isOver, isStanding, type HelpRequest, type ResponseStatus } from '../helpRequest'
import { readHelpRequest } from '../helpRequestContract'
import { sortByTurn } from '../turn'

/** People come from a notice that was faster than the service's own lists. */
const SETTLING_MS = 300

const isChosen = ({ status }: HelpResponse) => status === 'accepted'

/** One request and the responses to it: all of them for its author, for a helper their own. */
export function useRequestResponses(requestId: string) {
  const me = useOwnerId()
  const request = shallowRef<HelpRequest>()
  const isOwner = computed(() => me.value !== null && request.value?.user_id === me.value)
  const list = useOwnList(load, { newcomers: 'first' })
  const { entries: responses, reload, update } = list

  async function load(run: Run): Promise<HelpResponse[]> {
    await pause(SETTLING_MS, run.signal)
    const newest = await fetchIfExists(() => fetchRequest(requestId, run))
    if (!newest) {
      // It has been deleted, and all offers with it.
      request.value = undefined
      return []
    }
    readNotifications()
    if (newest.user_id !== me.value) {
      const own = me.value ? await fetchOwn(newest, run) : []
      request.value = newest
      return own
    }

    request.value = newest
    await pause(SETTLING_MS, run.signal)
    const received = sortByTurn(await fetchResponses(requestId, run), isStanding, isChosen)
    // An older list may have brought an older request meanwhile.
    request.value = newest
    if (!isOver(newest)) return received
    // Nobody can be chosen any more, whether or not the service has declined them.
    return received.map(offer => (offer.status === 'pending' ? { ...offer, status: 'rejected' } : offer))
  }

  async function fetchOwn({ status }: HelpRequest, run: Run) {
    try {
      return await fetchMyResponsesTo(requestId, run)
    } catch (failure) {
      // Somebody has been chosen, perhaps the very person who looks: they must not read that nobody is needed any more.
      if (status !== 'active') throw failure
      // Whoever can't be told what they have offered may try it: the service takes no second offer.
      return responses.value
    }
  }

  /** The bell has nothing to tell of a request that somebody looks at. */
  function readNotifications() {
    const ownerId = me.value
    if (!ownerId) return
    apiService.markRequestNotificationsRead(requestId).then(
      () => publishNotificationRefresh(ownerId, Symbol('request')),
      () => {},
    )
  }

  /** A response has come, or has been decided on, here or on another device of the author. */
  function hearResponse(event: unknown) {
    const { success, output: response } = v.safeParse(HelpResponse, asRecord(event).response ?? event)
    if (success && (response.help_request_id ?? requestId) === requestId) list.add(response)
  }
  function decide(responseId: unknown, status: HelpResponse['status']) {
    update(responseId, decided => {
      decided.status = status
      if (status !== 'accepted') return
      // One helper is enough.
      for (const other of responses.value) if (other.status === 'pending') other.status = 'rejected'
    })
  }
  const hear = (status: ResponseStatus) => (event: unknown) => {
    const { responseId, response } = asRecord(event)
    decide(responseId ?? asRecord(response).id, status)
    if (!isOwner.value) void reload() // for the reason
  }

  /** Whoever is still writing an offer can stop once a helper is chosen, and the author sees that one come. */
  const renew = (event: unknown) => void (helpRequestIdOf(event) === requestId && reload())

  useSocketEvents({
    'helpRequest:statusChanged': renew,
    'helpRequest:removed': renew,
    ...createRequestEndHandlers(renew),
    'helper:en_route': renew,
    'helper:arrived': renew,
    'helper:arrived_self': renew,
    'helpRequest:helperMarkedDone': renew,
    new_response: hearResponse,
    response_accepted: hear('accepted'),
    response_rejected: hear('rejected'),
    'response:cancelled': hear('cancelled'),
    'socket:connected': reload,
  })

  return { ...list, request, responses, isOwner, decide }
}
export type RequestResponses = ReturnType<typeof useRequestResponses>

/** A request that was made just now may be refused at the first question. */
async function fetchRequest(requestId: string, run: Run): Promise<HelpRequest> {
  const reply = await apiService.getHelpRequest(requestId, run).catch(error => {
    if (![403, 404].includes(statusOf(error))) throw error
    return apiService.getHelpRequest(requestId, run)
  })
  if (!accepted(reply).data) throw createHttpError(404)
  return readHelpRequest(reply)
}
