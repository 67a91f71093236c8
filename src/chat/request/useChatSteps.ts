import requests from '@/requests/requestTexts'
import { useRequestSteps, type RequestKeeper } from '@/requests/steps/useRequestSteps'
import { soundService } from '@/server/sounds/soundService'
import { inOwnWords } from '@/shell/loading/useLoad'
import { useToast } from '@/shell/toasts/useToast'
import { dialogs, rating, request as t } from './chatRequestTexts'

/** The steps that people confirm in the chat of their request. */
export function useChatSteps(record: RequestKeeper, thank: () => void) {
  const toast = useToast()
  return useRequestSteps(record, {
    complete: {
      failed: () => dialogs('complete.failed'),
      explain: inOwnWords,
      done() {
        toast.success(t('completeSuccessBody'), t('completeSuccessTitle'))
        thank()
      },
    },
    cancel: { failed: () => requests('cancel.error') },
    workDone: {
      failed: () => dialogs('markDone.failed'),
      explain: inOwnWords,
      done: () => toast.success(t('markDoneSuccessBody'), t('markDoneSuccessTitle')),
    },
    rate: {
      failed: () => rating('failed'),
      done() {
        void soundService.playSuccess()
        toast.success(rating('sent'))
      },
    },
  })
}
