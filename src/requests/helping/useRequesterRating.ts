import { useToast } from '@/shell/toasts/useToast'
import helps from '../history/myHelpsTexts'
import { useRequestSteps } from '../steps/useRequestSteps'
import type { MyResponses } from './useMyResponses'

/** The helper's thanks, once the help is over. */
export function useRequesterRating({ responses, update, reload }: MyResponses) {
  const toast = useToast()
  const acceptedFor = (requestId: unknown) =>
    responses.value.find(
      ({ status, help_request_id }) => status === 'accepted' && help_request_id === requestId,
    )

  return useRequestSteps(
    {
      find: id => acceptedFor(id)?.helpRequest,
      update: (id, change) => update(acceptedFor(id)?.id, ({ helpRequest }) => change(helpRequest)),
      reload,
    },
    { rate: { failed: () => helps('ratingError'), done: () => toast.success(helps('ratingSuccess')) } },
  )
}
