import { ref, watch } from 'vue'
import { mergedReload } from '@/lib/mergedReload'
import { asRecord } from '@/lib/unknown'
import { parseReceiverConfirmation } from '@/requests/helping/myResponsesContract'
import { fetchPayment, useSettlement } from '@/requests/steps/useSettlement'
import { apiService } from '@/server/api/apiService'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { failureText } from '@/shell/errorTexts/failureText'
import { keepUpToDate } from '@/shell/loading/keepUpToDate'
import { useLoad } from '@/shell/loading/useLoad'
import { useSending } from '@/shell/loading/useSending'
import { useToast } from '@/shell/toasts/useToast'
import { paymentTexts as t } from './chatRequestTexts'
import { useChatRequest } from './provideChatRequest'

/** The payment for completed help: both sides confirm it, as the money doesn't pass through Kivrel. */
export function useChatPayment() {
  const { request, update, context } = useChatRequest()
  const { id } = request.value!
  const toast = useToast()
  const settle = useSettlement()
  const { content: payment, state, load } = useLoad(() => fetchPayment(id))
  /** Before that nobody is asked for what they may have confirmed long ago. */
  const isLoaded = ref(false)
  watch(state, () => (isLoaded.value = true), { once: true })
  /** Asked at once: whoever opens the chat, or has just pressed, waits for it. */
  let awaited = load()
  /** Over a slow line each answer would be dropped for the next question. */
  const reload = mergedReload(() => awaited.then(load))

  /** Only the receiver is told that the money has been sent, and not the payer's other devices: they'd ask for it again. */
  const isToPay = () => context.value.role === 'owner' && !payment.value?.payer_confirmed
  keepUpToDate(reload, { isUnsure: isToPay })
  function hear(event: unknown) {
    const { help_request_id, paymentId } = asRecord(event)
    const isOther = help_request_id
      ? help_request_id !== id
      : paymentId && payment.value && paymentId !== payment.value.id
    if (!isOther) void reload()
  }
  useSocketEvents({
    'payment:payer_confirmed': hear,
    'payment:receiver_confirmed': hear,
    'socket:connected': reload,
  })

  const confirmAsPayer = async () => void (payment.value = await settle(request.value!))
  async function confirmAsReceiver() {
    payment.value ??= await fetchPayment(id)
    const { value: known } = payment
    if (!known) return toast.info(t('payerFirst'), t('toastTitle'))
    if (known.receiver_confirmed) return
    const reply = await apiService.confirmPaymentAsReceiver(known.id)
    payment.value = parseReceiverConfirmation(reply, known.id)
  }

  const sides = {
    payer: {
      confirm: confirmAsPayer,
      failed: () => t('payerError'),
      done() {
        update(id, known => (known.payment_completed = true))
        toast.success(t('payerSuccess'), t('payerSuccessTitle'))
      },
    },
    receiver: {
      confirm: confirmAsReceiver,
      failed: () => t('receiverError'),
      done() {
        if (payment.value?.status === 'completed') toast.success(t('earned'), t('payerSuccessTitle'))
        else toast.success(t('receiverDone'), t('receiverDoneTitle'))
      },
    },
  }
  const { isSending, send: confirm } = useSending<keyof typeof sides>(
    async (_, side) => {
      const isConfirmed = () => payment.value?.[`${side}_confirmed`] === true
      try {
        await sides[side].confirm()
        // What is on its way doesn't know of it yet, and would ask for the money once more.
        awaited = load()
      } catch (failure) {
        // The reply to this press or an earlier one may have been lost.
        await (awaited = load())
        if (!isConfirmed()) toast.error(failureText(failure, sides[side].failed()), t('toastTitle'))
      }
      if (isConfirmed()) sides[side].done()
    },
    () => '',
  )

  return { payment, isLoaded, isSending, confirm }
}
