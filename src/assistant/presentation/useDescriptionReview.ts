import { computed, ref, shallowReactive, watch, type Ref } from 'vue'
import { withoutMarks } from '../answers/parseAssistantAnswer'
import { confirmRequestDraft, keepOwnWords, type RequestDraftContext } from '../assistantRequestDraftCore'
import type { ClaimedDelivery } from '../delivery/deliveryClient'
import type { AnswerClaim } from './shownAnswer'

interface Surroundings {
  ownerUserId: string
  answer: Readonly<Ref<AnswerClaim | null>>
  requestDraft: Readonly<Ref<RequestDraftContext | null>>
  turnAvailable: Readonly<Ref<boolean>>
}

/** By the answer: what the person has made of it, and the form that it was written for. */
const edited = shallowReactive(new Map<string, { text: string; form: string }>())
let editor = ''

/**
 * Answers that describe the trouble for the form, as the person has edited them. That outlives the card, until the form
 * changes or somebody else is signed in.
 */
export function useDescriptionReview({ ownerUserId, answer, requestDraft, turnAvailable }: Surroundings) {
  if (editor !== ownerUserId) edited.clear()
  editor = ownerUserId

  const form = computed(() => JSON.stringify(requestDraft.value))
  const shownId = computed(() => answer.value?.delivery.reservationId ?? '')
  const shown = computed(() => edited.get(shownId.value))
  /** The person has read through the present text. */
  const isConfirmed = ref(false)
  watch(shownId, () => (isConfirmed.value = false), { flush: 'sync' })

  const text = computed({
    get: () => shown.value?.text ?? '',
    set(text) {
      edited.set(shownId.value, { text, form: form.value })
      isConfirmed.value = false
    },
  })
  /** The answer on screen describes the trouble for the form as it is now. */
  const isOffered = computed(() => turnAvailable.value && shown.value?.form === form.value)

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
    /** It takes the place of what stands in the form. Own words that the assistant was told are in it already. */
    offer({ reservationId, result }: ClaimedDelivery, question: string) {
      const { ownWords = '' } = requestDraft.value ?? {}
      const described = withoutMarks(result.text)
      const text = question.includes(ownWords) ? described : keepOwnWords(described, ownWords)
      edited.set(reservationId, { text, form: form.value })
    },
    forget: () => edited.clear(),
  }
}
