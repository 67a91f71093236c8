import { computed, watch } from 'vue'
import { acknowledgeGroupChatRead } from '@/accounts/header/groupReadAcknowledgement'
import { mergedReload } from '@/lib/mergedReload'
import { apiService } from '@/server/api/apiService'
import { isPendingLocalMessage, senderIdOf, writtenAt, type ChatMessage } from '@/server/device/chatMessages'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { logger } from '@/server/logger'
import type { Chat, RoomHandlers } from '../conversation/chat'
import { chatIdField, liveEventName } from '../conversation/conversation'
import { useIsLooking } from '../room/useIsLooking'
import { markRead } from './markRead'

/** Read receipts of a group: each member has read everything up to one message. */
export function createGroupReadReceipts({ conversation, messages, view, history }: Chat) {
  const { id, me, path } = conversation
  const isLooking = useIsLooking()

  const newestOfOthers = computed(
    () =>
      messages.list.value
        .filter(message => !isPendingLocalMessage(message) && senderIdOf(message) !== me)
        .at(-1)?.id,
  )
  /** Only what came into view at the end of the list has been read. The kept messages may name one that is gone. */
  const read = computed(() => {
    const isRead = isLooking.value && view.isAtEnd.value && history.state.value === 'ready'
    return isRead ? newestOfOthers.value : undefined
  })

  /** Where many write at once, their last message speaks for all. */
  const tell = mergedReload(async () => {
    if (!read.value) return
    const messageId = String(read.value)
    const outcome = await acknowledgeGroupChatRead({
      kind: conversation.kind as 'city' | 'global',
      acknowledgement: {
        event: liveEventName(conversation, 'markRead'),
        payload: { ...chatIdField(conversation), messageId },
      },
      httpAcknowledge: () => apiService.markMessagesRead(path, id, { messageId }),
    })
    // Told again at the next connection; whoever is no longer in the room hears that from the history.
    if (!outcome.success) logger.warn('A reading mark was not taken:', outcome)
  })
  watch(read, message => message && void tell())
  // A mark may have been lost with the connection.
  useSocketEvents({ 'socket:connected': tell })

  const hears: RoomHandlers = {
    read({ readBy, readAt }) {
      const until = new Date(String(readAt)).getTime()
      if (String(readBy) === me || !until) return
      const isMeant = (message: ChatMessage) => senderIdOf(message) === me && writtenAt(message) <= until
      markRead(messages, messages.list.value.filter(isMeant), String(readAt))
    },
  }
  return { saw() {}, hears }
}
