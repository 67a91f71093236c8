import { ref, shallowRef, watch } from 'vue'
import { useLatest } from '@/lib/useLatest'
import { isPlace } from '@/location/locationFix'
import { apiService } from '@/server/api/apiService'
import { logger } from '@/server/logger'
import { readPriceRecommendation, type PriceRecommendation } from './priceRecommendation'

export interface PriceQuestion {
  problemType: string
  latitude?: number | null
  longitude?: number | null
  active: boolean
  minAmount: number
  maxAmount: number
}

/** Asks the service for a fair price, and again whenever the question changes. */
export function usePriceRecommendation(question: PriceQuestion, recommend: (amount: number) => void) {
  const state = ref<'loading' | 'ready' | 'error'>('loading')
  const price = shallowRef<PriceRecommendation | null>(null)
  const calculating = useLatest()
  /** Of the first question: the price of a form doesn't change because the clock strikes ten meanwhile. */
  let tariff: ReturnType<typeof tariffNow> | undefined

  async function calculatePrice() {
    const run = calculating.start()
    state.value = 'loading'
    price.value = null
    const { active, problemType, latitude, longitude } = question
    if (!active || !problemType) return calculating.end()

    tariff ??= tariffNow()
    const isKnown = isPlace(latitude, longitude)
    try {
      const reply = await apiService.getRecommendedPrice(
        problemType,
        0,
        tariff.isNight,
        tariff.isWeekend,
        isKnown ? latitude : null,
        isKnown ? longitude : null,
        { signal: run.signal },
      )
      if (!run.current) return
      price.value = readPriceRecommendation(reply, problemType, question)
      state.value = 'ready'
      recommend(price.value.recommended)
    } catch (error) {
      if (!run.current) return
      state.value = 'error'
      logger.warn('No price could be recommended', error)
    }
  }

  watch(
    () => [
      question.active,
      question.problemType,
      question.latitude,
      question.longitude,
      question.minAmount,
      question.maxAmount,
    ],
    calculatePrice,
    { immediate: true },
  )
  return { state, price, calculatePrice }
}

function tariffNow(now = new Date()) {
  const hour = now.getHours()
  return { isNight: hour >= 22 || hour < 6, isWeekend: [0, 6].includes(now.getDay()) }
}
