import { isUnreadBy, type ChatMessage } from '@/server/device/chatMessages'
import { normalizeIncomingChatMessage } from '@/server/live/incomingChatMessage'
import type { Chat, ChatReading, RoomHandlers } from '../conversation/chat'
import { createGroupReadReceipts } from './createGroupReadReceipts'
import { createReadReceipts } from './createReadReceipts'
import { createTypists } from './createTypists'

/** What is read here and on the other side, and who is writing. */
export function createReading(chat: Chat): ChatReading {
  const { me, traits, live } = chat.conversation
  const marksEach = traits.reads === 'each'

  /** In a group `is_read` tells of the others, so there nothing counts as unread. */
  const isUnread = (message: ChatMessage) => marksEach && isUnreadBy(me, message)

  const { typists, remember, forget } = createTypists()
  const [startsTyping, stopsTyping] = live.typing
  const receipts = marksEach ? createReadReceipts(chat, isUnread) : createGroupReadReceipts(chat)

  const hears: RoomHandlers = {
    [startsTyping]({ userId }) {
      if (userId !== me) remember(String(userId))
    },
    [stopsTyping]: ({ userId }) => forget(String(userId)),
    ...receipts.hears,
    newMessage: event => forget(String(normalizeIncomingChatMessage(event).senderId)),
  }
  return { isUnread, saw: receipts.saw, typists, hears }
}
