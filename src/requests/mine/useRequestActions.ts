import { ref, shallowRef } from 'vue'
import { asRecord } from '@/lib/records'
import { useLatest } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { isCancellationError, statusOf } from '@/server/api/requestErrors'
import { useAuthStore } from '@/server/auth/authStore'
import { useToast } from '@/shell/toasts/useToast'
import type { HelpRequest } from '../records'
import { accepted, failureText } from '../replies'
import { getAgreedAmount } from '../requestPricing'
import t from './myRequestsTexts'

export type RequestAction = 'complete' | 'cancel' | 'rate' | 'pay' | 'share'

/** What the author does with a request. Each step is confirmed in a dialog, which stays open when it fails. */
export function useRequestActions(reload: () => unknown) {
  const auth = useAuthStore()
  const toast = useToast()
  const action = ref<RequestAction>()
  const request = shallowRef<HelpRequest>()
  const isBusy = ref(false)
  const error = ref('')
  const acting = useLatest()
  /** Records of transfers that are still to be confirmed, by request: a second attempt makes no second one. */
  const payments = new Map<string, string>()

  function open(kind: RequestAction, about: HelpRequest) {
    request.value = about
    error.value = ''
    action.value = kind
  }
  const close = () => (action.value = undefined)

  async function act(work: (request: HelpRequest) => Promise<unknown>, fallback: string, success?: string) {
    const about = request.value
    if (!about || isBusy.value) return
    const run = acting.start()
    isBusy.value = true
    error.value = ''
    try {
      accepted(await work(about))
      if (success) toast.success(success)
      if (!run.current) return
      close()
      void reload()
    } catch (failure) {
      if (!run.current || isCancellationError(failure)) return
      error.value = failureText(failure, fallback)
      // The step was taken before, and only its answer was lost.
      if (statusOf(failure) === 409) void reload()
    } finally {
      isBusy.value = false
    }
  }

  async function pay(about: HelpRequest) {
    const amount = getAgreedAmount(about)!
    const paymentId =
      payments.get(about.id) ?? (await findPayment(about.id)) ?? (await recordPayment(about, amount))
    payments.set(about.id, paymentId)
    const receipt = t('pay.receipt', { amount, phone: auth.user?.phone ?? '' })
    return apiService.confirmPaymentAsPayer(paymentId, receipt)
  }

  return {
    action,
    request,
    isBusy,
    error,
    open,
    close,
    complete: () =>
      act(({ id }) => apiService.completeHelpRequest(id), t('completeError'), t('completeSuccess')),
    cancel: (reason: string) => act(({ id }) => apiService.cancelHelpRequest(id, reason), t('cancel.error')),
    rate: (rating: { rating: number; comment: string | null }) =>
      act(({ id }) => apiService.createRating(id, rating), t('rate.error'), t('rate.success')),
    pay: () => act(pay, t('pay.error'), t('pay.success')),
  }
}

/** A payment recorded by an earlier attempt whose answer was lost. */
async function findPayment(requestId: string): Promise<string | null> {
  try {
    return readPaymentId(await apiService.getPaymentOfRequest(requestId), requestId)
  } catch (failure) {
    if (statusOf(failure) === 404) return null
    throw failure
  }
}

async function recordPayment({ id, helper }: HelpRequest, amount: number): Promise<string> {
  const transfer = { help_request_id: id, amount, helper_phone: helper?.phone }
  const reply = accepted(await apiService.createSBPPayment(transfer))
  const paymentId = asRecord(reply.data).id ?? reply.id
  if (!paymentId) throw new Error(t('pay.createError'))
  return String(paymentId)
}

function readPaymentId(reply: unknown, requestId: string): string | null {
  const payment = asRecord(asRecord(reply).data ?? reply)
  const isOurs = String(payment.help_request_id ?? payment.helpRequestId) === requestId
  return isOurs && payment.id ? String(payment.id) : null
}
