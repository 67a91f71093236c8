import { computed, ref, type Ref } from 'vue'
import {
  confirmRequestDraft,
  keepOwnWords,
  type OwnedRequestDraft,
} from '@/assistant/assistantRequestDraftCore'
import { useOwnerId } from '@/server/auth/useOwnerId'
import type { RequestConfig } from './requestConfig'
import { ownWords, SHORTEST_DESCRIPTION, type RequestForm } from './requestSteps'

/** Takes over what the assistant has written for the signed-in person. Anything else is dropped silently. */
export function useAssistantDrafts({
  form,
  settings,
  chooseAmount,
  showDetails,
}: {
  form: RequestForm
  settings: Ref<RequestConfig | null>
  chooseAmount: (amount: number) => void
  showDetails: () => void
}) {
  const ownerId = useOwnerId()
  const isMine = (ownerUserId: string) => ownerUserId === ownerId.value?.toLowerCase()
  /** The assistant is open beside the form. */
  const isAsking = ref(false)
  /** How many descriptions from the assistant the form has taken. */
  const taken = ref(0)

  /** What the assistant may see of the form; without types it can't help. */
  const snapshot = computed(() => ({
    description: form.description,
    problemType: form.problemType,
    availableProblemTypes: settings.value?.requestsPaused
      ? []
      : (settings.value?.problemTypes ?? []).map(({ value }) => value),
    ownWords: ownWords(form),
  }))

  function describe(description: string) {
    const own = ownWords(form)
    form.description = description.trim()
    // Own words that it has put differently may still say where to look for them.
    form.offered = form.description.includes(own) ? form.description.replace(own, '').trim() : ''
    isAsking.value = false
    taken.value++
    showDetails()
  }

  function applyDraft(draft: OwnedRequestDraft | null) {
    if (!draft || !settings.value || !isMine(draft.ownerUserId)) return
    const { description, problemType, offeredPrice } = draft
    if (description.trim().length < SHORTEST_DESCRIPTION) return
    const { minAmount, maxAmount, problemTypes } = settings.value
    if (problemTypes.some(({ value }) => value === problemType)) form.problemType = problemType!
    if (offeredPrice !== null && offeredPrice >= minAmount && offeredPrice <= maxAmount)
      chooseAmount(Math.round(offeredPrice))
    describe(keepOwnWords(description.trim(), ownWords(form)))
  }

  /** A description that the person has confirmed; it was written for the form as it was then. */
  function applyDescription(review: {
    source: unknown
    description: string
    confirmed: boolean
    ownerUserId: string
  }) {
    const isFit = confirmRequestDraft({ ...review, current: snapshot.value })
    if (isFit && isMine(review.ownerUserId)) describe(review.description)
  }

  return { ownerId, isAsking, taken, snapshot, applyDraft, applyDescription }
}

export type AssistantDrafts = ReturnType<typeof useAssistantDrafts>
