import { apiService } from '@/server/api/apiService'
import { useSteps, type Step } from '@/shell/loading/useSteps'
import { useToast } from '@/shell/toasts/useToast'
import type { HelpRequest } from '../helpRequest'
import requests from '../requestTexts'
import t from './myRequestsTexts'
import type { RequestAction } from './requestActions'
import type { MyRequests } from './useMyRequests'
import { useSettlement } from './useSettlement'

const toast = useToast()

const steps: Partial<Record<RequestAction, Step<HelpRequest>>> = {
  complete: {
    change: { status: 'completed', userHasRated: false },
    failed: () => t('completeError'),
    done: () => toast.success(t('completeSuccess'), requests('done')),
  },
  cancel: { change: { status: 'cancelled' }, failed: () => t('cancel.error') },
  rate: {
    change: { userHasRated: true },
    failed: () => t('rate.error'),
    done: () => toast.success(t('rate.success'), t('rate.successTitle')),
  },
  pay: {
    change: { payment_completed: true },
    failed: () => t('pay.error'),
    done: () => toast.success(t('pay.success'), t('pay.successTitle')),
  },
}

/** What the author does with a request. */
export function useRequestActions(list: MyRequests) {
  const settle = useSettlement()
  const { send, ...dialog } = useSteps(list, steps, (id, change) => {
    list.update(id, request => Object.assign(request, change))
    void list.reload()
  })

  return {
    ...dialog,
    complete: () => send(({ id }) => apiService.completeHelpRequest(id)),
    cancel: (reason: string) => send(({ id }) => apiService.cancelHelpRequest(id, reason)),
    rate: (rating: { rating: number; comment: string | null }) =>
      send(({ id }) => apiService.createRating(id, rating)),
    pay: () => send(settle),
  }
}

export type RequestActions = ReturnType<typeof useRequestActions>
