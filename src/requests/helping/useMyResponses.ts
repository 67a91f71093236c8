import { ref } from 'vue'
import { mergedReload } from '@/lib/mergedReload'
import { useLatest } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { isCancellationError } from '@/server/api/requestErrors'
import { useAuthStore } from '@/server/auth/authStore'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { logger } from '@/server/logger'
import { useToast } from '@/shell/toasts/useToast'
import { failureText } from '../replies'
import t from './helpingTexts'
import { parseMyResponses, parseResponseDecisionEvent, type MyResponse } from './myResponsesContract'

/** All that a helper has offered, and what the requesters make of it. */
export function useMyResponses() {
  const auth = useAuthStore()
  const toast = useToast()
  const responses = ref<MyResponse[]>([])
  const state = ref<'loading' | 'ready' | 'error'>('loading')
  const errorTitle = ref('')
  const loading = useLatest()
  let isOnItsWay = false

  async function load() {
    const run = loading.start()
    isOnItsWay = true
    try {
      if (!auth.user) await auth.checkAuth().catch(() => {})
      const reply = run.current && (await apiService.getMyResponses(null, run))
      if (!run.current) return
      responses.value = parseMyResponses(reply, auth.user?.id)
      state.value = 'ready'
    } catch (error) {
      if (!run.current || isCancellationError(error)) return
      logger.warn('The own responses could not be loaded', error)
      errorTitle.value = failureText(error, t('loadError'))
      state.value = 'error'
    } finally {
      if (run.current) isOnItsWay = false
    }
  }
  /** In silence, as long as all goes well. */
  const reload = mergedReload(load)
  function retry() {
    state.value = 'loading'
    void load()
  }

  /** Whatever was begun on an entry ends on the one that has its id by then. */
  function update(id: string, change: (response: MyResponse) => void) {
    const response = responses.value.find(response => response.id === id)
    if (response) change(response)
    // The list that is on its way may still be the one from before.
    if (isOnItsWay) void reload()
  }
  function remove(id: string) {
    responses.value = responses.value.filter(response => response.id !== id)
  }

  const decide = (apply: (response: MyResponse, reason: string) => void) => (event: unknown) => {
    try {
      const { responseId, reason } = parseResponseDecisionEvent(event)
      update(responseId, response => apply(response, reason))
    } catch {
      // Nobody can tell what was decided.
    }
  }

  useSocketEvents({
    response_accepted: decide(response => {
      response.status = 'accepted'
      response.helpRequest.status = 'accepted'
      toast.success(t('responseAccepted'), t('responseAcceptedTitle'))
    }),
    response_rejected: decide((response, reason) => {
      response.status = 'rejected'
      response.rejection_reason = reason
      toast.warning(reason || t('notChosen'), t('responseRejectedTitle'))
    }),
    'helpRequest:completed': reload,
    'helpRequest:cancelled': reload,
    'payment:payer_confirmed': reload,
    'socket:connected': reload,
  })
  void load()

  return { responses, state, errorTitle, retry, reload, update, remove }
}

export type MyResponses = ReturnType<typeof useMyResponses>
