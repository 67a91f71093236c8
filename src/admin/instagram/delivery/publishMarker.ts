import { ref } from 'vue'
import * as v from 'valibot'
import { wholeNumber } from '@/lib/defineContract'
import { sessionStore } from '@/lib/safeStorage'
import { parseJson } from '@/lib/unknown'
import type { InstagramDeliveryStatus } from '../adminInstagramPublicationContract'

/**
 * Says that this tab has sent a post whose outcome nobody has seen. It outlives a reload, and as long as it stands
 * nothing is sent again: the post could be there twice.
 */
export function usePublishMarker(articleId: number, previewId: string) {
  const place = `kivrel:instagram:publish-pending:${previewId}`
  const Marker = v.object({
    schema: v.literal(1),
    articleId: v.literal(articleId),
    attempts: wholeNumber,
  })

  const stored = sessionStore.read(place)
  // What can't be read may be one.
  const isSet = ref(stored !== null)
  const { success, output } = v.safeParse(Marker, parseJson(stored))
  /** How many attempts the service had counted before this one. */
  let attemptsBefore = success ? output.attempts : undefined

  /** False: it could not be kept, and nothing may be sent. */
  function put(attempts: number): boolean {
    isSet.value = sessionStore.write(place, JSON.stringify({ schema: 1, articleId, attempts }))
    attemptsBefore = attempts
    return isSet.value
  }

  function remove() {
    sessionStore.remove(place)
    attemptsBefore = undefined
    isSet.value = false
  }

  /** Goes as soon as the service tells what has become of the post. */
  function settle({ state, mediaId, requiresReview, attempts }: InstagramDeliveryStatus) {
    const isOut = state === 'sent' && mediaId !== null && !requiresReview
    const hasFailed = state === 'retryable' && !requiresReview && attempts > (attemptsBefore ?? Infinity)
    if (isOut || hasFailed || state === 'cancelled') remove()
  }

  return { isSet, put, remove, settle }
}
