import { computed, ref, shallowRef } from 'vue'
import { interfaceLocale } from '@/lib/texts'
import { useLatest } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import type { AssistantPlace } from '../assistant'
import { ASSISTANT_TURN_TEXT_MAX_LENGTH } from '../assistantRequestDraftCore'
import { claimPresentation, releasePresentation, type ClaimedDelivery } from '../delivery/deliveryClient'
import { buildAssistantTurnRequest } from '../delivery/turnRequest'
import type { MessageKey } from '../messages'
import { assistantTurnErrorKey } from './assistantTurnErrorKey'
import { storeAnswer } from './storeAnswer'

const SCREENS = { profile: 'profile', case: 'cases', request: 'create-request' } as const

interface Surroundings {
  ownerUserId: string
  place: AssistantPlace
  caseRecord: { id: string; version: number } | null
}

/** What is being asked: in the field, or on its way. Nothing is ever sent a second time by itself. */
export function useQuestion({ ownerUserId, place, caseRecord }: Surroundings) {
  const draft = ref('')
  const turnPending = ref(false)
  const turnError = shallowRef<MessageKey | null>(null)
  const turnStatus = shallowRef<MessageKey | null>(null)
  /** On its way, or above its answer. */
  const pendingQuestion = ref('')
  /** The person lets the assistant read this version of the case. */
  const caseConsent = ref(false)
  const asking = useLatest()

  const turnDraft = computed({
    get: () => draft.value,
    set(text) {
      draft.value = text
      turnStatus.value = null
      turnError.value = text.length > ASSISTANT_TURN_TEXT_MAX_LENGTH ? 'profile.assistant.turnTooLong' : null
    },
  })

  /**
   * Asks, and resolves to the answer, which may be shown now. "stored": it can't be shown, but it is kept. "late": the
   * same, and the question has been ended before that.
   */
  async function ask(text: string, imageId?: string): Promise<ClaimedDelivery | 'stored' | 'late' | null> {
    turnError.value = null
    turnStatus.value = null
    const run = asking.start()
    run.signal.addEventListener('abort', () => (turnPending.value = false))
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
      draft.value = ''
      turnStatus.value = place === 'case' ? 'cases.ai.sending' : 'profile.assistant.turnSendingIndependent'
      const envelope = await apiService.createAssistantTurn(request, run)
      // It counts from now on, so it is kept whatever has become of the dialog.
      const candidate = await storeAnswer(ownerUserId, envelope)
      const delivery = run.current ? await claimPresentation(candidate) : null
      if (run.current) {
        turnStatus.value = null
        return delivery ?? 'stored'
      }
      if (delivery) await releasePresentation(delivery)
      if (draft.value === text) turnDraft.value = '' // it needn't be asked again
      return 'late'
    } catch (failure) {
      if (run.current) explain(failure, text)
      return null
    } finally {
      if (run.current) turnPending.value = false
    }
  }

  function explain(failure: unknown, text: string) {
    draft.value ||= text
    pendingQuestion.value = ''
    turnStatus.value = null
    turnError.value = assistantTurnErrorKey(failure)
  }

  function cancel({ clearDraft = true } = {}) {
    asking.end()
    caseConsent.value = false
    turnError.value = null
    turnStatus.value = null
    if (clearDraft) draft.value = ''
  }

  /** Ends the question. Its text goes back into the field, unless something else has been written there. */
  function stop(): boolean {
    if (!turnPending.value) return false
    cancel({ clearDraft: false })
    draft.value ||= pendingQuestion.value
    pendingQuestion.value = ''
    turnStatus.value = 'profile.assistant.turnStopped'
    return true
  }

  return { turnDraft, turnPending, turnError, turnStatus, pendingQuestion, caseConsent, ask, cancel, stop }
}
