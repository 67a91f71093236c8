import { defineTexts } from '@/lib/texts'
import { apiService } from '@/server/api/apiService'
import { accepted } from '@/server/api/replies'
import { statusOf } from '@/server/api/requestErrors'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import type { HelpRequest } from '../helpRequest'
import { readPayment, type RequestPayment } from '../paymentContract'
import { getAgreedAmount } from '../requestPricing'

const t = defineTexts('myRequests', {
  'pay.createError': ['Не удалось создать запись платежа', 'The payment could not be recorded'],
})

/** Records that the money for a help has been sent. One transfer is recorded once, however often it is tried. */
export function useSettlement() {
  /** Payments that are recorded and still to be confirmed, by request. */
  const payments = new Map<string, RequestPayment>()

  return async function settle(request: HelpRequest, receipt: string | null = null): Promise<RequestPayment> {
    const payment =
      payments.get(request.id) ?? (await fetchPayment(request.id)) ?? (await recordPayment(request))
    if (payment.payer_confirmed) return payment
    payments.set(request.id, payment)
    const reply = accepted(await apiService.confirmPaymentAsPayer(payment.id, receipt))
    return { ...(readPayment(reply) ?? payment), payer_confirmed: true }
  }
}

/** What is recorded of the money for a help, by whichever side or device; null when there is nothing. */
export async function fetchPayment(requestId: string): Promise<RequestPayment | null> {
  try {
    const payment = readPayment(await apiService.getPaymentOfRequest(requestId))
    return payment?.help_request_id === requestId ? payment : null
  } catch (failure) {
    if (statusOf(failure) === 404) return null
    throw failure
  }
}

async function recordPayment(request: HelpRequest): Promise<RequestPayment> {
  const { id, helper } = request
  const transfer = { help_request_id: id, amount: getAgreedAmount(request)!, helper_phone: helper?.phone }
  const payment = readPayment(await apiService.createSBPPayment(transfer))
  const isOurs = payment && (payment.help_request_id ?? id) === id
  if (!isOurs) throw createHttpError(200, { message: t('pay.createError') })
  return payment
}
