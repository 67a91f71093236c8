import type { InstagramDeliveryStatus, InstagramKind } from '../adminInstagramPublicationContract'

/** What else counts, besides what the service says of a post. */
export interface PostCircumstances {
  kind: InstagramKind
  /** The article says something else by now. */
  isStale: boolean
  /** It may be out, and nobody has seen it. */
  isHeld: boolean
}

/** It has not gone out yet. */
export const isWaiting = ({ state }: InstagramDeliveryStatus) =>
  state === 'pending' || state === 'retryable' || state === 'preparing'
export const isSent = ({ state, mediaId }: InstagramDeliveryStatus) => state === 'sent' && mediaId !== null
/** Instagram has something in hand that can be asked about. */
export const canCheckContainer = ({ state }: InstagramDeliveryStatus) =>
  state === 'preparing' || state === 'dispatching' || state === 'uncertain'
export const isStoryUnavailable = ({ storiesEnabled }: InstagramDeliveryStatus, kind: InstagramKind) =>
  kind === 'STORIES' && !storiesEnabled

/** What can be done with a post. */
export function possibleSteps(status: InstagramDeliveryStatus, { kind, isStale, isHeld }: PostCircumstances) {
  const isBarred = isStale || isStoryUnavailable(status, kind)
  const { runtimeEnabled, preparationExhausted, requiresReview, mediaId } = status
  return {
    publish: isWaiting(status) && runtimeEnabled && !preparationExhausted && !isHeld && !isBarred,
    verify: isSent(status) && !isBarred,
    cancel: isWaiting(status) && !requiresReview && !mediaId,
  }
}
