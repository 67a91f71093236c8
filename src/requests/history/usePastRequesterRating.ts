import { shallowRef } from 'vue'
import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { useSending } from '@/shell/loading/useSending'
import { useToast } from '@/shell/toasts/useToast'
import { parseRatingReply } from '../rating/ratingContract'
import type { MyHelp } from './myHelpsContract'
import t from './myHelpsTexts'
import type { MutualRatingStatus } from './useMyHelps'

/** Rates the requester of a completed request. Closing the dialog gives the rating up. */
export function usePastRequesterRating(setRating: (requestId: string, rating: MutualRatingStatus) => void) {
  const toast = useToast()
  const rated = shallowRef<MyHelp>()
  const { isSending, error, send, end } = useSending(deliver, () => t('ratingError'))

  function close() {
    end()
    rated.value = undefined
  }

  async function deliver(run: Run, rating: { rating: number; comment: string | null }) {
    const request = rated.value
    if (!request) return
    const reply = await apiService.createRating(request.id, rating, run)
    if (!run.current) return
    setRating(request.id, parseRatingReply(reply, request.id).mutualRatingsComplete ? 'complete' : 'sent')
    toast.success(t('ratingSuccess'))
    close()
  }

  return { rated, isSending, error, rate: send, close }
}
