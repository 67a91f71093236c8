import { computed, ref, shallowReactive, watch, type Ref } from 'vue'
import { confirmRequestDraft, type RequestDraftContext } from '../assistantRequestDraftCore'
import type { ClaimedDelivery } from '../delivery/deliveryClient'
import type { ShownAnswer } from './shownAnswer'

interface Surroundings {
  answer: Readonly<Ref<ShownAnswer | null>>
  requestDraft: Readonly<Ref<RequestDraftContext | null>>
  turnAvailable: Readonly<Ref<boolean>>
}

/**
 * Answers that describe the trouble for the form, as the person has edited them. Each lasts until the form changes, also
 * while its answer isn't on screen.
 */
export function useRequestReview({ answer, requestDraft, turnAvailable }: Surroundings) {
  const texts = shallowReactive(new Map<string, string>())
  const shownId = computed(() => answer.value?.delivery.reservationId ?? '')
  /** The person has read through the present text. */
  const isConfirmed = ref(false)
  watch(shownId, () => (isConfirmed.value = false), { flush: 'sync' })

  const text = computed({
    get: () => texts.get(shownId.value) ?? '',
    set(edited) {
      texts.set(shownId.value, edited)
      isConfirmed.value = false
    },
  })
  /** The answer on screen describes the trouble for the form as it is now. */
  const isOffered = computed(() => turnAvailable.value && texts.has(shownId.value))

  return {
    isOffered,
    text,
    isConfirmed,
    canApply: computed(
      () =>
        isOffered.value &&
        confirmRequestDraft({
          source: requestDraft.value,
          current: requestDraft.value,
          description: text.value,
          confirmed: isConfirmed.value,
        }),
    ),
    offer: ({ reservationId, result }: ClaimedDelivery) => void texts.set(reservationId, result.text),
    forget: () => texts.clear(),
  }
}
export type RequestReview = ReturnType<typeof useRequestReview>
