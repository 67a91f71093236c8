import { computed, ref, shallowRef, type Ref } from 'vue'
import { useLatest } from '@/lib/useLatest'
import { claimPresentation, resume, type AssistantDeliveryCandidate } from '../delivery/deliveryClient'
import type { MessageKey } from '../messages'
import type { ShownAnswer } from './shownAnswer'

interface Surroundings {
  ownerUserId: string
  /** The one on screen: it isn't offered beside itself. */
  answer: Readonly<Ref<ShownAnswer | null>>
}

/** Answers that are kept on this device and haven't been seen. */
export function useSavedAnswers({ ownerUserId, answer }: Surroundings) {
  const found = shallowRef<readonly AssistantDeliveryCandidate[]>([])
  const restoring = ref(false)
  const restoreError = shallowRef<MessageKey | null>(null)
  const looking = useLatest()

  const without = (seen?: AssistantDeliveryCandidate) =>
    found.value.filter(({ reservationId }) => reservationId !== seen?.reservationId)
  const saved = computed(() => without(answer.value?.delivery))

  /** Looks for them once the last answer has been put away. False when that failed, or nobody needs it any more. */
  async function look(putAway?: Promise<unknown>): Promise<boolean> {
    const run = looking.start()
    if (!run.current) return false
    restoring.value = true
    try {
      await putAway
      const { deliveries } = await resume(ownerUserId)
      if (!run.current) return false
      found.value = deliveries
      restoreError.value = null
      return true
    } catch {
      if (run.current) restoreError.value = 'profile.assistant.dialogRestoreError'
      return false
    } finally {
      if (run.current) restoring.value = false
    }
  }

  return {
    /** Newest first. */
    saved,
    restoring,
    /** Until it is known again what is kept, no answer is opened. */
    restoreError,
    look,

    /** The newest that no other window shows. */
    async claimNewest() {
      for (const candidate of saved.value) {
        const delivery = await claimPresentation(candidate)
        if (delivery) return delivery
      }
      return null
    },
    drop: (seen: AssistantDeliveryCandidate) => void (found.value = without(seen)),
    clear() {
      looking.end()
      restoring.value = false
      found.value = []
    },
  }
}
