import { parse } from 'valibot'
import { expect, it } from 'vitest'
import { AdminArticle } from '../../articles/adminArticle'
import type { InstagramDeliveryStatus } from '../adminInstagramPublicationContract'
import { parseInstagramApprovalStatus } from './instagramPreviewContract'
import { canOnlyClose, possibleChanges } from './possibleChanges'
import { testPreviewVersion, testUuid } from './testPreview'

const article = parse(AdminArticle, { id: 1, image_url: '/a.jpg' })
const status = parseInstagramApprovalStatus({
  runtimeEnabled: true,
  stale: false,
  state: 'retryable',
  approved: { ...testPreviewVersion('IMAGE'), approvedAt: 5 },
  correctionAvailable: { predecessorId: testUuid(2) },
})
const changesAfter = (reported?: Partial<InstagramDeliveryStatus>, of = article) =>
  possibleChanges(of, status, { previewId: testUuid(1), ...reported } as InstagramDeliveryStatus)

it.each([
  [{}, false],
  [{ state: 'sent' }, true],
  [{ state: 'dispatching' }, true],
  [{ requiresReview: true }, true],
  [{ preparationExhausted: true }, true],
  [{ preparationExhausted: true, state: 'cancelled' }, false],
  [{ state: 'sent', previewId: testUuid(9) }, false],
] as const)('after %j nothing else can be prepared: %s', (reported, isLocked) =>
  expect(changesAfter(reported).isLocked).toBe(isLocked),
)

it('lets one picture be replaced for as long as its delivery waits for it', () => {
  expect(changesAfter().correctable).toBe(testUuid(2))
  expect(changesAfter({ state: 'preparing' }).correctable).toBeUndefined()
  expect(changesAfter({}, { ...article, image_urls: ['/b.jpg'] }).correctable).toBeUndefined()

  const correction = (predecessorId: string) =>
    ({ ...status.approved!, correction: { predecessorId } }) as NonNullable<typeof status.approved>
  const used = changesAfter({ preparationExhausted: true })
  expect(canOnlyClose(used), 'nothing prepared').toBe(true)
  expect(canOnlyClose(used, correction(testUuid(2)))).toBe(false)
  expect(canOnlyClose(used, correction(testUuid(3)))).toBe(true)
})
