import { parseTime, type ChatMessage } from '@/server/device/chatMessages'

/**
 * When the partner was last in the chat, in milliseconds; 0 is never. Only the beginning of a visit is told: whoever has
 * read or written since was still there.
 */
export function lastHere(visit: string | null, messages: readonly ChatMessage[]): number {
  const signs = messages
    .slice(-50)
    .map(({ is_mine, message_type, read_at, createdAt }) =>
      is_mine ? read_at : message_type !== 'system' && createdAt,
    )
  return Math.max(...[visit, ...signs].map(time => parseTime(time) || 0))
}
