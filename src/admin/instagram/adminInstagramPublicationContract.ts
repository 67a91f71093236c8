export const INSTAGRAM_DELIVERY_STATES = [
  'pending',
  'preparing',
  'dispatching',
  'sent',
  'retryable',
  'uncertain',
  'cancelled',
] as const
export type InstagramDeliveryState = (typeof INSTAGRAM_DELIVERY_STATES)[number]

export const INSTAGRAM_KINDS = ['IMAGE', 'CAROUSEL', 'REELS', 'STORIES'] as const
export type InstagramKind = (typeof INSTAGRAM_KINDS)[number]

/** How far an approved version has come. */
export interface InstagramDeliveryStatus {
  runtimeEnabled: boolean
  /** The article has been changed since it was approved. */
  stale: boolean
  storiesEnabled: boolean
  preparationExhausted: boolean
  state: InstagramDeliveryState | null
  previewId: string | null
  deliveryId: string | null
  generation: number | null
  attempts: number
  mediaId: string | null
  verified: boolean
  permalink: string | null
  requiresReview: boolean
  error: string | null
}
