import { expect, it } from 'vitest'
import { parseRatingReply, parseRatingStatus } from './ratingContract'

const [RATED, OTHER] = ['1', '3'].map(end => `00000000-0000-4000-8000-00000000000${end}`) as [string, string]
const INVALID = 'RATING_CONTRACT_INVALID'

it('takes an answer only for what was asked', () => {
  const status = { currentUserHasRated: false, mutualRatingsComplete: false, canRate: true }
  const reply = { success: true, data: { helpRequestId: RATED, ...status } }
  expect(parseRatingStatus(reply, RATED)).toMatchObject(status)
  expect(() => parseRatingStatus(reply, OTHER)).toThrow(INVALID)
  expect(() => parseRatingStatus({ success: true, data: {} }, RATED)).toThrow(INVALID)

  const rating = { success: true, data: { id: OTHER, helpRequestId: RATED }, mutualRatingsComplete: true }
  expect(parseRatingReply(rating, RATED)).toEqual({ mutualRatingsComplete: true })
  expect(() => parseRatingReply(rating, OTHER)).toThrow(INVALID)
})

it.each([
  ['in data', { data: { currentUserHasRated: true } }],
  ['at the top', { success: true, currentUserHasRated: true }],
  ['beside what can’t be read', { data: { currentUserHasRated: true, canRate: 'soon' } }],
  ['at the top, beside other data', { success: true, data: {}, currentUserHasRated: true }],
])('needs no more than whether the person has rated, %s', (_, reply) =>
  expect(parseRatingStatus(reply, RATED)).toEqual({ currentUserHasRated: true }),
)
