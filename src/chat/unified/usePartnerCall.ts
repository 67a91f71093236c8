import { computed } from 'vue'
import { phoneLink } from '@/requests/phoneLink'
import { otherRooms } from '@/shell/root/otherRooms'
import { useChatOfTwo } from './useOpenChat'

/** How the partner can be called: within the application, else by their number where the request tells it. */
export function usePartnerCall() {
  const { conversation, partner, request } = useChatOfTwo()

  const isClosed = computed(() => Boolean(conversation.value?.blocked.value))
  const phone = computed(() => {
    const helper = request.value?.helper
    return helper && helper.id === partner.value?.id && !isClosed.value ? phoneLink(helper.phone) : undefined
  })

  function call(type: 'audio' | 'video') {
    if (!partner.value || isClosed.value) return
    window.__initiateCall?.(partner.value.id, type, {
      chatId: conversation.value?.id,
      helpRequestId: request.value?.id,
    })
  }
  return { canCall: Boolean(otherRooms.CallOverlay), isClosed, phone, call }
}
