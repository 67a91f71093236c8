import * as v from 'valibot'
import { computed, watch } from 'vue'
import { useRouter } from 'vue-router'
import { lenient, numeric, object } from '@/lib/defineContract'
import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { accepted, readReplyContent } from '@/server/api/replies'
import { userFacingError } from '@/shell/errorTexts/userFacingError'
import { useLoad } from '@/shell/loading/useLoad'
import { useSending, type SendingRun } from '@/shell/loading/useSending'
import { useToast } from '@/shell/toasts/useToast'
import { isAmountInRange, readTypedAmount } from '../requestPricing'
import { useKeptForm } from '../useKeptForm'
import t from './responsesTexts'

/** What the operators allow in offers, as far as it can be read. */
const Terms = object({
  minAmount: lenient(numeric),
  maxAmount: lenient(numeric),
  capabilities: lenient(object({ responseCounterOffer: lenient(v.boolean()) })),
})
const fetchTerms = async (run: Run) =>
  v.parse(Terms, readReplyContent(await apiService.getRequestConfig(run)))

/** A helper's offer, with a price of their own where the service allows one. */
export function useRespond(
  requestId: string,
  /** It may have arrived all the same. */
  failed: () => void,
) {
  const router = useRouter()
  const toast = useToast()
  const { form: offer, forget } = useKeptForm(`offer:${requestId}`, {
    message: '',
    hasOwnPrice: false,
    amount: '',
  })
  /** Without them the helper can still respond at the price of the request. */
  const { content: terms, load } = useLoad(fetchTerms)
  const hadOwnPrice = offer.hasOwnPrice
  /** Nobody sends a price out of sight: one from before stands there also until it is known whether it is allowed. */
  const isCounterOfferAllowed = computed(() =>
    terms.value ? terms.value.capabilities?.responseCounterOffer === true : hadOwnPrice,
  )
  const hasOwnPrice = computed(() => isCounterOfferAllowed.value && offer.hasOwnPrice)
  const range = computed(() => {
    const { minAmount, maxAmount } = terms.value ?? {}
    const isRange = typeof minAmount === 'number' && typeof maxAmount === 'number' && minAmount <= maxAmount
    return isRange ? { minAmount, maxAmount } : { minAmount: 100, maxAmount: 100_000 }
  })
  const { isSending, error, send } = useSending(respond, () => t('sendError'), userFacingError)

  const price = computed(() => (hasOwnPrice.value ? readTypedAmount(offer.amount) : null))
  const isAmountValid = computed(() => !hasOwnPrice.value || isAmountInRange(price.value, range.value))
  /** Why it can't be sent yet. */
  const missing = computed(() => {
    if (!offer.message.trim()) return t('messageMissing')
    return isAmountValid.value ? null : t('counterOffer.range', range.value)
  })
  watch(
    () => offer.hasOwnPrice,
    () => (offer.amount = ''),
  )

  void load()

  async function respond(run: SendingRun) {
    if (missing.value) return
    const response = {
      message: offer.message.trim(),
      ...(price.value !== null && { proposed_amount: price.value }),
    }
    try {
      accepted(await apiService.createResponse(requestId, response))
    } catch (failure) {
      failed()
      throw failure
    }
    forget()
    toast.success(t('sent'))
    if (run.mayLead) await router.push('/my-responses')
  }

  return { offer, isCounterOfferAllowed, range, isAmountValid, missing, isSending, error, send }
}
export type RespondState = ReturnType<typeof useRespond>
