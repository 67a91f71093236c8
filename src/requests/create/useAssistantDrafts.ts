import { computed, ref, type Ref } from 'vue'
import { confirmRequestDraft, type OwnedRequestDraft } from '@/assistant/assistantRequestDraftCore'
import { keepOwnWords, ownWords, withoutOwnWords } from '@/assistant/ownWords'
import { useOwnerId } from '@/server/auth/useOwnerId'
import type { RequestConfig } from './requestConfig'
import { SHORTEST_DESCRIPTION, type RequestForm } from './requestSteps'

/** Takes over what the assistant has written for the signed-in person. Anything else is dropped silently. */
export function useAssistantDrafts({
  form,
  settings,
  isBegun,
  chooseAmount,
  showDetails,
}: {
  form: RequestForm
  settings: Ref<RequestConfig | null>
  /** Until then nobody has chosen the type that a new form begins with. */
  isBegun: () => boolean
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
    offered: form.offered,
  }))

  function describe(description: string, offered: string) {
    Object.assign(form, { description: description.trim(), offered })
    isAsking.value = false
    taken.value++
    showDetails()
  }

  function applyDraft(draft: OwnedRequestDraft | null) {
    if (!draft || !settings.value || !isMine(draft.ownerUserId)) return
    const { description, problemType, offeredPrice } = draft
    if (description.trim().length < SHORTEST_DESCRIPTION) return
    const { minAmount, maxAmount, problemTypes } = settings.value
    const isOffered = (type: string | null) => problemTypes.some(({ value }) => value === type)
    form.problemType = [problemType, isBegun() ? null : 'other'].find(isOffered) ?? form.problemType
    if (offeredPrice !== null && offeredPrice >= minAmount && offeredPrice <= maxAmount)
      chooseAmount(Math.round(offeredPrice))
    const own = ownWords(form)
    describe(keepOwnWords(description.trim(), own), withoutOwnWords(description.trim(), own))
  }

  /** A description that the person has confirmed; it was written for the form as it was then. */
  function applyDescription(review: {
    source: unknown
    description: string
    offered: string
    confirmed: boolean
    ownerUserId: string
  }) {
    const isFit = confirmRequestDraft({ ...review, current: snapshot.value })
    if (isFit && isMine(review.ownerUserId)) describe(review.description, review.offered)
  }

  return { ownerId, isAsking, taken, snapshot, applyDraft, applyDescription }
}

export type AssistantDrafts = ReturnType<typeof useAssistantDrafts>
