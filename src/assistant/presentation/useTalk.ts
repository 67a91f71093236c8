import { onScopeDispose, ref, shallowRef, type Ref } from 'vue'
import { useLatest } from '@/lib/useLatest'
import { interfaceLocale } from '@/lib/texts'
import { apiService } from '@/server/api/apiService'
import type { AssistantPlace } from '../assistant'
import {
  acceptEnvelope,
  claimPresentation,
  releasePresentation,
  resume,
  type AssistantDeliveryCandidate,
  type ClaimedDelivery,
} from '../delivery/deliveryClient'
import { buildAssistantTurnRequest } from '../delivery/turnRequest'
import type { MessageKey } from '../messages'
import { assistantTurnErrorKey } from './assistantTurnErrorKey'
import { showAnswer, type ShownAnswer } from './shownAnswer'
import type { History } from './useHistory'

const SCREENS = { profile: 'profile', case: 'cases', request: 'create-request' } as const

interface Surroundings {
  ownerUserId: string
  place: AssistantPlace
  caseRecord: { id: string; version: number } | null
  turnAvailable: Readonly<Ref<boolean>>
  history: History
}

/** One question on its way, and one answer on screen, which nobody shows a second time. */
export function useTalk({ ownerUserId, place, caseRecord, turnAvailable, history }: Surroundings) {
  const isOpen = ref(false)
  /** Hides what the dialog holds at once: leaving takes it a moment. */
  const isCovered = ref(false)
  const answer = shallowRef<ShownAnswer | null>(null)
  /** Answers that are kept on this device and haven't been seen, newest first. */
  const saved = shallowRef<readonly AssistantDeliveryCandidate[]>([])
  const reviewingSaved = ref(false)
  const restoring = ref(false)
  const opening = ref(false)
  /** The answer is being marked as seen. */
  const presentationPending = ref(false)
  const restoreError = shallowRef<MessageKey | null>(null)
  const deliveryStatus = shallowRef<MessageKey | null>(null)

  const turnDraft = ref('')
  const turnPending = ref(false)
  const turnError = shallowRef<MessageKey | null>(null)
  const turnStatus = shallowRef<MessageKey | null>(null)
  /** On its way, or above its answer. */
  const pendingQuestion = ref('')
  /** The person lets the assistant read this version of the case. */
  const caseConsent = ref(false)

  const asking = useLatest()
  const showing = useLatest()

  function coverForPrivacy() {
    isCovered.value = true
  }

  function show(delivery: ClaimedDelivery) {
    answer.value = showAnswer(delivery, () => {
      coverForPrivacy()
      void takeDown()
      restoreError.value = 'profile.assistant.dialogLeaseLost'
    })
  }

  /** Closes the dialog. Resolves when the answer that it has shown is given back, or marked as seen if that had begun. */
  async function takeDown() {
    const left = answer.value
    isOpen.value = false
    answer.value = null
    reviewingSaved.value = false
    pendingQuestion.value = ''
    history.leave()
    await left?.giveBack()
  }

  /** Looks for the answers that are kept here. */
  async function restoreAssistantDeliveries(outcome: MessageKey | null = null) {
    const run = showing.start()
    restoring.value = true
    restoreError.value = null
    deliveryStatus.value = null
    try {
      await takeDown()
      const { deliveries } = await resume(ownerUserId)
      if (!run.current) return
      saved.value = deliveries
      deliveryStatus.value = outcome
    } catch {
      if (run.current) restoreError.value = 'profile.assistant.dialogRestoreError'
    } finally {
      if (run.current) restoring.value = false
    }
  }

  async function openAssistantDialog({ restoreSaved = false } = {}) {
    if (isOpen.value || opening.value || restoring.value || restoreError.value) return
    if (document.hidden) {
      deliveryStatus.value = 'profile.assistant.dialogForegroundRequired'
      return
    }
    isCovered.value = false
    turnError.value = null
    turnStatus.value = null
    deliveryStatus.value = null
    const asksAnew = turnAvailable.value && (!restoreSaved || !saved.value.length)
    if (!asksAnew && !(await openSavedAnswer())) return
    caseConsent.value = false
    void history.loadAssistantConversation()
    isOpen.value = true
  }

  /** The newest answer that no other window shows. */
  async function openSavedAnswer(): Promise<boolean> {
    const run = showing.start()
    opening.value = true
    try {
      for (const candidate of saved.value) {
        const delivery = await claimPresentation(candidate)
        if (!delivery) continue
        if (run.current && !document.hidden) {
          show(delivery)
          reviewingSaved.value = true
          return true
        }
        await releasePresentation(delivery)
        return false
      }
      if (run.current) void restoreAssistantDeliveries('profile.assistant.dialogClaimUnavailable')
    } catch {
      if (run.current) restoreError.value = 'profile.assistant.dialogRestoreError'
    } finally {
      if (run.current) opening.value = false
    }
    return false
  }

  /** The person has seen the answer, or has pressed one of its buttons. False: nothing may follow from it. */
  async function completeAssistantPresentation({ keepOpen = false } = {}): Promise<boolean> {
    const shown = answer.value
    if (!shown || presentationPending.value) return false
    presentationPending.value = true
    const isSeen = await shown.markSeen()
    presentationPending.value = false
    if (!isSeen) {
      coverForPrivacy()
      void takeDown()
      restoreError.value = 'profile.assistant.dialogPresentationCleanupError'
      return false
    }
    if (keepOpen) {
      const { reservationId: turnId, result } = shown.delivery
      history.add({ turnId, question: pendingQuestion.value, answer: result.text })
      pendingQuestion.value = ''
      answer.value = null
      void history.loadAssistantConversation()
    } else void restoreAssistantDeliveries()
    return true
  }

  function cancelAssistantTurn({ clearDraft = true } = {}) {
    asking.end()
    turnPending.value = false
    turnError.value = null
    turnStatus.value = null
    if (clearDraft) turnDraft.value = ''
  }

  function stopAssistantTurn() {
    if (!turnPending.value) return
    cancelAssistantTurn({ clearDraft: false })
    turnDraft.value ||= pendingQuestion.value
    pendingQuestion.value = ''
    turnStatus.value = 'profile.assistant.turnStopped'
  }

  async function closeAssistantDialog({ clearDraft = true } = {}) {
    if (presentationPending.value) return
    cancelAssistantTurn({ clearDraft })
    await restoreAssistantDeliveries()
  }

  async function submitAssistantTurn(text: string, imageId?: string) {
    if (answer.value && !(await completeAssistantPresentation({ keepOpen: true }))) return
    if (turnPending.value || !isOpen.value || !turnAvailable.value || document.hidden) return
    turnError.value = null
    turnStatus.value = null
    const run = asking.start()
    try {
      const request = buildAssistantTurnRequest({
        text,
        clientContext: {
          locale: interfaceLocale.value,
          currentScreen: SCREENS[place],
          online: navigator.onLine,
        },
        ...(caseRecord && { caseReference: { ...caseRecord, consentConfirmed: caseConsent.value } }),
        ...(imageId && { imageId }),
      })
      turnPending.value = true
      pendingQuestion.value = text
      turnDraft.value = ''
      turnStatus.value = place === 'case' ? 'cases.ai.sending' : 'profile.assistant.turnSendingIndependent'
      // From here on it counts, so its answer is stored whatever becomes of the dialog.
      const envelope = await apiService.createAssistantTurn(request, run)
      const candidate = await acceptEnvelope(ownerUserId, envelope)
      if (!run.current) return
      const delivery = await claimPresentation(candidate)
      if (!run.current) return void (delivery && (await releasePresentation(delivery)))
      if (delivery) show(delivery)
      else {
        coverForPrivacy()
        await restoreAssistantDeliveries('profile.assistant.turnStoredForRestore')
      }
      turnStatus.value = null
    } catch (failure) {
      if (!run.current) return
      turnDraft.value ||= text
      pendingQuestion.value = ''
      turnStatus.value = null
      turnError.value = assistantTurnErrorKey(failure)
    } finally {
      if (run.current) turnPending.value = false
    }
  }

  void restoreAssistantDeliveries()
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
    turnDraft,
    turnPending,
    turnError,
    turnStatus,
    pendingQuestion,
    caseConsent,
    coverForPrivacy,
    restoreAssistantDeliveries,
    openAssistantDialog,
    completeAssistantPresentation,
    cancelAssistantTurn,
    stopAssistantTurn,
    closeAssistantDialog,
    submitAssistantTurn,
    /** Lets the person go to another screen of the phone for something that the talk needs, such as a photo. */
    whileAway: <T>(work: () => Promise<T>): Promise<T> => work(),
  }
}
export type Talk = ReturnType<typeof useTalk>
