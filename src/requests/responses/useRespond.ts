import * as v from 'valibot'
import { computed, reactive, watch } from 'vue'
import { useRouter } from 'vue-router'
import { lenient, numeric, object } from '@/lib/defineContract'
import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { accepted, readReplyContent } from '@/server/api/replies'
import { useOwnerId } from '@/server/auth/useOwnerId'
import { userFacingError } from '@/shell/errorTexts/userFacingError'
import { useLoad } from '@/shell/loading/useLoad'
import { useSending, type SendingRun } from '@/shell/loading/useSending'
import { useToast } from '@/shell/toasts/useToast'
import { isAmountInRange, normalizeAmount } from '../requestPricing'
import t from './responsesTexts'

/** What the operators allow in offers, as far as it can be read. */
const Terms = object({
  minAmount: lenient(numeric),
  maxAmount: lenient(numeric),
  capabilities: lenient(object({ responseCounterOffer: lenient(v.boolean()) })),
})
const fetchTerms = async (run: Run) =>
  v.parse(Terms, readReplyContent(await apiService.getRequestConfig(run)))

/** What somebody is writing to whom. It waits there while they look at the way. */
const begun = new Map<string, { message: string; hasOwnPrice: boolean; amount: string }>()

/** A helper's offer, with a price of their own where the service allows one. */
export function useRespond(
  requestId: string,
  /** It may have arrived all the same. */
  failed: () => void,
) {
  const router = useRouter()
  const toast = useToast()
  const place = `${useOwnerId().value}:${requestId}`
  const offer = begun.get(place) ?? reactive({ message: '', hasOwnPrice: false, amount: '' })
  begun.set(place, offer)
  /** Without them the helper can still respond at the price of the request. */
  const { content: terms, load } = useLoad(fetchTerms)
  const isCounterOfferAllowed = computed(() => terms.value?.capabilities?.responseCounterOffer === true)
  const range = computed(() => {
    const { minAmount, maxAmount } = terms.value ?? {}
    const isRange = typeof minAmount === 'number' && typeof maxAmount === 'number' && minAmount <= maxAmount
    return isRange ? { minAmount, maxAmount } : { minAmount: 100, maxAmount: 100_000 }
  })
  const { isSending, error, send } = useSending(respond, () => t('sendError'), userFacingError)

  /** Russian keyboards for numbers have a comma and no point, and people write "2 500" as they read it. */
  const price = computed(() => offer.amount.replace(/\s/g, '').replace(',', '.'))
  const isAmountValid = computed(() => !offer.hasOwnPrice || isAmountInRange(price.value, range.value))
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
    const proposed = offer.hasOwnPrice ? normalizeAmount(price.value) : null
    const response = {
      message: offer.message.trim(),
      ...(proposed !== null && { proposed_amount: proposed }),
    }
    try {
      accepted(await apiService.createResponse(requestId, response))
    } catch (failure) {
      failed()
      throw failure
    }
    begun.delete(place)
    toast.success(t('sent'))
    if (run.mayLead) await router.push('/my-responses')
  }

  return { offer, isCounterOfferAllowed, range, isAmountValid, missing, isSending, error, send }
}
export type RespondState = ReturnType<typeof useRespond>
