import { ref, shallowRef } from 'vue'
import { apiService } from '@/server/api/apiService'
import { accepted } from '@/server/api/replies'
import { wipeAnswers } from '../delivery/wiping'
import type { MessageKey } from '../messages'
import type { AssistantDialogState } from './useAssistantDialog'
import type { AssistantHistoryState } from './useHistory'

interface Surroundings {
  ownerUserId: string
  history: AssistantHistoryState
  dialog: AssistantDialogState
  /** What is being read aloud may be part of it. */
  silence: () => unknown
}

/** Deletes the conversation: at the service, then on screen and on this device. */
export function useConversationDeletion({ ownerUserId, history, dialog, silence }: Surroundings) {
  const isForgetting = ref(false)
  const forgetError = shallowRef<MessageKey | null>(null)

  async function forgetAssistantHistory() {
    if (isForgetting.value || dialog.turnPending.value || dialog.presentationPending.value) return
    isForgetting.value = true
    forgetError.value = null
    try {
      accepted(await apiService.forgetAssistantConversation())
      history.clear()
      dialog.forget()
      silence()
      await wipe()
    } catch {
      forgetError.value = 'profile.assistant.dialogForgetFailed'
    } finally {
      isForgetting.value = false
    }
  }

  async function wipe() {
    try {
      await wipeAnswers(ownerUserId)
    } catch {
      forgetError.value = 'profile.assistant.answersLeft'
    }
  }

  return { isForgetting, forgetError, forgetAssistantHistory }
}
