import { useToast } from '@/shell/toasts/useToast'
import myHelpsTexts from '../history/myHelpsTexts'
import { useConfirmedRequestActions } from '../steps/useConfirmedRequestActions'
import type { MyResponses } from './useMyResponses'

/** The helper's thanks, once the help is over. */
export function useRequesterRating({ responses, update, reload }: MyResponses) {
  const toast = useToast()
  const acceptedFor = (requestId: unknown) =>
    responses.value.find(
      ({ status, help_request_id }) => status === 'accepted' && help_request_id === requestId,
    )

  return useConfirmedRequestActions(
    {
      find: id => acceptedFor(id)?.helpRequest,
      update: (id, change) => update(acceptedFor(id)?.id, ({ helpRequest }) => change(helpRequest)),
      reload,
    },
    {
      rate: {
        failed: () => myHelpsTexts('ratingError'),
        done: () => toast.success(myHelpsTexts('ratingSuccess')),
      },
    },
  )
}
