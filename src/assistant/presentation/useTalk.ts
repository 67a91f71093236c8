import { nextTick, onScopeDispose, ref, shallowRef, watch, type Ref } from 'vue'
import { listen } from '@/lib/listen'
import { useLatest } from '@/lib/useLatest'
import type { AssistantPlace } from '../assistant'
import type { RequestDraftContext } from '../assistantRequestDraftCore'
import { claimPresentation, releasePresentation, type ClaimedDelivery } from '../delivery/deliveryClient'
import type { MessageKey } from '../messages'
import { firstQuestion } from './firstQuestion'
import { showAnswer, type ShownAnswer } from './shownAnswer'
import type { History } from './useHistory'
import { useQuestion } from './useQuestion'
import { useRequestReview } from './useRequestReview'
import { useSavedAnswers } from './useSavedAnswers'

interface Surroundings {
  ownerUserId: string
  place: AssistantPlace
  caseRecord: { id: string; version: number } | null
  requestDraft: Readonly<Ref<RequestDraftContext | null>>
  turnAvailable: Readonly<Ref<boolean>>
  history: History
}

/** The dialog: one question on its way, or one answer on screen, which nobody shows a second time. */
export function useTalk(surroundings: Surroundings) {
  const { place, requestDraft, turnAvailable, history } = surroundings
  const isOpen = ref(false)
  /** Hides what the dialog holds at once: leaving takes it a moment. */
  const isCovered = ref(false)
  const answer = shallowRef<ShownAnswer | null>(null)
  /** It is an earlier one, and not that to the last question. */
  const reviewingSaved = ref(false)
  const opening = ref(false)
  /** The answer is being marked as seen. */
  const presentationPending = ref(false)
  /** What the card says of all this. */
  const deliveryStatus = shallowRef<MessageKey | null>(null)
  let statusLine: HTMLElement | null = null

  const { ask, cancel, stop, ...question } = useQuestion(surroundings)
  const { turnDraft, turnPending, turnError, pendingQuestion } = question
  const review = useRequestReview({ ...surroundings, answer })
  const kept = useSavedAnswers({ ...surroundings, answer })
  const { saved, restoring, restoreError } = kept
  const claiming = useLatest()

  /** Says on the card what has happened, to readers as well. */
  async function tell(message: MessageKey) {
    deliveryStatus.value = message
    await nextTick()
    statusLine?.focus()
  }

  function coverForPrivacy() {
    isCovered.value = true
  }

  /** Closes the dialog. Resolves when its answer is given back, or marked as seen if that had begun. */
  async function takeDown() {
    const left = answer.value
    claiming.end()
    isOpen.value = false
    answer.value = null
    reviewingSaved.value = false
    pendingQuestion.value = ''
    history.leave()
    await left?.giveBack()
  }

  /** Closes the dialog, and offers again what it has shown. */
  function leave() {
    deliveryStatus.value = null
    return kept.look(takeDown())
  }

  /** Closes the dialog because it isn't certain any more what may be shown. */
  function fail(reason: MessageKey) {
    coverForPrivacy()
    void takeDown()
    restoreError.value = reason
  }

  function show(delivery: ClaimedDelivery) {
    // While the person is away, it is seen to when they come back.
    answer.value = showAnswer(delivery, () => isCovered.value || fail('profile.assistant.dialogLeaseLost'))
  }

  function enter() {
    isCovered.value = false
    isOpen.value = true
    void history.loadAssistantConversation()
  }

  /** Puts the newest answer that no other window shows in the place of the one on screen. */
  async function showSaved(): Promise<'shown' | 'none' | 'ended'> {
    const run = claiming.start()
    opening.value = true
    try {
      const delivery = await kept.claimNewest()
      if (!run.current || document.hidden) {
        if (delivery) void releasePresentation(delivery)
        return 'ended'
      }
      if (!delivery) return 'none'
      void answer.value?.giveBack()
      show(delivery)
      reviewingSaved.value = true
      return 'shown'
    } catch {
      if (run.current) fail('profile.assistant.dialogRestoreError')
      return 'ended'
    } finally {
      opening.value = false
    }
  }

  function showField() {
    void answer.value?.giveBack()
    answer.value = null
    reviewingSaved.value = false
    turnDraft.value ||= firstQuestion(place, requestDraft.value)
  }

  async function openAssistantDialog({ restoreSaved = false } = {}) {
    if (isOpen.value || opening.value || restoring.value || restoreError.value) return
    if (document.hidden) return tell('profile.assistant.dialogForegroundRequired')
    turnError.value = null
    deliveryStatus.value = null
    if (turnAvailable.value && !(restoreSaved && saved.value.length)) showField()
    else {
      const outcome = await showSaved()
      if (outcome === 'none') return lookAgain('profile.assistant.dialogClaimUnavailable')
      if (outcome === 'ended') return
    }
    enter()
  }

  /** Looks for saved answers because the person wants one, and says what has come of it. */
  async function lookAgain(whenFound: MessageKey | null = null) {
    if (!(await leave())) return
    const message = saved.value.length ? whenFound : 'profile.assistant.dialogRestoreEmpty'
    if (message) await tell(message)
  }

  /** From the last question to the answers before it, or back to the field. */
  async function reviewSavedAnswers(wanted: boolean) {
    if (!isOpen.value || turnPending.value || presentationPending.value) return
    if (!wanted) {
      showField()
      void kept.look()
    } else if ((await showSaved()) === 'none') await lookAgain('profile.assistant.dialogClaimUnavailable')
  }

  /** Only what is certainly marked as seen may have consequences. */
  async function markSeen(): Promise<ClaimedDelivery | null> {
    const shown = answer.value
    if (!shown || presentationPending.value) return null
    presentationPending.value = true
    const isSeen = await shown.markSeen()
    presentationPending.value = false
    if (answer.value !== shown) return null
    if (isSeen) {
      kept.drop(shown.delivery)
      return shown.delivery
    }
    fail('profile.assistant.dialogPresentationCleanupError')
    return null
  }

  /** The person has seen the answer, or has pressed one of its buttons. False: nothing may follow from it. */
  async function completeAssistantPresentation({ keepOpen = false } = {}): Promise<boolean> {
    const seen = await markSeen()
    if (!seen) return false
    if (keepOpen) {
      history.add({
        turnId: seen.reservationId,
        question: pendingQuestion.value,
        answer: seen.result.text,
      })
      pendingQuestion.value = ''
      answer.value = null
      void history.loadAssistantConversation()
    } else void leave()
    return true
  }

  /** The person has read the answer. The next one follows, or the field for a new question. */
  async function acknowledgePresentedAnswer() {
    if (!turnAvailable.value || review.isOffered.value) return completeAssistantPresentation()
    if (!(await markSeen())) return false
    pendingQuestion.value = ''
    if ((await showSaved()) === 'none') showField()
    void history.loadAssistantConversation()
    return true
  }

  async function closeAssistantDialog({ clearDraft = true } = {}) {
    if (presentationPending.value) return
    cancel({ clearDraft })
    await leave()
  }

  async function submitAssistantTurn(text: string, imageId?: string) {
    if (review.isOffered.value) return
    if (answer.value && !(await completeAssistantPresentation({ keepOpen: true }))) return
    if (turnPending.value || !isOpen.value || !turnAvailable.value || document.hidden) return
    const outcome = await ask(text, imageId)
    if (!outcome) return
    if (typeof outcome === 'object') {
      show(outcome)
      if (place === 'request') review.offer(outcome)
    } else if (outcome === 'late' && isOpen.value) void kept.look()
    else {
      coverForPrivacy()
      await leave()
      deliveryStatus.value = 'profile.assistant.turnStoredForRestore'
    }
  }

  /** Before answers are wiped: nothing of them stays in sight, and no question goes on. */
  function hide() {
    cancel()
    coverForPrivacy()
    void takeDown()
    forget()
    deliveryStatus.value = null
  }

  /** The answers are wiped. */
  function forget() {
    void answer.value?.giveBack()
    answer.value = null
    reviewingSaved.value = false
    pendingQuestion.value = ''
    kept.clear()
    review.forget()
  }

  let isAway = false
  /** Lets the person go to another screen of the phone for something that the talk needs, such as a photo. */
  async function whileAway<T>(work: () => Promise<T>): Promise<T> {
    isAway = true
    try {
      return await work()
    } finally {
      isAway = false
    }
  }

  /** Nobody else who looks at the device reads what is on screen. */
  function leavePage() {
    if (!isOpen.value) return
    coverForPrivacy()
    if (isAway) return
    const message = stop() ? 'profile.assistant.turnStopped' : 'profile.assistant.dialogForegroundRequired'
    void leave()
    void tell(message)
  }

  async function comeBack() {
    if (!isOpen.value || !isCovered.value) return
    const shown = answer.value
    const isHeld = !shown || (await shown.renew()) || (await claimAgain(shown))
    if (isHeld && !document.hidden) isCovered.value = false
  }

  /** After a long time away the claim has lapsed. */
  async function claimAgain(shown: ShownAnswer): Promise<boolean> {
    const delivery = await claimPresentation(shown.delivery).catch(() => null)
    if (answer.value !== shown) {
      if (delivery) void releasePresentation(delivery)
      return false
    }
    if (!delivery) fail('profile.assistant.dialogLeaseLost')
    else {
      void shown.giveBack()
      show(delivery)
    }
    return delivery !== null
  }
  listen(document, 'visibilitychange', () => (document.hidden ? leavePage() : comeBack()))
  listen(window, 'pagehide', leavePage)

  // What was asked for the form as it was doesn't fit it any more.
  watch(
    () => JSON.stringify(requestDraft.value),
    () => {
      cancel()
      review.forget()
      if (!isOpen.value) return
      coverForPrivacy()
      void leave()
    },
    { flush: 'sync' },
  )
  watch(turnAvailable, isAvailable => isAvailable || stop(), { flush: 'sync' })

  void kept.look()
  onScopeDispose(() => void takeDown())

  return {
    isOpen,
    isCovered,
    answer,
    saved,
    reviewingSaved,
    restoring,
    opening,
    presentationPending,
    restoreError,
    deliveryStatus,
    /** For the line that says it: it takes the focus when there is something new. */
    keepStatusLine: (line: unknown) => void (statusLine = line as HTMLElement | null),
    ...question,
    review,
    restoreAssistantDeliveries: lookAgain,
    openAssistantDialog,
    completeAssistantPresentation,
    acknowledgePresentedAnswer,
    reviewSavedAnswers,
    stopAssistantTurn: stop,
    closeAssistantDialog,
    submitAssistantTurn,
    hide,
    forget,
    whileAway,
  }
}
export type Talk = ReturnType<typeof useTalk>
