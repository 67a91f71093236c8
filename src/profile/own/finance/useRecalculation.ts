import * as v from 'valibot'
import { defineContract, numeric, object } from '@/lib/defineContract'
import { apiService } from '@/server/api/apiService'
import { accepted } from '@/server/api/replies'
import { useAuthStore } from '@/server/auth/authStore'
import { failureText } from '@/shell/errorTexts/failureText'
import { useSending } from '@/shell/loading/useSending'
import { useToast } from '@/shell/toasts/useToast'
import ownTexts from '../ownTexts'
import t from './financeTexts'
import { formatRubles } from './financeWords'

/** Of nothing a service may say no sum. */
const sum = v.fallback(numeric, 0)
const Totals = defineContract(
  'PAYMENT_TOTALS_INVALID',
  object({ success: v.literal(true), data: object({ total_spent: sum, total_earned: sum }) }),
)

/** Has the service work out from the payments what the person has earned and spent. */
export function useRecalculation(reloadPayments: () => unknown) {
  const auth = useAuthStore()
  const toast = useToast()
  const { isSending, send } = useSending(
    async run => {
      const { data: totals } = Totals.read(accepted(await apiService.recalcPaymentStats()))
      if (!run.current) return
      await auth.keepProfile(totals)
      const [spent, earned] = [formatRubles(totals.total_spent), formatRubles(totals.total_earned)]
      toast.success(t('recalced', { spent, earned }), t('recalcedTitle'))
      void reloadPayments()
    },
    () => t('recalcError'),
    (failure, fallback) => void toast.error(failureText(failure, fallback), ownTexts('error')),
  )
  return { isRecalculating: isSending, recalculate: () => send() }
}
