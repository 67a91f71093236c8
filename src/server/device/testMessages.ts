import type { ChatMessage } from './chatMessages'

export const at = (minute: number) => new Date(Date.UTC(2026, 11, 22, 10, minute)).toISOString()

/** A message of Anna's that says its own id, unless told otherwise. */
export const message = (id: string, minute: number, more: ChatMessage = {}): ChatMessage => ({
  id,
  sender_id: 'anna',
  content: id,
  created_at: at(minute),
  ...more,
})

export const ids = (messages: ChatMessage[]) => messages.map(({ id }) => id)
