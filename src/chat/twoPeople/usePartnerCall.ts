import { computed } from 'vue'
import { callPerson, callStartTexts } from '@/shell/root/windowEntries'
import { useToast } from '@/shell/toasts/useToast'
import { useChatOfTwo } from './provideChatOfTwo'

/** Calls the partner, as long as the chat isn't closed. */
export function usePartnerCall() {
  const { conversation, partner, request } = useChatOfTwo()
  const toast = useToast()
  const isClosed = computed(() => Boolean(conversation.value?.blocked.value))

  function call(type: 'audio' | 'video') {
    if (isClosed.value) return
    if (!partner.value) return toast.error(callStartTexts('failed'), callStartTexts('title'))
    callPerson(partner.value.id, type, {
      chatId: conversation.value?.id,
      helpRequestId: request.value?.id,
      callee: partner.value,
    })
  }
  return { isClosed, call }
}
