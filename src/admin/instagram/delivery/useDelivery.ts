import { computed, onScopeDispose, ref, shallowRef } from 'vue'
import { codedError } from '@/lib/codedError'
import { useLatest } from '@/lib/useLatest'
import { isCancellationError, statusOf } from '@/server/api/requestErrors'
import { logger } from '@/server/logger'
import { protectDraft } from '@/shell/recovery/typing'
import { errorCodeOf } from '../../frame/adminFailures'
import type {
  InstagramContainerStatus,
  InstagramDeliveryStatus,
  InstagramQuota,
} from '../adminInstagramPublicationContract'
import { createDeliveryApi, type ApprovedVersion } from './createDeliveryApi'
import { possibleSteps } from './deliveryRules'
import { deliveryStatusKey, instagramDeliveryErrorKey, stripErrorCodePrefix } from './deliveryWords'
import { usePublishMarker } from './publishMarker'

export interface DeliveryProps extends ApprovedVersion {
  /** The article has been changed since it was approved. */
  stale?: boolean
  /** Something else is under way. */
  disabled?: boolean
  /** All that was approved has been in sight. */
  mediaReady?: boolean
}

interface Emit {
  (event: 'pending', isPending: boolean): void
  (event: 'changed', status: InstagramDeliveryStatus): void
  (event: 'close'): void
}

/** With these the service says that nothing has gone out. */
const PUBLISH_MARKER_CLEARING_CODES = new Set([
  'DISABLED',
  'INVALID',
  'PAUSED',
  'LIMIT',
  'PREVIEW_CHANGED',
  'PREVIEW_EXPIRED',
  'MEDIA_CHANGED',
  'DUPLICATE_POLICY_INCOMPLETE',
  'DUPLICATE',
  'KIND_UNAPPROVED',
  'FORBIDDEN',
  'ACCOUNT_CHANGED',
  'ARTICLE_NOT_FOUND',
  'STORIES_NOT_ADMITTED',
])

export type DeliveryStep = 'status' | 'publish' | 'verify' | 'cancel' | 'quota' | 'container'
const nothing = { publish: false, verify: false, cancel: false }

/** Publishes an approved version, and follows it. One thing at a time, and nothing is ever sent again by itself. */
export function useDelivery(props: DeliveryProps, emit: Emit) {
  const calls = createDeliveryApi(props)
  const marker = usePublishMarker(props.articleId, props.previewId)

  const status = shallowRef<InstagramDeliveryStatus>()
  const quota = shallowRef<InstagramQuota>()
  const container = shallowRef<InstagramContainerStatus>()
  /** The service may know more by now than what is shown. */
  const isOutdated = ref(true)
  const isReviewed = ref(false)

  const running = ref<DeliveryStep>()
  const error = ref<ReturnType<typeof instagramDeliveryErrorKey>>()
  const latest = useLatest()
  onScopeDispose(() => running.value && emit('pending', false))
  protectDraft(() => running.value === 'publish')

  const circumstances = computed(() => ({
    kind: props.publicationKind,
    isStale: Boolean(props.stale || status.value?.stale),
    isHeld: marker.isSet.value || Boolean(status.value?.requiresReview),
  }))
  const can = computed(() => {
    const isFree = !running.value && !props.disabled
    const isKnown = isFree && !isOutdated.value && status.value
    const { publish, verify, cancel } = isKnown ? possibleSteps(isKnown, circumstances.value) : nothing
    return {
      status: isFree,
      quota: isFree,
      container: isFree,
      publish,
      verify,
      cancel,
    }
  })

  function show(now: InstagramDeliveryStatus) {
    // What the media were doing is over with the state.
    if (now.state !== status.value?.state) container.value = undefined
    status.value = now
    emit('changed', now)
  }
  function takeOver(now: InstagramDeliveryStatus) {
    if (now.previewId !== props.previewId) throw codedError('INSTAGRAM_PUBLICATION_PREVIEW_CHANGED')
    marker.settle(now)
    isOutdated.value = false
    show(now)
  }

  async function look(signal: AbortSignal) {
    isOutdated.value = true
    const now = await calls.status(signal)
    takeOver(now)
    return now
  }
  /** After a change that has not gone well only the service knows what is true now. */
  async function lookAgain(signal: AbortSignal) {
    await look(signal).catch(failure => {
      if (statusOf(failure) === 403) throw failure
    })
  }

  /**
   * On a dead line or after an ended sign-in it ends here: nothing goes out, and nothing has to be remembered. Nor does
   * anything go out of which others have decided meanwhile.
   */
  async function lookBefore(signal: AbortSignal) {
    const seen = status.value!
    const now = await look(signal)
    const isSame = now.state === seen.state && now.attempts === seen.attempts
    if (!isSame || !possibleSteps(now, circumstances.value).publish) {
      throw codedError('INSTAGRAM_PUBLICATION_OVERTAKEN')
    }
  }

  async function send(signal: AbortSignal) {
    const before = status.value!
    const result = await calls.publish(signal)
    const { state } = result
    if (result.success) {
      const { mediaId, verified, permalink } = result
      return takeOver({ ...before, state, mediaId, verified, permalink, requiresReview: false, error: null })
    }
    show({ ...before, state, requiresReview: result.requiresReview, error: result.error })
    throw codedError(result.error)
  }

  const steps = {
    status: look,

    async publish(signal: AbortSignal) {
      isReviewed.value = false
      await lookBefore(signal)
      isOutdated.value = true
      if (!marker.put(status.value!.attempts)) throw codedError('INSTAGRAM_PUBLICATION_UNMARKED')
      try {
        await send(signal)
      } catch (failure) {
        const isUnsent =
          statusOf(failure) && PUBLISH_MARKER_CLEARING_CODES.has(stripErrorCodePrefix(errorCodeOf(failure)))
        if (isUnsent) marker.remove()
        await lookAgain(signal)
        // Once the service knows what has become of it, the state says why.
        if (isUnsent || marker.isSet.value) throw failure
      }
    },

    async verify(signal: AbortSignal) {
      const found = await calls.verify(status.value!, signal)
      takeOver({ ...status.value!, ...found, requiresReview: false, error: null })
    },

    async cancel(signal: AbortSignal) {
      isReviewed.value = false
      isOutdated.value = true
      try {
        takeOver({ ...status.value!, ...(await calls.cancel(status.value!, signal)) })
      } catch (failure) {
        await lookAgain(signal)
        if (status.value!.state !== 'cancelled') throw failure
      }
    },

    async quota(signal: AbortSignal) {
      quota.value = await calls.quota(signal)
    },
    async container(signal: AbortSignal) {
      container.value = await calls.container(signal)
    },
  }

  function reasonFor(step: DeliveryStep, failure: unknown) {
    const reason = instagramDeliveryErrorKey(errorCodeOf(failure))
    if (reason !== 'delivery.failed') return reason
    if (step === 'cancel') return 'delivery.uncancelled'
    if (step !== 'publish') return reason
    // What may be out is held back, which says enough.
    return marker.isSet.value ? undefined : 'delivery.unsent'
  }

  async function run(step: DeliveryStep) {
    if (running.value) return
    running.value = step
    error.value = undefined
    emit('pending', true)
    let isForbidden = false
    try {
      await steps[step](latest.start().signal)
    } catch (failure) {
      if (isCancellationError(failure)) return
      logger.warn(`Instagram: ${step} has failed`, failure)
      isForbidden = statusOf(failure) === 403
      error.value = reasonFor(step, failure)
    } finally {
      running.value = undefined
      emit('pending', false)
    }
    if (isForbidden) emit('close')
  }

  // Also while something else is under way: without its state nothing can be done with the post.
  void run('status')
  return {
    status,
    quota,
    container,
    isReviewed,
    running,
    error,
    can,
    isHeld: computed(() => running.value !== 'publish' && circumstances.value.isHeld),
    statusKey: computed(() =>
      running.value === 'publish'
        ? 'delivery.publishing'
        : deliveryStatusKey(status.value, circumstances.value),
    ),
    async take(step: DeliveryStep) {
      if (can.value[step] && (step !== 'publish' || (isReviewed.value && props.mediaReady))) await run(step)
    },
  }
}
