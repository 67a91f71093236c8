import { computed, onMounted, reactive, ref, watch } from 'vue'
import { useRouter } from 'vue-router'
import { asRecord } from '@/lib/unknown'
import { useLatest, type Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { userFacingError } from '@/shell/errorTexts/userFacingError'
import { accepted } from '@/shell/loading/replies'
import { useSending } from '@/shell/loading/useSending'
import { useToast } from '@/shell/toasts/useToast'
import { fetchRequestConfig } from '../requestConfig'
import { isAmountInRange, normalizeAmount } from '../requestPricing'
import t from './responsesTexts'

/** A helper's offer, with a price of their own where the service allows one. */
export function useRespond(requestId: string) {
  const router = useRouter()
  const toast = useToast()
  const offer = reactive({ message: '', hasOwnPrice: false, amount: '' })
  const isCounterOfferAllowed = ref(false)
  const range = reactive({ minAmount: 100, maxAmount: 100_000 })
  const asking = useLatest()
  const { isSending, error, send } = useSending(respond, () => t('sendError'), userFacingError)

  /** Russian keyboards for numbers have a comma and no point. */
  const price = computed(() => offer.amount.replace(',', '.'))
  const isAmountValid = computed(() => !offer.hasOwnPrice || isAmountInRange(price.value, range))
  const canSend = computed(() => Boolean(offer.message.trim()) && isAmountValid.value)
  watch(
    () => offer.hasOwnPrice,
    () => (offer.amount = ''),
  )

  /** Without the settings the helper can still respond at the price of the request. */
  onMounted(async () => {
    const run = asking.start()
    const { data } = await fetchRequestConfig(run.signal).catch(() => ({ data: asRecord(null) }))
    if (!run.current) return
    isCounterOfferAllowed.value = asRecord(data.capabilities).responseCounterOffer === true
    const [minAmount, maxAmount] = [Number(data.minAmount), Number(data.maxAmount)]
    if (minAmount <= maxAmount) Object.assign(range, { minAmount, maxAmount })
  })

  async function respond(run: Run) {
    if (!canSend.value) return
    const proposed = offer.hasOwnPrice ? normalizeAmount(price.value) : null
    const response = {
      message: offer.message.trim(),
      ...(proposed !== null && { proposed_amount: proposed }),
    }
    accepted(await apiService.createResponse(requestId, response))
    toast.success(t('sent'))
    if (run.current) await router.push('/my-responses')
  }

  return { offer, isCounterOfferAllowed, range, isAmountValid, canSend, isSending, error, send }
}
