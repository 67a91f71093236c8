import type { ChatKind, DirectChat, GroupChat } from './chat'
import type { Message } from './messages/message'

/** How far a member of a group has read: the time of the newest message they have seen. */
interface GroupRead {
  chat_id: string
  user_id: string
  read_at: string
}

/** What somebody asked to send on, so that a repetition is known. */
interface Forwarding {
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

/** All that the service knows of the chats. */
export const emptyChats = () => ({
  chats: new Map<string, DirectChat>(),
  groupChats: new Map<string, GroupChat>(),
  /** By chat and member. */
  groupReads: new Map<string, GroupRead>(),
  messages: new Map<string, Message>(),
  /** By person and operation. */
  forwardings: new Map<string, Forwarding>(),
  quickMessages: [] as QuickMessage[],
  /** When somebody asked what a voice message says, by its id: milliseconds since 1970. */
  transcripts: new Map<string, { asked_at: number }>(),
})
