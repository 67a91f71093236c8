import { expect, it } from 'vitest'
import { readPriceRecommendation } from './priceRecommendation'

const range = { minAmount: 400, maxAmount: 600 }
const data = {
  problem_type: 'battery',
  base_price: '450.00',
  distance_km: 0,
  distance_price: 0,
  recommended_price: 500,
  min_price: 300,
  max_price: 800,
}
const read = (changes: object, reply = { success: true }) =>
  readPriceRecommendation({ ...reply, data: { ...data, ...changes } }, 'battery', range)

it.each([
  ['a wide range', {}, [400, 500, 600, null]],
  ['a price below the range', { recommended_price: 50, min_price: 20 }, [400, 400, 600, 'minimum']],
  ['a price above the range', { recommended_price: 900 }, [400, 600, 600, 'maximum']],
  ['a price that the service has moved', { price_adjustment: 'maximum' }, [400, 500, 600, 'maximum']],
])('moves %s into what requests may offer', (_, changes, expected) => {
  const { least, recommended, most, adjustment } = read(changes)
  expect([least, recommended, most, adjustment]).toEqual(expected)
})

it('takes numbers that come as text, and factors that don’t come for 1', () => {
  expect(read({ multipliers: { night: 1.2 } })).toMatchObject({ base: 450, night: 1.2, weekend: 1 })
})

it.each([
  ['of another trouble', { problem_type: 'fuel' }, 'PRICE_RECOMMENDATION_STALE'],
  ['with its range upside down', { min_price: 900 }, 'PRICE_RECOMMENDATION_INVALID: data'],
  ['for a way below zero', { distance_km: -1 }, 'PRICE_RECOMMENDATION_INVALID: data.distance_km'],
  ['without a price', { recommended_price: '' }, 'PRICE_RECOMMENDATION_INVALID: data.recommended_price'],
])('refuses a price %s', (_, changes, message) => expect(() => read(changes)).toThrow(message))
