import { computed, ref, shallowRef } from 'vue'
import type { Run } from '@/lib/useLatest'
import { useNow } from '@/lib/useNow'
import { statusOf } from '@/server/api/requestErrors'
import { useSending } from '@/shell/loading/useSending'
import type { AdminArticle } from '../../articles/adminArticle'
import { errorCodeOf, isUnclear } from '../../frame/adminFailures'
import type { InstagramDeliveryStatus } from '../adminInstagramPublicationContract'
import { createPreviewApi } from './createPreviewApi'
import type { InstagramApprovalStatus, InstagramPreparedPreview } from './instagramPreviewContract'
import { canOnlyClose, possibleChanges } from './possibleChanges'
import { refusalOf } from './previewRefusals'
import t from './previewTexts'
import { useSeenMedia } from './useSeenMedia'

type Step = (run: Run) => Promise<void>

/** An article on its way to Instagram: a version is prepared, looked at and approved, one step at a time. */
export function useInstagramPreview(
  article: () => AdminArticle,
  tell: {
    approved(): void
    forbidden(): void
    /** The article may say something else by now. */
    outdated(): void
  },
) {
  const service = createPreviewApi(article().id)
  const status = shallowRef<InstagramApprovalStatus>()
  const prepared = shallowRef<InstagramPreparedPreview>()
  /** What the delivery has said last. */
  const reported = shallowRef<InstagramDeliveryStatus>()
  /** Whether the approval has been saved only the service knows. */
  const isUncertain = ref(false)
  const isReviewed = ref(false)
  const media = useSeenMedia()
  const now = useNow(1000)

  const approved = computed(() => status.value?.approved ?? null)
  const changes = computed(() => possibleChanges(article(), status.value, reported.value))

  function show(preview?: InstagramPreparedPreview) {
    prepared.value = preview
    isReviewed.value = false
    media.showAnew()
  }
  /** What was prepared has been approved. It stays in sight, and has been seen. */
  function settle() {
    prepared.value = undefined
    isReviewed.value = isUncertain.value = false
    tell.approved()
  }

  const check: Step = async ({ signal }) => {
    if (media.hasFailed.value) media.showAnew()
    status.value = await service.status(signal)
    isUncertain.value = false
    if (status.value.stale) tell.outdated()
    if (prepared.value && prepared.value.preview.previewId === approved.value?.previewId) settle()
  }
  const approve: Step = async run => {
    try {
      status.value = await service.approve(prepared.value!, run.signal, status.value?.storiesEnabled)
      settle()
    } catch (failure) {
      if (!isUnclear(failure)) throw failure
      isUncertain.value = true
      await check(run)
      if (prepared.value) throw failure
    }
  }

  const { onItsWay, isSending, error, send } = useSending(
    (run, step: Step) => step(run),
    () => t(isUncertain.value ? 'preview.uncertain' : 'preview.failed'),
    (failure, fallback) => {
      if (statusOf(failure) === 403) return tell.forbidden()
      const refusal = refusalOf(errorCodeOf(failure))
      if (refusal?.isOvertaken) show()
      if (!isUnclear(failure)) tell.outdated()
      return refusal?.text ?? fallback
    },
  )
  void send(check)

  return {
    status,
    prepared,
    approved,
    reported,
    shown: computed(() => prepared.value?.preview ?? approved.value),
    media,
    isUncertain,
    isReviewed,
    isExpired: computed(() => now.value >= (prepared.value?.preview.expiresAt ?? Infinity)),
    isLocked: computed(() => changes.value.isLocked),
    correctable: computed(() => changes.value.correctable),
    /** Only a look at what the service knows leads on. */
    needsCheck: computed(
      () => !status.value || isUncertain.value || Boolean(prepared.value && media.hasFailed.value),
    ),
    canOnlyClose: computed(() => canOnlyClose(changes.value, prepared.value?.preview)),
    isSending,
    isChecking: computed(() => onItsWay.value === check),
    isApproving: computed(() => onItsWay.value === approve),
    error: computed(() => error.value || (media.hasFailed.value ? t('preview.mediaFailed') : '')),

    check: () => send(check),
    approve: () => send(approve),
    prepare: (body: object) => send(async ({ signal }) => show(await service.prepare(body, signal))),
    edit() {
      show()
      error.value = ''
    },
    mediaFailed() {
      media.hasFailed.value = true
      isReviewed.value = false
    },
  }
}
export type InstagramPreviewSteps = ReturnType<typeof useInstagramPreview>
