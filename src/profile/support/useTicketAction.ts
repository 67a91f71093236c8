import type { Run } from '@/lib/useLatest'
import { isCancellationError } from '@/server/api/requestErrors'
import { failureText } from '@/shell/errorTexts/failureText'
import { useSending } from '@/shell/loading/useSending'
import { useToast } from '@/shell/toasts/useToast'
import t from './supportTexts'

/** What the person does with a ticket. It goes on when they leave the screen; a failure then shows as a toast. */
export function useTicketAction(
  deliver: (run: Run) => Promise<unknown>,
  { explain = failureText, isShown = (): boolean => true } = {},
) {
  const toast = useToast()
  const fallback = () => t('actionError')
  async function deliverOrTell(run: Run) {
    try {
      await deliver(run)
    } catch (failure) {
      const isSeen = run.current && isShown()
      if (!isSeen && !isCancellationError(failure)) toast.error(failureText(failure, fallback()), t('title'))
      throw failure
    }
  }
  return useSending<void>(deliverOrTell, fallback, explain)
}
