import { computed, onScopeDispose, ref, shallowRef, watch, type Ref } from 'vue'
import { interfaceLocale } from '@/lib/texts'
import { useLatest } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { isUnanswered } from '@/server/api/requestErrors'
import { getAuthToken } from '@/server/auth/authStorage'
import { useAuthStore } from '@/server/auth/authStore'
import { accessTokenNeedsRefresh } from '@/shell/start/resumeSweepPolicy'
import type { AssistantOptions } from '../assistant'
import { ASSISTANT_TURN_TEXT_MAX_LENGTH } from '../assistantRequestDraftCore'
import { classifyAssistantError, type AssistantErrorKind } from '../delivery/classifyAssistantError'
import { claimPresentation, releasePresentation, type ClaimedDelivery } from '../delivery/deliveryClient'
import { buildAssistantTurnRequest } from '../delivery/turnRequest'
import type { MessageKey } from '../messages'
import { assistantTurnErrorKey } from './assistantTurnErrorKey'
import { storeAnswer } from './storeAnswer'
import type { AssistantHistoryState } from './useHistory'
import { useLostReplyRecovery } from './useLostReplyRecovery'

const SCREENS = { profile: 'profile', case: 'cases', request: 'create-request' } as const
/** Refusals after which what the card knows of the settings is out of date. */
const OUTDATED: AssistantErrorKind[] = ['consent_required', 'entitlement_required']

type Needed = Pick<AssistantOptions, 'ownerUserId' | 'place' | 'caseRecord'> & {
  isOpen: Readonly<Ref<boolean>>
  turnAvailable: Readonly<Ref<boolean>>
  history: AssistantHistoryState
  readSettings: () => unknown
}

/** What somebody has written in their profile, or has asked without an answer. It waits there while they look at other screens. */
let unsent = { ownerUserId: '', text: '' }

/** What is being asked: in the field, or on its way. Nothing is ever sent a second time by itself. */
export function useQuestionSending(needed: Needed) {
  const { ownerUserId, place, caseRecord, isOpen, turnAvailable, history, readSettings } = needed
  const draft = ref(place === 'profile' && unsent.ownerUserId === ownerUserId ? unsent.text : '')
  onScopeDispose(() => {
    const text = draft.value || (turnPending.value ? pendingQuestion.value : '')
    if (place === 'profile') unsent = { ownerUserId, text }
  })
  const turnPending = ref(false)
  const turnError = shallowRef<MessageKey | null>(null)
  const turnStatus = shallowRef<MessageKey | null>(null)
  const pendingQuestion = ref('')
  const caseConsent = ref(false)
  const asking = useLatest()
  const lostReply = useLostReplyRecovery(history, isOpen, forgetAnswered)
  let isOutdated = false

  const turnDraft = computed({
    get: () => draft.value,
    set(text) {
      draft.value = text
      turnStatus.value = null
      turnError.value = text.length > ASSISTANT_TURN_TEXT_MAX_LENGTH ? 'profile.assistant.turnTooLong' : null
    },
  })

  /** It has its answer, so it needn't be asked again. */
  function forgetAnswered(question: string) {
    if (draft.value === question) turnDraft.value = ''
  }

  const describe = (text: string, imageId?: string) =>
    buildAssistantTurnRequest({
      text,
      clientContext: {
        locale: interfaceLocale.value,
        currentScreen: SCREENS[place],
        online: navigator.onLine,
      },
      ...(caseRecord && { caseReference: { ...caseRecord, consentConfirmed: caseConsent.value } }),
      ...(imageId && { imageId }),
    })

  /** The answer, which may be shown now. "stored": it can't be shown, but is kept. "late": nobody waits for it any more. */
  async function ask(text: string, imageId?: string): Promise<ClaimedDelivery | 'stored' | 'late' | null> {
    turnError.value = null
    turnStatus.value = null
    const run = asking.start()
    run.signal.addEventListener('abort', () => (turnPending.value = false))
    lostReply.begin()
    try {
      const request = describe(text, imageId)
      turnPending.value = true
      pendingQuestion.value = text
      draft.value = ''
      turnStatus.value = place === 'case' ? 'cases.ai.sending' : 'profile.assistant.turnSendingIndependent'
      await renewEndingSignIn()
      const envelope = await apiService.createAssistantTurn(request, run)
      // It counts from now on, so it is kept whatever has become of the dialog.
      const candidate = await storeAnswer(ownerUserId, envelope, run)
      const delivery = run.current ? await claimPresentation(candidate) : null
      if (run.current) {
        turnStatus.value = null
        return delivery ?? 'stored'
      }
      if (delivery) void releasePresentation(delivery)
      forgetAnswered(text)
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
    const { kind, status } = classifyAssistantError(failure)
    if (kind === 'delivery_unknown' || isUnanswered(failure)) lostReply.lookFor(text)
    isOutdated ||= OUTDATED.includes(kind)
    if (kind === 'session_expired' && status === 401) void renewSignIn()
  }

  /** Perhaps only the token has run out. Any other request renews it, and then nobody has to sign in again. */
  async function renewSignIn() {
    const refusal = turnError.value
    await readSettings()
    if (!turnAvailable.value || turnError.value !== refusal) return
    turnError.value = null
    turnStatus.value = 'profile.assistant.turnSignInRenewed'
  }
  watch(isOpen, () => {
    if (isOutdated && !isOpen.value) void readSettings()
    isOutdated = false
  })

  function cancel({ clearDraft = true } = {}) {
    asking.end()
    caseConsent.value = false
    turnError.value = null
    turnStatus.value = null
    if (clearDraft) draft.value = ''
  }

  /** Ends the question. Its text goes back into the field, unless something else has been written there. */
  function stop() {
    cancel({ clearDraft: false })
    draft.value ||= pendingQuestion.value
    pendingQuestion.value = ''
    turnStatus.value = 'profile.assistant.turnStopped'
  }

  return {
    /** In the field. */
    turnDraft,
    turnPending,
    turnError,
    turnStatus,
    /** On its way, or above its answer. */
    pendingQuestion,
    /** The person lets the assistant read this version of the case. */
    caseConsent,
    ask,
    cancel,
    stop,
    /** The person hasn't ended the question, but it can't go on. */
    interrupt() {
      lostReply.lookFor(pendingQuestion.value)
      stop()
    },
  }
}

/** A phone may have slept since the last time. Unlike other requests, a question that is refused for that isn't repeated. */
async function renewEndingSignIn() {
  if (!accessTokenNeedsRefresh(getAuthToken())) return
  await useAuthStore()
    .doRefreshToken()
    .catch(() => {})
}
