import { ref, shallowRef } from 'vue'
import { useRouter } from 'vue-router'
import { asRecord } from '@/lib/records'
import { useLatest } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { isCancellationError, statusOf } from '@/server/api/requestErrors'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { useToast } from '@/shell/toasts/useToast'
import type { HelpResponse } from '../records'
import { accepted, failureText } from '../replies'
import { buildAcceptResponseBody } from '../requestPricing'
import t from './responsesTexts'

type Decision = 'accept' | 'reject'

interface Changes {
  /** What the decision has changed. */
  hasDecided: (response: HelpResponse, decision: Decision) => void
  /** The service knows more than this page. */
  reload: () => void
}

/** The author's decision on a response. It is confirmed in a dialog, which stays open when it fails. */
export function useDecision(requestId: string, { hasDecided, reload }: Changes) {
  const router = useRouter()
  const toast = useToast()
  const decision = ref<Decision>()
  const response = shallowRef<HelpResponse>()
  const isDeciding = ref(false)
  const error = ref('')
  const deciding = useLatest()

  function open(about: HelpResponse, kind: Decision) {
    response.value = about
    decision.value = kind
    error.value = ''
  }
  const close = () => (decision.value = undefined)

  async function decide(
    work: (response: HelpResponse) => Promise<unknown>,
    success: string,
    fallback: string,
  ) {
    const [about, kind] = [response.value, decision.value]
    if (!about || !kind || isDeciding.value) return false
    const run = deciding.start()
    isDeciding.value = true
    error.value = ''
    try {
      const reply = accepted(await work(about))
      if (!reply.success && !reply.response) throw createHttpError(200, reply)
      toast.success(success)
      if (!run.current) return false
      hasDecided(about, kind)
      close()
      return true
    } catch (failure) {
      if (!run.current || isCancellationError(failure)) return false
      error.value = failureText(failure, fallback)
      // The decision was taken before, and only its answer was lost.
      if (statusOf(failure) === 409) reload()
      return false
    } finally {
      isDeciding.value = false
    }
  }

  async function accept() {
    const work = (about: HelpResponse) => apiService.acceptResponse(about.id, buildAcceptResponseBody(about))
    const isDone = await decide(work, t('acceptSuccess'), t('acceptError'))
    if (isDone) await openChat({ draft: t('chatDraft') })
  }

  const reject = (reason: string) =>
    decide(about => apiService.rejectResponse(about.id, reason), t('rejectSuccess'), t('rejectError'))

  const openChat = (query = {}) => router.push({ name: 'chat', params: { requestId }, query })

  async function addFavourite({ helper_id, helper }: HelpResponse) {
    try {
      accepted(await apiService.addFavoriteHelper(helper_id ?? helper?.id))
      toast.success(t('favouriteAdded'))
    } catch (failure) {
      if (isCancellationError(failure)) return
      const isKnown = statusOf(failure) === 409 || /already/.test(String(asRecord(failure).message))
      if (isKnown) toast.info(t('favouriteKnown'))
      else toast.error(t('favouriteError'))
    }
  }

  return { decision, response, isDeciding, error, open, close, accept, reject, openChat, addFavourite }
}
