import { expect, it } from 'vitest'
import { deliveryReviewBody, isVkPollId, readDeliveriesToReview } from './publicationReviews'

const review = {
  id: 'd1',
  channel: 'telegram',
  destination: 'Kivrel',
  revision: 'a'.repeat(64),
  requestId: '00000000-0000-4000-8000-000000000001',
  knownIds: [418],
  generation: 1,
  part: 2,
  totalParts: 2,
}
const read = (...reviews: unknown[]) => readDeliveriesToReview({ success: true, articleId: '1', reviews }, 1)

it('leaves out what is checked at Instagram, and believes nothing else that is broken', () => {
  const { here, elsewhere } = read({ channel: 'instagram' }, review)
  expect([here.map(({ id }) => id), elsewhere]).toEqual([['d1'], 1])
  for (const broken of [
    { channel: 'ok' },
    { revision: 'A'.repeat(64) },
    { knownIds: null },
    { pollCreation: 'yes' },
  ])
    expect(() => read(review, { ...review, ...broken })).toThrow('ADMIN_PUBLICATION_REVIEWS_INVALID')
  expect(() => readDeliveriesToReview({ articleId: 2, reviews: [] }, 1)).toThrow()
})

const links = ' https://a.example/1 https://a.example/2\nhttps://a.example/3 '
it.each([
  [{}, 'received', { decision: 'received', links: links.trim().split(/\s/) }],
  [{}, 'not_received', { decision: 'not_received', links: [] }],
  [{ complete: true }, 'not_received', { decision: 'received', links: [] }],
  [
    { pollCreation: { canRecover: true } },
    'received',
    { decision: 'poll_received', pollId: '123', links: [] },
  ],
] as const)('of a review with %j that is %s sends %j', (more, result, decision) => {
  const [read1] = read({ ...review, ...more }).here
  const { id: deliveryId, revision, requestId } = review
  const sent = deliveryReviewBody(read1!, { result, pollId: '123', links })
  expect(sent).toEqual({ deliveryId, revision, requestId, confirmed: true, ...decision })
})

it('knows the id of a poll', () => {
  expect(['123', '0123', '', '12a', '1'.repeat(20)].filter(isVkPollId)).toEqual(['123'])
})
