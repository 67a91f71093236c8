import { computed, ref, watch } from 'vue'
import { useRouter } from 'vue-router'
import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { isCancellationError, statusOf } from '@/server/api/requestErrors'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { accepted, failureText } from '@/shell/loading/replies'
import { useSending } from '@/shell/loading/useSending'
import { useToast } from '@/shell/toasts/useToast'
import type { HelpResponse } from '../helpRequest'
import { buildAcceptResponseBody } from '../requestPricing'
import t from './responsesTexts'
import type { RequestResponses } from './useRequestResponses'

const outcomes = { accept: 'accepted', reject: 'rejected' } as const

/**
 * The author's decision on a response. It is confirmed in a dialog, which stays open when it fails, and closes as soon
 * as the decision holds, be it by an earlier attempt whose reply was lost.
 */
export function useDecision(requestId: string, { find, decide, reload }: RequestResponses) {
  const router = useRouter()
  const toast = useToast()
  const decision = ref<keyof typeof outcomes>()
  const responseId = ref<string>()
  const response = computed(() => find(responseId.value))
  const {
    isSending: isDeciding,
    error,
    send,
    end,
  } = useSending(deliver, () => t(decision.value === 'accept' ? 'acceptError' : 'rejectError'))

  function open({ id }: HelpResponse, kind: keyof typeof outcomes) {
    responseId.value = id
    decision.value = kind
    error.value = ''
  }
  function close() {
    decision.value = undefined
    end()
  }

  watch(
    () => decision.value && response.value?.status === outcomes[decision.value],
    holds => {
      if (!holds) return
      const isAccepted = decision.value === 'accept'
      toast.success(t(isAccepted ? 'acceptSuccess' : 'rejectSuccess'))
      close()
      if (isAccepted) void openChat({ draft: t('chatDraft') })
    },
  )

  async function deliver(run: Run, ask: (response: HelpResponse) => Promise<unknown>) {
    const [about, kind] = [response.value, decision.value]
    if (!about || !kind) return
    try {
      const reply = accepted(await ask(about))
      if (!reply.success && !reply.response) throw createHttpError(200, reply)
      if (run.current) decide(about.id, outcomes[kind])
    } catch (failure) {
      if (run.current) void reload()
      throw failure
    }
  }

  const accept = () => send(about => apiService.acceptResponse(about.id, buildAcceptResponseBody(about)))
  const reject = (reason: string) => send(about => apiService.rejectResponse(about.id, reason))

  const openChat = (query = {}) => router.push({ name: 'chat', params: { requestId }, query })

  async function addFavourite({ helper_id }: HelpResponse) {
    try {
      accepted(await apiService.addFavoriteHelper(helper_id))
      toast.success(t('favouriteAdded'))
    } catch (failure) {
      if (isCancellationError(failure)) return
      const text = failureText(failure, t('favouriteError'))
      if (statusOf(failure) === 409 || text.includes('already')) toast.info(t('favouriteKnown'))
      else toast.error(text)
    }
  }

  return { decision, response, isDeciding, error, open, close, accept, reject, openChat, addFavourite }
}
