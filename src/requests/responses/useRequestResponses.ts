import { computed, ref, shallowRef } from 'vue'
import { pause } from '@/lib/pause'
import { asRecord } from '@/lib/unknown'
import { useLatest } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { isCancellationError, statusOf } from '@/server/api/requestErrors'
import { useAuthStore } from '@/server/auth/authStore'
import { helpRequestIdOf } from '@/server/live/events'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { logger } from '@/server/logger'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { failureText } from '@/shell/loading/replies'
import type { HelpRequest, HelpResponse, ResponseStatus } from '../helpRequest'
import t from './responsesTexts'

/** People come from a notice that was faster than the service's own lists. */
const SETTLING_MS = 300

/** One request, and for its author the responses to it. */
export function useRequestResponses(requestId: string) {
  const auth = useAuthStore()
  const request = shallowRef<HelpRequest>()
  const responses = shallowRef<HelpResponse[]>([])
  const state = ref<'loading' | 'ready' | 'error'>('loading')
  const errorTitle = ref('')
  const isOwner = computed(() => Boolean(auth.user) && request.value?.user_id === auth.user?.id)
  const loading = useLatest()

  let newest = Promise.resolve()
  const load = () => (newest = read())

  async function read() {
    const run = loading.start()
    state.value = 'loading'
    let fallback = t('requestLoadError')
    try {
      if (!auth.user) await auth.checkAuth().catch(() => {})
      await pause(SETTLING_MS, run.signal)
      if (!run.current) return
      const loaded = await fetchRequest(requestId)
      if (!run.current) return
      request.value = loaded
      if (auth.user) apiService.markRequestNotificationsRead(requestId).catch(() => {})

      fallback = t('loadError')
      if (isOwner.value) {
        await pause(SETTLING_MS, run.signal)
        const { responses: list } = asRecord(
          run.current && (await apiService.getResponsesForRequest(requestId)),
        )
        if (!run.current) return
        responses.value = Array.isArray(list) ? list : []
      }
      state.value = 'ready'
    } catch (error) {
      if (!run.current || isCancellationError(error)) return
      logger.warn('The responses could not be loaded', error)
      errorTitle.value = failureText(error, fallback)
      state.value = 'error'
    }
  }

  /** A list that is on its way while something changes may be the one from before: it must not bring that back. */
  function change(changed: HelpResponse[]) {
    responses.value = changed
    if (state.value === 'loading') void load()
  }

  /** A response has come, or has been decided on, here or on another device of the author. */
  function add(event: unknown) {
    const response = asRecord(asRecord(event).response ?? event) as unknown as HelpResponse
    const about = helpRequestIdOf({ response })
    if (!response.id || (about && about !== requestId)) return
    if (!responses.value.some(({ id }) => id === response.id)) change([response, ...responses.value])
  }
  function decide(responseId: unknown, status: ResponseStatus) {
    const decided = responses.value.find(({ id }) => id === responseId)
    change(
      responses.value.map(response => {
        if (response === decided) return { ...response, status }
        // One helper is enough.
        const isOver = decided && status === 'accepted' && response.status === 'pending'
        return isOver ? { ...response, status: 'rejected' } : response
      }),
    )
  }
  const hear = (status: ResponseStatus) => (event: unknown) => {
    const { responseId, response } = asRecord(event)
    decide(responseId ?? asRecord(response).id, status)
  }

  /** The author has chosen a helper or given up: whoever is still writing an offer can stop. */
  const close = (event: unknown) => void (helpRequestIdOf(event) === requestId && load())

  useSocketEvents({
    'helpRequest:statusChanged': close,
    'helpRequest:removed': close,
    new_response: add,
    'response:new': add,
    response_accepted: hear('accepted'),
    'response:accepted': hear('accepted'),
    response_rejected: hear('rejected'),
    'response:cancelled': hear('cancelled'),
    // A list that is on its way is shown first: over a bad line it has taken long enough.
    'socket:connected': () => void newest.then(load),
  })
  void load()

  return { request, responses, state, errorTitle, isOwner, load, decide }
}
export type RequestResponses = ReturnType<typeof useRequestResponses>

/** A request that was made just now may be refused at the first question. */
async function fetchRequest(requestId: string): Promise<HelpRequest> {
  const reply = await apiService.getHelpRequest(requestId).catch(error => {
    if (![403, 404].includes(statusOf(error))) throw error
    return apiService.getHelpRequest(requestId)
  })
  const { success, data } = asRecord(reply)
  if (success !== true || !data) throw createHttpError(200, { message: t('requestNotFound') })
  return data as HelpRequest
}
