import { watch } from 'vue'
import type { Run } from '@/lib/useLatest'
import { isValidLatLon } from '@/location/locationFix'
import { apiService } from '@/server/api/apiService'
import { useLoad } from '@/shell/loading/useLoad'
import { readPriceRecommendation } from './priceRecommendation'
import t from './priceTexts'

interface PriceQuestion {
  problemType: string
  latitude?: number | null
  longitude?: number | null
  active: boolean
  minAmount: number
  maxAmount: number
}

/** Asks the service for a fair price, and again whenever the question changes. */
export function usePriceRecommendation(question: PriceQuestion, recommend: (amount: number) => void) {
  const { content: price, state, load } = useLoad(askForPrice, () => t('error'))
  /** Of the first question: the price of a form doesn't change because the clock strikes ten meanwhile. */
  let tariff: ReturnType<typeof tariffNow> | undefined

  async function askForPrice({ signal }: Run) {
    const { active, problemType, latitude, longitude } = question
    if (!active || !problemType) return null

    tariff ??= tariffNow()
    const isKnown = isValidLatLon(latitude, longitude)
    const reply = await apiService.getRecommendedPrice(
      problemType,
      0,
      tariff.isNight,
      tariff.isWeekend,
      isKnown ? latitude : null,
      isKnown ? longitude : null,
      { signal },
    )
    return readPriceRecommendation(reply, problemType, question)
  }
  watch(price, () => price.value && recommend(price.value.recommended))

  function calculatePrice() {
    price.value = null
    return load()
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
