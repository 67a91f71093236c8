import { computed, nextTick, onScopeDispose, ref, shallowRef, watch, type Ref } from 'vue'
import { protectDraft } from '@/shell/recovery/typing'
import type { AssistantOptions } from '../assistant'
import { readAction } from '../delivery/actionProposals'
import type { MessageKey } from '../messages'
import { prefilledQuestion } from './prefilledQuestion'
import { useAnswers } from './useAnswers'
import { useDescriptionReview } from './useDescriptionReview'
import type { AssistantHistoryState } from './useHistory'
import { usePrivacyCover } from './usePrivacyCover'
import { useQuestionSending } from './useQuestionSending'

type Needed = Pick<AssistantOptions, 'ownerUserId' | 'place' | 'caseRecord' | 'requestDraft'> & {
  turnAvailable: Readonly<Ref<boolean>>
  history: AssistantHistoryState
  readSettings: () => unknown
}

/** The dialog: one question on its way, or one answer on screen. */
export function useAssistantDialog(needed: Needed) {
  const { place, requestDraft, turnAvailable, history } = needed
  const isOpen = ref(false)
  /** Hides what the dialog holds at once: leaving takes it a moment. */
  const isCovered = ref(false)
  /** The answer on screen is an earlier one, and not that to the last question. */
  const reviewingSaved = ref(false)
  /** What the card says of all this. */
  const deliveryStatus = shallowRef<MessageKey | null>(null)
  let statusLine: HTMLElement | null = null

  const { show, putAway, look, showSaved, markSeen, takeUpAgain, ...answers } = useAnswers({
    ...needed,
    isCovered,
  })
  const { answer, saved, restoring, opening, presentationPending, restoreError } = answers
  const { ask, cancel, stop, interrupt, ...question } = useQuestionSending({ ...needed, isOpen })
  const { turnPending, turnDraft, turnError, turnStatus, pendingQuestion, caseConsent } = question
  const review = useDescriptionReview({ ...needed, answer })
  const prefilled = () => prefilledQuestion(place, requestDraft.value)
  // It may have been dictated, or wait for the dialog to open again.
  protectDraft(() => !['', prefilled()].includes(turnDraft.value))

  /** What was asked before. The service may have kept the last question already, while it stands above its answer. */
  const conversation = computed(() => {
    const turns = history.turns.value
    const last = turns.at(-1)
    const isLast = turnPending.value
      ? last?.question === pendingQuestion.value
      : last?.turnId === answer.value?.delivery.reservationId
    return pendingQuestion.value && isLast ? turns.slice(0, -1) : turns
  })

  /** There is something to ask or to read, and it is certain what may be shown. */
  const canOpen = computed(() => {
    const isUnclear = opening.value || restoring.value || restoreError.value
    return !isUnclear && (turnAvailable.value || saved.value.length > 0)
  })

  /** Says on the card what has happened, to readers as well. */
  async function tell(message: MessageKey) {
    deliveryStatus.value = message
    await nextTick()
    statusLine?.focus()
  }

  /** Closes the dialog. Resolves when its answer is put away. */
  function takeDown() {
    isOpen.value = false
    reviewingSaved.value = false
    pendingQuestion.value = ''
    history.leave()
    return putAway()
  }

  /** Closes the dialog, and offers again what it has shown. A question that this ends goes back into the field. */
  function leave() {
    const isAsking = turnPending.value
    if (isAsking) interrupt()
    deliveryStatus.value = isAsking ? 'profile.assistant.turnStopped' : null
    return look(takeDown())
  }

  function leaveAtOnce() {
    isCovered.value = true
    return leave()
  }

  /** For a new question. What the person lets the assistant read of a case, they agree to each time. */
  function showField() {
    void putAway()
    reviewingSaved.value = false
    pendingQuestion.value = ''
    caseConsent.value = false
    turnDraft.value ||= prefilled()
  }

  async function openAssistantDialog({ restoreSaved = false } = {}) {
    if (isOpen.value || !canOpen.value) return
    if (document.hidden) return tell('profile.assistant.dialogForegroundRequired')
    deliveryStatus.value = null
    turnError.value = null
    turnStatus.value = null
    if (turnAvailable.value && !(restoreSaved && saved.value.length)) showField()
    else if (!(await openSaved())) return
    isCovered.value = false
    isOpen.value = true
    void history.loadAssistantConversation()
  }

  /** Whether one could be opened. Otherwise the dialog closes, and the card says why. */
  async function openSaved(): Promise<boolean> {
    const outcome = await showSaved()
    if (outcome === 'none') await restoreAssistantDeliveries('profile.assistant.dialogClaimUnavailable')
    if (outcome === 'ended' && document.hidden) await tell('profile.assistant.dialogForegroundRequired')
    if (outcome !== 'shown') return false
    reviewingSaved.value = true
    pendingQuestion.value = ''
    return true
  }

  /** Looks for saved answers because somebody wants to see them, and says what has come of it. */
  async function restoreAssistantDeliveries(whenFound: MessageKey | null = null) {
    if (!(await leave())) return
    const message = saved.value.length ? whenFound : 'profile.assistant.dialogRestoreEmpty'
    if (message) await tell(message)
  }

  /** From the last question to the answers before it, or back to the field. */
  async function reviewSavedAnswers(wanted: boolean) {
    if (!isOpen.value || turnPending.value || presentationPending.value) return
    if (!wanted) showField()
    else if (!(await openSaved())) return
    void look()
  }

  /** The person has seen the answer, or has pressed one of its buttons. False: nothing may follow from it. */
  async function completeAssistantPresentation({ keepOpen = false } = {}): Promise<boolean> {
    const seen = await markSeen()
    if (seen && keepOpen) {
      const { reservationId: turnId, result } = seen
      const emergencyCalls = result.proposals.filter(proposal => readAction(proposal)?.kind === 'emergency')
      history.add({ turnId, question: pendingQuestion.value, answer: result.text, emergencyCalls })
      pendingQuestion.value = ''
      void putAway()
    } else if (seen) void leave()
    return seen !== null
  }

  /** The person has read the answer. The next one follows, or the field for a new question. */
  async function acknowledgePresentedAnswer(): Promise<boolean> {
    if (!turnAvailable.value || review.isOffered.value) return completeAssistantPresentation()
    if (!(await markSeen())) return false
    if (saved.value.length && (await showSaved()) !== 'none') return true
    showField()
    void history.loadAssistantConversation()
    return true
  }

  async function closeAssistantDialog() {
    if (!presentationPending.value) await leave()
  }

  async function submitAssistantTurn(text: string, imageId?: string) {
    if (review.isOffered.value) return
    if (answer.value && !(await completeAssistantPresentation({ keepOpen: true }))) return
    if (turnPending.value || !isOpen.value || !turnAvailable.value || document.hidden) return
    const outcome = await ask(text, imageId)
    if (!outcome) return
    if (typeof outcome === 'object') {
      show(outcome)
      if (place === 'request') review.offer(outcome, text)
      void history.loadAssistantConversation()
      return
    }
    await (outcome === 'stored' ? leaveAtOnce() : look())
    const line = isOpen.value ? turnStatus : deliveryStatus
    if (!turnPending.value) line.value = 'profile.assistant.turnStoredForRestore'
  }

  /** The answers are wiped: nothing of them stays on screen. */
  function forget() {
    void answers.forget()
    review.forget()
    reviewingSaved.value = false
    pendingQuestion.value = ''
    deliveryStatus.value = null
  }

  const whileAway = usePrivacyCover({
    isOpen,
    isCovered,
    leave() {
      void leave()
      void tell(deliveryStatus.value ?? 'profile.assistant.dialogForegroundRequired')
    },
    comeBack: takeUpAgain,
  })

  watch(
    restoreError,
    error => {
      if (!error || !isOpen.value) return
      isCovered.value = true
      void takeDown()
    },
    { flush: 'sync' },
  )
  // What was asked for the form as it was doesn't fit it any more.
  watch(
    () => JSON.stringify(requestDraft.value),
    () => {
      cancel()
      if (isOpen.value) void leaveAtOnce()
    },
    { flush: 'sync' },
  )
  watch(turnAvailable, () => turnPending.value && interrupt(), { flush: 'sync' })

  onScopeDispose(() => void takeDown())

  return {
    canOpen,
    isOpen,
    isCovered,
    reviewingSaved,
    deliveryStatus,
    /** For the line that says it: it takes the focus when there is something new. */
    keepStatusLine: (line: unknown) => void (statusLine = line as HTMLElement | null),
    answer,
    saved,
    restoring,
    opening,
    presentationPending,
    restoreError,
    ...question,
    conversation,
    review,

    openAssistantDialog,
    restoreAssistantDeliveries,
    reviewSavedAnswers,
    completeAssistantPresentation,
    acknowledgePresentedAnswer,
    closeAssistantDialog,
    submitAssistantTurn,
    stopAssistantTurn: stop,
    whileAway,
    forget,
    /** Before answers are wiped: nothing of them stays in sight, and no question goes on. */
    hide() {
      cancel()
      isCovered.value = true
      void takeDown()
      forget()
    },
  }
}
export type AssistantDialogState = ReturnType<typeof useAssistantDialog>
