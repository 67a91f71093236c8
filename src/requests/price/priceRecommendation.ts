import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import { defineContract, numeric, object } from '@/lib/defineContract'
import { limit } from '@/lib/limit'
import { asRecord } from '@/lib/unknown'
import { envelopeOf } from '@/server/api/replies'

/** What the service thinks fair for one kind of trouble, in roubles. */
export interface PriceRecommendation {
  recommended: number
  least: number
  most: number
  base: number
  distanceKm: number
  forDistance: number
  /** Factors; 1 changes nothing. */
  night: number
  weekend: number
  /** The limits for new requests have raised the price to the minimum or lowered it to the maximum. */
  adjustment: 'minimum' | 'maximum' | null
}

const surcharge = v.pipe(numeric, v.minValue(0))

const Recommendation = defineContract(
  'PRICE_RECOMMENDATION_INVALID',
  object({
    success: v.literal(true),
    data: v.pipe(
      object({
        problem_type: v.string(),
        base_price: numeric,
        distance_km: surcharge,
        distance_price: surcharge,
        recommended_price: numeric,
        min_price: numeric,
        max_price: numeric,
        price_adjustment: v.optional(v.unknown()),
        multipliers: v.optional(v.unknown()),
      }),
      v.check(({ min_price, max_price }) => min_price <= max_price),
    ),
  }),
)

/** The reply for this kind of trouble, moved into the range that new requests may offer. */
export function readPriceRecommendation(
  reply: unknown,
  problemType: string,
  range: { minAmount: number; maxAmount: number },
): PriceRecommendation {
  const { data } = Recommendation.read(envelopeOf(reply))
  if (data.problem_type !== problemType) throw codedError('PRICE_RECOMMENDATION_STALE')

  const intoRange = (amount: number) => limit(amount, range.minAmount, range.maxAmount)
  const recommended = intoRange(data.recommended_price)
  const factors = asRecord(data.multipliers)
  const factor = (name: string) => Number(factors[name]) || 1
  return {
    recommended,
    least: Math.min(recommended, intoRange(data.min_price)),
    most: Math.max(recommended, intoRange(data.max_price)),
    base: data.base_price,
    distanceKm: data.distance_km,
    forDistance: data.distance_price,
    night: factor('night'),
    weekend: factor('weekend'),
    adjustment: adjustmentOf(data.recommended_price, recommended, data.price_adjustment),
  }
}

function adjustmentOf(suggested: number, shown: number, byService: unknown) {
  if (suggested !== shown) return suggested < shown ? 'minimum' : 'maximum'
  return byService === 'minimum' || byService === 'maximum' ? byService : null
}
