import type { AdminArticle } from '../../articles/adminArticle'
import { articleImageUrls } from '../../articles/articleContent'
import type { InstagramDeliveryStatus } from '../adminInstagramPublicationContract'
import type { InstagramApprovalStatus, InstagramPreview } from './instagramPreviewContract'

/** What can still be done about an article, from its approval and from what was last heard of the delivery. */
export function possibleChanges(
  article: AdminArticle,
  status?: InstagramApprovalStatus,
  reported?: InstagramDeliveryStatus,
) {
  const delivery = reported?.previewId === status?.approved?.previewId ? reported : undefined
  const state = delivery?.state ?? status?.state ?? ''
  const isCorrectable = state === 'retryable' && articleImageUrls(article).length === 1
  return {
    /** It is out, or may be: nothing else can be prepared. */
    isLocked: Boolean(
      (delivery?.preparationExhausted && state !== 'cancelled') ||
      delivery?.requiresReview ||
      ['sent', 'dispatching', 'uncertain'].includes(state),
    ),
    /** The failed delivery whose one picture may be replaced. */
    correctable: isCorrectable ? status?.correctionAvailable?.predecessorId : undefined,
  }
}

/** Whether there is nothing left to do but to close. A corrected picture can be approved as long as its delivery waits for it. */
export const canOnlyClose = (
  { isLocked, correctable }: ReturnType<typeof possibleChanges>,
  prepared?: InstagramPreview,
) => (prepared?.correction ? prepared.correction.predecessorId !== correctable : isLocked)
