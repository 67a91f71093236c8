import { isPendingLocalMessage, type ChatMessage } from '@/server/device/chatMessages'
import type { Messages } from '../conversation/chat'

/** Marks those of the listed messages that somebody has read. */
export function markRead(messages: Messages, readAt: string, isMeant: (message: ChatMessage) => boolean) {
  for (const message of messages.list.value) {
    const isMarked = message.is_read && message.status === 'read'
    if (isMarked || isPendingLocalMessage(message) || !isMeant(message)) continue
    messages.change(message.id, { is_read: true, status: 'read', read_at: message.read_at ?? readAt })
  }
}
