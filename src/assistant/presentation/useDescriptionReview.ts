import { computed, ref, shallowReactive, watch, type Ref } from 'vue'
import { withoutMarks } from '../answers/parseAssistantAnswer'
import { confirmRequestDraft, type RequestDraftContext } from '../assistantRequestDraftCore'
import type { ClaimedDelivery } from '../delivery/deliveryClient'
import { keepOwnWords, withoutOwnWords } from '../ownWords'
import { ownWordsIn } from './prefilledQuestion'
import type { AnswerClaim } from './shownAnswer'

interface Surroundings {
  ownerUserId: string
  answer: Readonly<Ref<AnswerClaim | null>>
  requestDraft: Readonly<Ref<RequestDraftContext | null>>
  turnAvailable: Readonly<Ref<boolean>>
}

/** By the answer: what the person has made of it, their own words before, and the form that it was written for. */
const edited = shallowReactive(new Map<string, { text: string; ownWords: string; form: string }>())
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
      edited.set(shownId.value, { text, ownWords: shown.value?.ownWords ?? '', form: form.value })
      isConfirmed.value = false
    },
  })
  /** What of the text only the assistant has written: nothing where it may stand for own words that are gone from there. */
  const offered = computed(() => {
    const { ownWords = '' } = shown.value ?? {}
    const isKept = keepOwnWords(text.value, ownWords) === text.value
    return isKept ? withoutOwnWords(withoutMarks(answer.value?.delivery.result.text ?? ''), ownWords) : ''
  })
  /** The answer on screen describes the trouble for the form as it is now. */
  const isOffered = computed(() => turnAvailable.value && shown.value?.form === form.value)

  return {
    isOffered,
    offered,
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
    /** It takes the place of what stands in the form. Models leave out own words, also those that they were told. */
    offer({ reservationId, result }: ClaimedDelivery, question: string) {
      if (!requestDraft.value) return
      const ownWords = ownWordsIn(question, requestDraft.value)
      const text = keepOwnWords(withoutMarks(result.text), ownWords)
      edited.set(reservationId, { text, ownWords, form: form.value })
    },
    forget: () => edited.clear(),
  }
}
