import { computed, onScopeDispose, shallowRef, watch, type Ref } from 'vue'
import { createLifetime, type Lifetime } from '@/lib/createLifetime'
import { asRecord } from '@/lib/unknown'
import { logger } from '@/server/logger'
import { ASSISTANT_TURN_TEXT_MAX_LENGTH } from '../assistantRequestDraftCore'
import type { MessageKey } from '../messages'
import type { AssistantDialogState } from '../presentation/useAssistantDialog'
import { spokenLanguage } from './spokenLanguage'
import { listenForDictation } from './voiceInput'

interface Surroundings {
  dialog: Pick<AssistantDialogState, 'turnDraft' | 'turnError'>
  /** A question can be written now. The dictation ends as soon as none can. */
  isFree: Readonly<Ref<boolean>>
  /** Rejects when something is still being read aloud: the phone would write that down. */
  silence: () => Promise<unknown>
}

const MESSAGES: Record<string, MessageKey | null> = {
  VOICE_UNAVAILABLE: 'profile.assistant.voiceUnavailable',
  VOICE_PERMISSION_DENIED: 'profile.assistant.voicePermissionDenied',
  VOICE_NOTHING_HEARD: 'profile.assistant.voiceNothingHeard',
  VOICE_NETWORK: 'profile.assistant.voiceNetwork',
  VOICE_LANGUAGE: 'profile.assistant.voiceLanguage',
  VOICE_PLAYBACK_STOP_FAILED: 'profile.assistant.voicePlaybackStopFailed',
  VOICE_CANCELLED: null,
  VOICE_REPLACED: null,
}

/** Why a spoken question hasn't been written down; null when somebody has ended it. */
function voiceErrorMessageKey(failure: unknown): MessageKey | null {
  const message = MESSAGES[String(asRecord(failure).code)]
  return message === undefined ? 'profile.assistant.voiceFailed' : message
}

/** What was said follows what was written before. */
export const joinDictatedText = (draft: string, spoken: string) =>
  `${draft.trim()} ${spoken}`.trimStart().slice(0, ASSISTANT_TURN_TEXT_MAX_LENGTH)

/** A question that is spoken, and appears in the field. Only the person sends it. */
export function useDictation({ dialog, isFree, silence }: Surroundings) {
  const { turnDraft, turnError } = dialog
  const dictation = shallowRef<Lifetime | null>(null)
  let finish = () => false

  async function start() {
    const begun = createLifetime(failure => logger.error('Part of a dictation outlives it:', failure))
    dictation.value = begun
    begun.whenOver(() => (dictation.value = null))
    finish = () => false
    turnError.value = null
    const before = turnDraft.value
    const write = (spoken: string) => void (turnDraft.value = joinDictatedText(before, spoken))
    try {
      await begun.during(silence())
      const listening = listenForDictation(begun, { language: spokenLanguage(), hearPartial: write })
      ;({ finish } = listening)
      const spoken = await listening.text
      if (spoken) write(spoken)
    } catch (failure) {
      if (!begun.isOver) turnError.value = voiceErrorMessageKey(failure)
    }
    begun.end()
  }

  const cancelDictation = () => dictation.value?.end()
  watch(isFree, cancelDictation, { flush: 'sync' })
  onScopeDispose(cancelDictation)

  return {
    isDictating: computed(() => dictation.value !== null),
    /** Begins, or ends with what was heard. */
    pressDictation() {
      if (!dictation.value) void (isFree.value && start())
      else if (!finish()) cancelDictation()
    },
  }
}
