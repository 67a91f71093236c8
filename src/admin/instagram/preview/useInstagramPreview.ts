import { computed, ref, shallowRef } from 'vue'
import type { Run } from '@/lib/useLatest'
import { useNow } from '@/lib/useNow'
import { statusOf } from '@/server/api/requestErrors'
import { useSending } from '@/shell/loading/useSending'
import type { AdminArticle } from '../../articles/adminArticle'
import { errorCodeOf, isUnclear } from '../../frame/adminFailures'
import { adminRequest } from '../../frame/adminRequest'
import type { InstagramDeliveryStatus } from '../adminInstagramPublicationContract'
import {
  parseInstagramApproval,
  parseInstagramApprovalStatus,
  parseInstagramPreparedPreview,
  type InstagramApprovalStatus,
  type InstagramPreparedPreview,
} from './instagramPreviewContract'
import { courseOf, isOver } from './previewCourse'
import { refusalOf } from './previewRefusals'
import t from './previewTexts'
import { useShownMedia } from './useShownMedia'

/** An article on its way to Instagram: a version is prepared, looked at and approved, one step at a time. */
export function useInstagramPreview(
  article: () => AdminArticle,
  tell: { approved(): void; forbidden(): void },
) {
  const path = `/admin/integrations/instagram/articles/${article().id}`

  const status = shallowRef<InstagramApprovalStatus>()
  const prepared = shallowRef<InstagramPreparedPreview>()
  const reported = shallowRef<InstagramDeliveryStatus>()
  /** Whether the approval has been saved only the service knows. */
  const isUncertain = ref(false)
  const isReviewed = ref(false)
  const media = useShownMedia()
  const now = useNow(1000)

  const approved = computed(() => status.value?.approved ?? null)
  const shown = computed(() => prepared.value?.preview ?? approved.value)
  const course = computed(() => courseOf(article(), status.value, reported.value))

  function show(preview?: InstagramPreparedPreview) {
    prepared.value = preview
    isReviewed.value = false
    media.showAnew()
  }
  /** What was prepared has been approved, and seen before. */
  function settle() {
    prepared.value = undefined
    isReviewed.value = isUncertain.value = false
    tell.approved()
  }

  async function check({ signal }: Run) {
    if (media.hasFailed.value) media.showAnew()
    status.value = parseInstagramApprovalStatus(
      await adminRequest(`${path}/preview`, { signal, seconds: 30 }),
    )
    isUncertain.value = false
    if (prepared.value && prepared.value.preview.previewId === approved.value?.previewId) settle()
  }

  async function approve(run: Run) {
    const { previewToken, preview } = prepared.value!
    const request = { method: 'POST', body: { previewToken }, signal: run.signal, seconds: 30 } as const
    try {
      const reply = await adminRequest(`${path}/approve`, request)
      status.value = parseInstagramApproval(reply, preview, status.value?.storiesEnabled)
      settle()
    } catch (failure) {
      if (!isUnclear(failure)) throw failure
      isUncertain.value = true
      await check(run)
      if (prepared.value) throw failure
    }
  }

  const { onItsWay, isSending, error, send } = useSending(
    (run, step: (run: Run) => Promise<void>) => step(run),
    () => t(isUncertain.value ? 'preview.uncertain' : 'preview.failed'),
    (failure, fallback) => {
      if (statusOf(failure) === 403) return tell.forbidden()
      const refusal = refusalOf(errorCodeOf(failure))
      if (refusal?.isOvertaken) show()
      return refusal?.text ?? fallback
    },
  )

  void send(check)
  return {
    status,
    prepared,
    approved,
    shown,
    reported,
    isUncertain,
    isReviewed,
    media,
    mediaFailed() {
      media.hasFailed.value = true
      isReviewed.value = false
    },
    isExpired: computed(() => now.value >= (prepared.value?.preview.expiresAt ?? Infinity)),
    isLocked: computed(() => course.value.isLocked),
    correctable: computed(() => course.value.correctable),
    /** Nothing is left to do here. */
    isOver: computed(() => isOver(course.value, prepared.value?.preview)),
    isSending,
    isChecking: computed(() => onItsWay.value === check),
    isApproving: computed(() => onItsWay.value === approve),
    error: computed(() => error.value || (media.hasFailed.value ? t('preview.mediaFailed') : '')),
    check: () => send(check),
    approve: () => send(approve),
    prepare: (body: object) =>
      send(async ({ signal }) => {
        const request = { method: 'POST', body, signal, seconds: 330 } as const
        show(parseInstagramPreparedPreview(await adminRequest(`${path}/preview`, request)))
      }),
    edit() {
      show()
      error.value = ''
    },
  }
}
export type InstagramPreviewSteps = ReturnType<typeof useInstagramPreview>
