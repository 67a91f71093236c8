import { parseTime, type ChatMessage } from '@/server/device/chatMessages'

/**
 * When the partner was last in the chat, in milliseconds; 0 is never. Only the beginning of a visit is told: whoever has
 * read or written since was still there. What is still to come by a slow clock counts as now.
 */
export function lastHere(visit: string | null, messages: readonly ChatMessage[], now: number): number {
  const signs = messages
    .slice(-50)
    .map(({ is_mine, message_type, read_at, createdAt }) =>
      is_mine ? read_at : message_type !== 'system' && createdAt,
    )
  return Math.min(now, Math.max(...[visit, ...signs].map(time => parseTime(time) || 0)))
}
