import type { ChatKind } from './chat'

// What is kept beside the chats and their messages.

/** How far a member of a group has read: the time of the newest message they have seen. */
export interface GroupRead {
  chat_id: string
  user_id: string
  read_at: string
}

/** What somebody asked to send on, so that a repetition is known. */
export interface Forwarding {
  sourceKind: ChatKind
  sourceChatId: string
  messageId: string
  targetKind: ChatKind
  targetChatId: string
  operationId: string
  /** The message that has come of it. */
  forwardedId: string
}

/** A sentence to send with one press; those of the service belong to nobody. */
export interface QuickMessage {
  id: string
  user_id: string | null
  role: 'driver' | 'helper'
  message_text: string
  icon: string
}
