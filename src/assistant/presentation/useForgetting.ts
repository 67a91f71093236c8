import { ref, shallowRef } from 'vue'
import { apiService } from '@/server/api/apiService'
import { clearPrivacyFence, purgePlaintext } from '../delivery/wiping'
import type { MessageKey } from '../messages'
import type { History } from './useHistory'
import type { Talk } from './useTalk'

/** Deletes the conversation: at the service, then on screen and on this device. */
export function useForgetting(ownerUserId: string, history: History, talk: Talk) {
  const isForgetting = ref(false)
  const isForgotten = ref(false)
  const forgetError = shallowRef<MessageKey | null>(null)

  async function forgetAssistantHistory() {
    if (isForgetting.value || talk.turnPending.value || talk.presentationPending.value) return
    isForgetting.value = true
    isForgotten.value = false
    forgetError.value = null
    try {
      await apiService.forgetAssistantConversation()
      history.clear()
      talk.forget()
      isForgotten.value = true
      await wipe()
    } catch {
      forgetError.value = 'profile.assistant.dialogForgetFailed'
    } finally {
      isForgetting.value = false
    }
  }

  async function wipe() {
    try {
      await clearPrivacyFence(ownerUserId, await purgePlaintext(ownerUserId))
    } catch {
      forgetError.value = 'profile.assistant.answersLeft'
    }
  }

  return { isForgetting, isForgotten, forgetError, forgetAssistantHistory }
}
