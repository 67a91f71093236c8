import { computed, ref, shallowRef, type Ref } from 'vue'
import { useLatest } from '@/lib/useLatest'
import {
  claimPresentation,
  releasePresentation,
  resume,
  type AssistantDeliveryCandidate,
  type ClaimedDelivery,
} from '../delivery/deliveryClient'
import type { MessageKey } from '../messages'
import { holdAnswerClaim, releaseLeftoverClaim, type AnswerClaim } from './shownAnswer'

interface Surroundings {
  ownerUserId: string
  /** Nobody sees the answer now, but it stays on screen. */
  isCovered: Readonly<Ref<boolean>>
}

/** The answer on screen, and those that are kept on this device until they are seen. Nobody is shown one twice. */
export function useAnswers({ ownerUserId, isCovered }: Surroundings) {
  const answer = shallowRef<AnswerClaim | null>(null)
  const kept = shallowRef<readonly AssistantDeliveryCandidate[]>([])
  const restoring = ref(false)
  const opening = ref(false)
  const presentationPending = ref(false)
  const restoreError = shallowRef<MessageKey | null>(null)
  const looking = useLatest()
  const claiming = useLatest()

  const saved = computed(() =>
    kept.value.filter(({ reservationId }) => reservationId !== answer.value?.delivery.reservationId),
  )

  function show(delivery: ClaimedDelivery) {
    void putAway()
    const lost = () => isCovered.value || (restoreError.value = 'profile.assistant.dialogLeaseLost')
    answer.value = holdAnswerClaim(delivery, lost)
  }

  /** Resolves when the answer on screen is given back, or marked as seen if that had begun. */
  async function putAway() {
    const left = answer.value
    claiming.end()
    answer.value = null
    await left?.giveBack()
  }

  /** Looks for what is kept here, once the last answer is put away. False without a result that somebody needs. */
  async function look(cleared?: Promise<unknown>): Promise<boolean> {
    const run = looking.start()
    if (!run.current) return false
    restoring.value = true
    try {
      await cleared
      const { deliveries } = await resume(ownerUserId)
      if (!run.current) return false
      kept.value = deliveries
      restoreError.value = null
      return true
    } catch {
      if (run.current) restoreError.value = 'profile.assistant.dialogRestoreError'
      return false
    } finally {
      if (run.current) restoring.value = false
    }
  }

  /** Puts the newest one that no other window shows on the screen. */
  async function showSaved(): Promise<'shown' | 'none' | 'ended'> {
    const run = claiming.start()
    opening.value = true
    try {
      for (const candidate of saved.value) {
        const delivery = await claimPresentation(candidate)
        if (!delivery) continue
        if (run.current && !document.hidden) {
          show(delivery)
          return 'shown'
        }
        void releasePresentation(delivery)
        return 'ended'
      }
      return run.current ? 'none' : 'ended'
    } catch {
      if (run.current) restoreError.value = 'profile.assistant.dialogRestoreError'
      return 'ended'
    } finally {
      opening.value = false
    }
  }

  /** The answer that was on screen and is certainly marked as seen. Only then may anything follow from it. */
  async function markSeen(): Promise<ClaimedDelivery | null> {
    const shown = answer.value
    if (!shown || presentationPending.value || opening.value) return null
    presentationPending.value = true
    const isSeen = await shown.markSeen()
    presentationPending.value = false
    if (answer.value !== shown) return null
    if (!isSeen) {
      restoreError.value = 'profile.assistant.dialogPresentationCleanupError'
      return null
    }
    kept.value = saved.value
    return shown.delivery
  }

  /** Whether the answer may be shown on after a while in which nobody has renewed its claim. */
  async function takeUpAgain(): Promise<boolean> {
    const shown = answer.value
    if (!shown || (await shown.renew())) return true
    const delivery = await claimPresentation(shown.delivery).catch(() => null)
    if (answer.value !== shown) {
      if (delivery) void releasePresentation(delivery)
      return false
    }
    if (delivery) show(delivery)
    else restoreError.value = 'profile.assistant.dialogLeaseLost'
    return delivery !== null
  }

  /** They are wiped, or will be in a moment. */
  function forget() {
    looking.end()
    restoring.value = false
    kept.value = []
    return putAway()
  }

  void look(releaseLeftoverClaim())

  return {
    answer,
    /** Newest first, without the one on screen. */
    saved,
    restoring,
    opening,
    /** The answer is being marked as seen. */
    presentationPending,
    /** It isn't certain what may be shown. Until it is, nothing is. */
    restoreError,
    show,
    putAway,
    look,
    showSaved,
    markSeen,
    takeUpAgain,
    forget,
  }
}
