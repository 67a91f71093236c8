import { isPendingLocalMessage, type ChatMessage } from '@/server/device/chatMessages'
import type { ChatMessages } from '../conversation/chat'

/** Marks messages that somebody has read. */
export function markRead(messages: ChatMessages, read: readonly ChatMessage[], readAt: string) {
  for (const message of read) {
    const isMarked = message.is_read && message.status === 'read'
    if (isMarked || isPendingLocalMessage(message)) continue
    messages.change(message.id, { is_read: true, status: 'read', read_at: message.read_at ?? readAt })
  }
}
