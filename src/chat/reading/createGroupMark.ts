import { computed, watch } from 'vue'
import { acknowledgeGroupChatRead } from '@/accounts/header/groupReadAcknowledgement'
import { apiService } from '@/server/api/apiService'
import { isPendingLocalMessage, senderOf, writtenAt, type ChatMessage } from '@/server/device/chatMessages'
import { logger } from '@/server/logger'
import { useIsLooking } from '@/shell/root/useIsLooking'
import type { Chat, RoomHandlers } from '../conversation/chat'
import { liveEvent, named } from '../conversation/conversation'
import { markRead } from './markRead'

/** In a group: everybody has read up to one message. */
export function createGroupMark(chat: Chat) {
  const { conversation, messages } = chat
  const { id, me, path } = conversation
  const isLooking = useIsLooking()

  const newestOfOthers = computed(
    () =>
      messages.list.value.findLast(message => !isPendingLocalMessage(message) && senderOf(message) !== me)
        ?.id,
  )

  async function tell(messageId: string) {
    const outcome = await acknowledgeGroupChatRead({
      kind: conversation.kind as 'city' | 'global',
      acknowledgement: {
        event: liveEvent(conversation, 'markRead'),
        payload: { ...named(conversation), messageId },
      },
      httpAcknowledge: () => apiService.markMessagesRead(path, id, { messageId }),
    })
    if (!outcome.success) logger.error('A reading mark was not taken:', outcome)
  }

  // Only what came into view at the end of the list has been read. The kept messages may name one that is gone.
  watch(
    () => [
      isLooking.value && chat.view.isAtEnd.value && chat.history.state.value === 'ready',
      newestOfOthers.value,
    ],
    ([isRead, newest]) => isRead && newest && void tell(String(newest)),
  )

  const hears: RoomHandlers = {
    read({ readBy, readAt }) {
      const until = new Date(String(readAt)).getTime()
      if (String(readBy) === me || !until) return
      const isMeant = (message: ChatMessage) => senderOf(message) === me && writtenAt(message) <= until
      markRead(messages, messages.list.value.filter(isMeant), String(readAt))
    },
  }
  return { saw() {}, hears }
}
