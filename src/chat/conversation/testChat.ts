import { computed, ref } from 'vue'
import type { ChatMessage } from '@/server/device/chatMessages'
import { conversationOfTwo } from '../twoPeople/conversationOfTwo'

/** A chat of Anna's with Igor. */
export const conversationOfAnna = (id = 'chat') =>
  conversationOfTwo({
    id,
    me: 'anna',
    learn() {},
    partner: ref({ id: 'igor' }),
    blocked: computed(() => null),
    request: ref(null),
  })

export const at = (minute: number) => new Date(Date.UTC(2026, 11, 22, 10, minute)).toISOString()

/** A message of Anna's that says its own id, unless told otherwise. */
export const message = (id: string, minute: number, more: ChatMessage = {}): ChatMessage => ({
  id,
  sender_id: 'anna',
  content: id,
  created_at: at(minute),
  ...more,
})

export const ids = (messages: readonly ChatMessage[]) => messages.map(({ id }) => id)
