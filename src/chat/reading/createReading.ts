import { ref } from 'vue'
import type { Chat, Reading } from '../conversation/chat'

/** What is read here and on the other side, and who is writing. */
export function createReading(_chat: Pick<Chat, 'conversation' | 'messages'>): Reading {
  return {
    isUnread: message => !message.is_mine && !message.is_read && message.message_type !== 'system',
    saw() {},
    typists: ref([]),
    hears: {},
  }
}
