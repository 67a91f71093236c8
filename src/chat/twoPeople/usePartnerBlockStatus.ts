import { computed, type Ref } from 'vue'
import { useLatest } from '@/lib/useLatest'
import type { HelpRequest } from '@/requests/helpRequest'
import { apiService } from '@/server/api/apiService'
import { accepted } from '@/server/api/replies'
import { statusOf } from '@/server/api/requestErrors'
import type { Conversation } from '../conversation/conversation'

/**
 * A direct chat is shut as long as one of the two has blocked the other. Only its history tells that: a look into the chat
 * may be refused for reasons of its own.
 */
export function usePartnerBlockStatus(
  conversation: Ref<Conversation | null>,
  request: Ref<HelpRequest | null>,
) {
  const isShut = computed(() => !request.value && conversation.value?.refusal.value === 403)
  const asking = useLatest()

  /** Asks for as little as possible. The list of messages loads again by itself once it may. */
  async function askIfShut() {
    const { value: chat } = conversation
    if (!chat) return
    const run = asking.start()
    try {
      accepted(await apiService.getMessages(chat.path, chat.id, { limit: 1 }, run))
      if (run.current) chat.refusal.value = null
    } catch (error) {
      if (run.current && statusOf(error) === 403) chat.refusal.value = 403
    }
  }
  return { isShut, askIfShut }
}
