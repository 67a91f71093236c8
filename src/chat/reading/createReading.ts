import { isUnreadBy, type ChatMessage } from '@/server/device/chatMessages'
import { normalizeIncomingChatMessage } from '@/server/live/incomingChatMessage'
import type { Chat, Reading, RoomHandlers } from '../conversation/chat'
import { createGroupMark } from './createGroupMark'
import { createReceipts } from './createReceipts'
import { createTyping } from './createTyping'

/** What is read here and on the other side, and who is writing. */
export function createReading(chat: Chat): Reading {
  const { me, traits } = chat.conversation
  const marksEach = traits.reads === 'each'

  /** In a group `is_read` tells of the others, so there nothing counts as unread. */
  const isUnread = (message: ChatMessage) => marksEach && isUnreadBy(me, message)

  const typing = createTyping(chat)
  const marks = marksEach ? createReceipts(chat, isUnread) : createGroupMark(chat)

  const hears: RoomHandlers = {
    ...typing.hears,
    ...marks.hears,
    newMessage: event => typing.forget(String(normalizeIncomingChatMessage(event).senderId)),
  }
  return { isUnread, saw: marks.saw, typists: typing.typists, hears }
}
