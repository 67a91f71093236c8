import requestTexts from '@/requests/requestTexts'
import { useConfirmedRequestActions, type RequestKeeper } from '@/requests/steps/useConfirmedRequestActions'
import { soundService } from '@/server/sounds/soundService'
import { fallbackTextOnly } from '@/shell/loading/useLoad'
import { useToast } from '@/shell/toasts/useToast'
import { chatRequestTexts as t, dialogTexts, ratingTexts } from './chatRequestTexts'

/** The actions that people confirm in the chat of their request. */
export function useConfirmedChatActions(record: RequestKeeper, thank: () => void) {
  const toast = useToast()
  return useConfirmedRequestActions(record, {
    complete: {
      failed: () => dialogTexts('complete.failed'),
      explain: fallbackTextOnly,
      done() {
        toast.success(t('completeSuccessBody'), t('completeSuccessTitle'))
        thank()
      },
    },
    cancel: { failed: () => requestTexts('cancel.error') },
    workDone: {
      failed: () => dialogTexts('markDone.failed'),
      explain: fallbackTextOnly,
      done: () => toast.success(t('markDoneSuccessBody'), t('markDoneSuccessTitle')),
    },
    rate: {
      failed: () => ratingTexts('failed'),
      done() {
        void soundService.playSuccess()
        toast.success(ratingTexts('sent'))
      },
    },
  })
}
