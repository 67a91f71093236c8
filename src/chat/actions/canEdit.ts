import { isPendingLocalMessage, type ChatMessage } from '@/server/device/chatMessages'
import { messageKind } from '../messageKind'

const EDITABLE_MS = 24 * 60 * 60 * 1000

/** Own texts, for a day. */
export function canEdit(message: ChatMessage, now = Date.now()): boolean {
  const { is_mine, is_deleted, content, createdAt, created_at } = message
  const age = now - new Date((createdAt ?? created_at) as string).getTime()
  return Boolean(
    is_mine &&
    !is_deleted &&
    !isPendingLocalMessage(message) &&
    messageKind(message) === 'text' &&
    String(content ?? '').trim() &&
    age <= EDITABLE_MS,
  )
}
