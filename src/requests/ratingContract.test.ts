import { expect, it } from 'vitest'
import { parseRating, parseRatingStatus } from './ratingContract'

const [RATED, OTHER] = ['1', '3'].map(end => `00000000-0000-4000-8000-00000000000${end}`) as [string, string]
const INVALID = 'RATING_CONTRACT_INVALID'

it('takes an answer only for what was asked', () => {
  const status = { currentUserHasRated: false, mutualRatingsComplete: false, canRate: true }
  const reply = { success: true, data: { helpRequestId: RATED, ...status } }
  expect(parseRatingStatus(reply, RATED)).toMatchObject(status)
  expect(() => parseRatingStatus(reply, OTHER)).toThrow(INVALID)

  const rating = { success: true, data: { id: OTHER, helpRequestId: RATED }, mutualRatingsComplete: true }
  expect(parseRating(rating, RATED)).toEqual({ mutualRatingsComplete: true })
  expect(() => parseRating(rating, OTHER)).toThrow(INVALID)
})
