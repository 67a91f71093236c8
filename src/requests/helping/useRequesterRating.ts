import { apiService } from '@/server/api/apiService'
import { useSteps } from '@/shell/loading/useSteps'
import { useToast } from '@/shell/toasts/useToast'
import type { HelpRequest } from '../helpRequest'
import helps from '../history/myHelpsTexts'
import type { MyResponses } from './useMyResponses'

/** The helper's thanks, once the help is over. */
export function useRequesterRating({ responses, update, reload }: MyResponses) {
  const toast = useToast()
  const acceptedFor = (requestId: unknown) =>
    responses.value.find(
      ({ status, help_request_id }) => status === 'accepted' && help_request_id === requestId,
    )

  const { send, ...dialog } = useSteps<'rate', HelpRequest>(
    { find: id => acceptedFor(id)?.helpRequest, reload },
    {
      rate: {
        change: { userHasRated: true },
        failed: () => helps('ratingError'),
        done: () => toast.success(helps('ratingSuccess')),
      },
    },
    (id, change) => update(acceptedFor(id)?.id, ({ helpRequest }) => Object.assign(helpRequest, change)),
  )
  const rate = (rating: { rating: number; comment: string | null }) =>
    send(({ id }) => apiService.createRating(id, rating))

  return { ...dialog, rate }
}
