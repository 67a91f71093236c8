import { apiService } from '@/server/api/apiService'
import { statusOf } from '@/server/api/requestErrors'
import { useAuthStore } from '@/server/auth/authStore'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import type { HelpRequest } from '../helpRequest'
import { readPayment } from '../paymentContract'
import { getAgreedAmount } from '../requestPricing'
import t from './myRequestsTexts'

/** Records that the money for a help has been sent. One transfer is recorded once, however often it is tried. */
export function useSettlement() {
  const auth = useAuthStore()
  /** Payments that are recorded and still to be confirmed, by request. */
  const payments = new Map<string, string>()

  return async function settle(request: HelpRequest) {
    const amount = getAgreedAmount(request)!
    const payment =
      payments.get(request.id) ?? (await findPayment(request)) ?? (await recordPayment(request, amount))
    payments.set(request.id, payment)
    const receipt = t('pay.receipt', { amount, phone: auth.user?.phone ?? '' })
    return apiService.confirmPaymentAsPayer(payment, receipt)
  }
}

/** Recorded by an earlier attempt whose reply was lost, or in the chat. */
async function findPayment({ id }: HelpRequest): Promise<string | null> {
  try {
    const payment = readPayment(await apiService.getPaymentOfRequest(id))
    return payment?.help_request_id === id ? payment.id : null
  } catch (failure) {
    if (statusOf(failure) === 404) return null
    throw failure
  }
}

async function recordPayment({ id, helper }: HelpRequest, amount: number): Promise<string> {
  const transfer = { help_request_id: id, amount, helper_phone: helper?.phone }
  const payment = readPayment(await apiService.createSBPPayment(transfer))
  if (!payment) throw createHttpError(200, { message: t('pay.createError') })
  return payment.id
}
