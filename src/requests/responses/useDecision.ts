import { useRouter } from 'vue-router'
import { apiService } from '@/server/api/apiService'
import { accepted, mergedFields } from '@/server/api/replies'
import { isCancellationError, statusOf } from '@/server/api/requestErrors'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { failureText } from '@/shell/errorTexts/failureText'
import { useConfirmedActions } from '@/shell/loading/useConfirmedActions'
import { useToast } from '@/shell/toasts/useToast'
import type { HelpResponse } from '../helpRequest'
import { buildAcceptResponseBody } from '../requestPricing'
import t from './responsesTexts'
import type { RequestResponses } from './useRequestResponses'

/** The author's decision on a response. */
export function useDecision(requestId: string, list: RequestResponses) {
  const router = useRouter()
  const toast = useToast()
  /** Withdrawn meanwhile, or decided on another device. */
  const late = {
    isPast: ({ status }: HelpResponse) => status !== 'pending',
    missed({ status }: HelpResponse) {
      const isOtherChosen = list.responses.value.some(other => other.status === 'accepted')
      toast.info(t(status === 'cancelled' ? 'late.withdrawn' : isOtherChosen ? 'late.chosen' : 'late.closed'))
    },
  }
  const actions = {
    accept: {
      ...late,
      change: { status: 'accepted' },
      failed: () => t('acceptError'),
      done() {
        toast.success(t('acceptSuccess'))
        void openChat({ draft: t('chatDraft') })
      },
    },
    reject: {
      ...late,
      change: { status: 'rejected' },
      failed: () => t('rejectError'),
      done: () => toast.success(t('rejectSuccess')),
    },
  }
  const { send, ...dialog } = useConfirmedActions(list, actions, (id, { status }) => list.decide(id, status!))

  const accept = () =>
    send(async response => {
      const reply = mergedFields(
        await apiService.acceptResponse(response.id, buildAcceptResponseBody(response)),
      )
      if (!reply.success && !reply.response) throw createHttpError(200, reply)
    })
  const reject = (reason: string) => send(({ id }) => apiService.rejectResponse(id, reason))

  const openChat = (query = {}) => router.push({ name: 'chat', params: { requestId }, query })

  async function addFavourite({ helper_id }: HelpResponse) {
    try {
      accepted(await apiService.addFavoriteHelper(helper_id))
      toast.success(t('favouriteAdded'))
    } catch (failure) {
      if (isCancellationError(failure)) return
      if (statusOf(failure) === 409) toast.info(t('favouriteKnown'))
      else toast.error(failureText(failure, t('favouriteError')))
    }
  }

  return { ...dialog, accept, reject, openChat, addFavourite }
}
