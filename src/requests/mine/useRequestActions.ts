import { useAuthStore } from '@/server/auth/authStore'
import { useToast } from '@/shell/toasts/useToast'
import { getAgreedAmount } from '../requestPricing'
import requestTexts from '../requestTexts'
import { useConfirmedRequestActions, type RequestKeeper } from '../steps/useConfirmedRequestActions'
import { useSettlement } from '../steps/useSettlement'
import t from './myRequestsTexts'
import type { RequestAction } from './requestActions'

/** What the author does with a request. */
export function useRequestActions(list: RequestKeeper) {
  const toast = useToast()
  const auth = useAuthStore()
  const settle = useSettlement()
  const { send, ...actions } = useConfirmedRequestActions<RequestAction>(list, {
    complete: {
      failed: () => t('completeError'),
      done: () => toast.success(t('completeSuccess'), requestTexts('done')),
    },
    cancel: { failed: () => requestTexts('cancel.error') },
    rate: {
      failed: () => t('rate.error'),
      done: () => toast.success(t('rate.success'), t('rate.successTitle')),
    },
    pay: {
      failed: () => t('pay.error'),
      done: () => toast.success(t('pay.success'), t('pay.successTitle')),
    },
  })

  return {
    ...actions,
    pay: () =>
      send(request => {
        const amount = getAgreedAmount(request)!
        return settle(request, t('pay.receipt', { amount, phone: auth.user?.phone ?? '' }))
      }),
  }
}

export type RequestActions = ReturnType<typeof useRequestActions>
