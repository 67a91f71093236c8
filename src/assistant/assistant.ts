import { computed, inject, nextTick, provide, watch, type InjectionKey, type Ref } from 'vue'
import { useScreenOnWhile } from '@/phone/useScreenOn'
import type { OwnedRequestDraft, RequestDraftContext } from './assistantRequestDraftCore'
import { useQuestionPhoto } from './dialog/useQuestionPhoto'
import { useActions } from './presentation/useActions'
import { useAssistantDialog } from './presentation/useAssistantDialog'
import { useConversationDeletion } from './presentation/useConversationDeletion'
import { useHistory } from './presentation/useHistory'
import { useAssistantSettings } from './settings/useAssistantSettings'
import { useSpeech } from './speech/useSpeech'
import { useLiveVoice } from './voice/useLiveVoice'

/** Beside one's profile, a case, or the form for a help request. */
export type AssistantPlace = 'profile' | 'case' | 'request'

/** A description that the person has read and confirmed, and the form that it was written for. */
export interface ReviewedDescription {
  source: RequestDraftContext
  description: string
  /** What of it only the assistant has written. */
  offered: string
  confirmed: true
  ownerUserId: string
}

export interface AssistantOptions {
  ownerUserId: string
  place: AssistantPlace
  caseRecord: { id: string; version: number } | null
  /** The form as it is now; null while the assistant can't help with it. */
  requestDraft: Readonly<Ref<RequestDraftContext | null>>
  openOnReady: Readonly<Ref<boolean>>
  /* Beside a form these fill it in. */
  giveDescription: (review: ReviewedDescription) => void
  giveDraft: (draft: OwnedRequestDraft) => void
}

/** One person's talk with the assistant, in one place. */
type Assistant = ReturnType<typeof createAssistant>

const KEY: InjectionKey<Assistant> = Symbol('assistant')

function createAssistant(options: AssistantOptions) {
  const { ownerUserId, place, requestDraft, openOnReady } = options
  const settings = useAssistantSettings({ ownerUserId, hide: () => dialog.hide() })
  const { status } = settings

  const turnAvailable = computed(() => {
    const { authorized, operational } = status.value ?? {}
    const hasForm = place !== 'request' || requestDraft.value !== null
    return Boolean(authorized?.assistantEnabled && operational?.available && hasForm)
  })
  const history = useHistory({ isKept: () => Boolean(status.value?.authorized.historyEnabled) })
  const dialog = useAssistantDialog({ ...options, turnAvailable, history, readSettings: settings.load })
  // As soon as there is something to ask or to read.
  watch(
    () => openOnReady.value && status.value !== null && dialog.canOpen.value,
    () => nextTick(dialog.openAssistantDialog),
    { once: true },
  )
  const isBusy = computed(
    () => dialog.turnPending.value || dialog.presentationPending.value || settings.saving.isSending.value,
  )
  const live = useLiveVoice({
    ownerUserId,
    status,
    isOpen: dialog.isOpen,
    isFree: computed(() => place === 'profile' && turnAvailable.value && !isBusy.value),
  })
  const speech = useSpeech({ dialog, live, status, turnAvailable })
  // A locked phone ends all of this, and nobody touches it meanwhile.
  const goesOn = [dialog.turnPending, speech.isReading, speech.isDictating, live.isActive]
  useScreenOnWhile(computed(() => goesOn.some(({ value }) => value)))

  return {
    ...options,
    settings,
    turnAvailable,
    history,
    dialog,
    photo: useQuestionPhoto(dialog),
    live,
    speech,
    forgetting: useConversationDeletion({ ownerUserId, history, dialog, silence: speech.stopReading }),
    ...useActions(dialog, options),
  }
}

/** Another account, case or version of a case needs a record of its own. */
export function provideAssistant(options: AssistantOptions): Assistant {
  const assistant = createAssistant(options)
  provide(KEY, assistant)
  return assistant
}

export const useAssistant = (): Assistant => inject(KEY)!
