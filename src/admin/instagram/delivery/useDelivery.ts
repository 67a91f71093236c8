import { computed, onScopeDispose, ref, shallowRef } from 'vue'
import { codedError } from '@/lib/codedError'
import { useLatest } from '@/lib/useLatest'
import { asRecord } from '@/lib/unknown'
import { isCancellationError, statusOf } from '@/server/api/requestErrors'
import { logger } from '@/server/logger'
import { errorCodeOf, isUnclear } from '../../frame/adminFailures'
import { adminRequest } from '../../frame/adminRequest'
import {
  parseInstagramCancelResult,
  parseInstagramContainerStatus,
  parseInstagramDeliveryStatus,
  parseInstagramPublishResult,
  parseInstagramQuota,
  parseInstagramVerifyResult,
  type InstagramContainerStatus,
  type InstagramDeliveryStatus,
  type InstagramKind,
  type InstagramQuota,
} from '../adminInstagramPublicationContract'
import { deliveryStatusKey, instagramDeliveryErrorKey, reasonOf } from './deliveryWords'
import { usePublishMarker } from './publishMarker'

/** An approved version of an article. Another one needs another panel. */
export interface ApprovedVersion {
  articleId: number
  previewId: string
  publicationKind: InstagramKind
  mediaType?: 'IMAGE' | 'VIDEO'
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

const ROOT = '/admin/integrations/instagram'

type Operation = 'status' | 'publish' | 'verify' | 'cancel' | 'quota' | 'container'

/** Publishes an approved version, and follows it. One thing at a time, and nothing is ever sent again by itself. */
export function useDelivery(props: ApprovedVersion, emit: Emit) {
  const { articleId, previewId, publicationKind: kind, mediaType } = props
  const approved = { kind, mediaType }
  const article = `${ROOT}/articles/${articleId}`

  const status = shallowRef<InstagramDeliveryStatus>()
  const quota = shallowRef<InstagramQuota>()
  const container = shallowRef<InstagramContainerStatus>()
  /** The service may know more by now than what is shown. */
  const isOutdated = ref(true)
  const isReviewed = ref(false)
  const marker = usePublishMarker(articleId, previewId)

  const running = ref<Operation>()
  const error = ref<ReturnType<typeof instagramDeliveryErrorKey>>()
  const latest = useLatest()
  onScopeDispose(() => running.value && emit('pending', false))

  const isBusy = computed(() => Boolean(running.value || props.disabled))
  const isHeld = computed(() => marker.isSet.value || Boolean(status.value?.requiresReview))
  const isStale = computed(() => Boolean(props.stale || status.value?.stale))
  const isStoryUnavailable = computed(() => kind === 'STORIES' && !status.value?.storiesEnabled)
  /** It has not gone out yet. */
  const isWaiting = computed(() => ['pending', 'retryable', 'preparing'].includes(status.value?.state ?? ''))
  const isSent = computed(() => status.value?.state === 'sent' && status.value.mediaId !== null)
  const isCurrent = computed(() => !isBusy.value && !isOutdated.value)

  const canReview = computed(
    () =>
      isCurrent.value &&
      isWaiting.value &&
      Boolean(props.mediaReady && status.value?.runtimeEnabled && !status.value.preparationExhausted) &&
      !(isHeld.value || isStale.value || isStoryUnavailable.value),
  )
  const canVerify = computed(
    () => isCurrent.value && isSent.value && !isStale.value && !isStoryUnavailable.value,
  )
  const canCancel = computed(() => {
    const { requiresReview, mediaId, deliveryId } = status.value ?? {}
    return isCurrent.value && isWaiting.value && !requiresReview && !mediaId && Boolean(deliveryId)
  })

  async function run(operation: Operation, work: (signal: AbortSignal) => Promise<unknown>) {
    if (running.value) return
    const { signal } = latest.start()
    running.value = operation
    error.value = undefined
    emit('pending', true)
    let isForbidden = false
    try {
      await work(signal)
    } catch (failure) {
      if (isCancellationError(failure)) return
      logger.warn(`Instagram: ${operation} has failed`, failure)
      isForbidden = statusOf(failure) === 403
      error.value = instagramDeliveryErrorKey(codeOf(failure))
    } finally {
      running.value = undefined
      emit('pending', false)
    }
    if (isForbidden) emit('close')
  }

  const ask = (path: string, signal: AbortSignal) => adminRequest(path, { signal, seconds: 45 })
  const post = (path: string, signal: AbortSignal, body: object) =>
    adminRequest(`${article}/${path}`, { method: 'POST', body, signal, seconds: 45 })

  function show(now: InstagramDeliveryStatus) {
    status.value = now
    emit('changed', now)
  }
  function takeOver(now: InstagramDeliveryStatus) {
    if (now.previewId !== previewId) throw codedError('INSTAGRAM_PUBLICATION_PREVIEW_CHANGED')
    marker.settle(now)
    isOutdated.value = false
    show(now)
  }

  async function look(signal: AbortSignal) {
    isOutdated.value = true
    takeOver(parseInstagramDeliveryStatus(await ask(`${article}/publication`, signal), approved))
  }
  /** After a change that has not gone well only the service knows what is true now. */
  async function lookAgain(signal: AbortSignal) {
    await look(signal).catch(failure => {
      if (statusOf(failure) === 403) throw failure
    })
  }

  async function send(signal: AbortSignal) {
    const before = status.value!
    const reply = await adminRequest(`${article}/publish`, {
      method: 'POST',
      body: { previewId },
      key: previewId,
      signal,
      seconds: 180,
    }).catch(refusedReply)
    const result = parseInstagramPublishResult(reply, approved)
    if (!result.success) {
      const { state, requiresReview, error } = result
      return show({ ...before, state, requiresReview, error })
    }
    const { state, mediaId, verified, permalink } = result
    takeOver({ ...before, state, mediaId, verified, permalink, requiresReview: false, error: null })
  }

  return {
    status,
    quota,
    container,
    isReviewed,
    running,
    error,
    isBusy,
    isHeld,
    isWaiting,
    isSent,
    canReview,
    canVerify,
    canCancel,
    statusKey: computed(() =>
      deliveryStatusKey(status.value, {
        kind,
        isStale: isStale.value,
        isHeld: isHeld.value,
        isStoryUnavailable: isStoryUnavailable.value,
      }),
    ),

    refresh: () => run('status', look),

    async publish() {
      if (!canReview.value || !isReviewed.value) return
      await run('publish', async signal => {
        isReviewed.value = false
        isOutdated.value = true
        if (!marker.put(status.value!.attempts)) throw codedError('INSTAGRAM_PUBLICATION_UNMARKED')
        let refusal: unknown
        try {
          await send(signal)
        } catch (failure) {
          if (PUBLISH_MARKER_CLEARING_CODES.has(reasonOf(codeOf(failure)))) {
            marker.remove()
            refusal = failure
          }
        }
        if (isOutdated.value) await lookAgain(signal)
        if (refusal) throw refusal
      })
    },

    async verify() {
      if (!canVerify.value) return
      await run('verify', async signal => {
        const { deliveryId, mediaId } = status.value!
        const sent = { articleId, deliveryId: deliveryId!, mediaId: mediaId!, ...approved }
        const found = parseInstagramVerifyResult(await post('publication/verify', signal, {}), sent)
        takeOver({ ...status.value!, ...found, requiresReview: false, error: null })
      })
    },

    async cancel() {
      if (!canCancel.value) return
      await run('cancel', async signal => {
        const pending = { previewId, deliveryId: status.value!.deliveryId! }
        isReviewed.value = false
        isOutdated.value = true
        try {
          const reply = await post('publication/cancel', signal, pending)
          takeOver({ ...status.value!, ...parseInstagramCancelResult(reply, { articleId, ...pending }) })
        } catch (failure) {
          await lookAgain(signal)
          // After a lost reply the state says it all.
          if (isOutdated.value || !isUnclear(failure)) throw failure
        }
      })
    },

    askQuota: () =>
      run('quota', async signal => {
        quota.value = parseInstagramQuota(await ask(`${ROOT}/publications/quota`, signal))
      }),

    askContainer: () =>
      run('container', async signal => {
        container.value = parseInstagramContainerStatus(await ask(`${article}/publication/container`, signal))
      }),
  }
}

/** The service may say no with the status 200, and what has become of the post in the same breath. */
function refusedReply(failure: unknown) {
  if (statusOf(failure) !== 200) throw failure
  return asRecord(asRecord(failure).response).data
}

function codeOf(failure: unknown): string {
  const { code } = asRecord(failure)
  return errorCodeOf(failure) || (typeof code === 'string' ? code : '')
}
