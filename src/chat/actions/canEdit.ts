import { isPendingLocalMessage, writtenAt, type ChatMessage } from '@/server/device/chatMessages'
import { messageKind } from '../messageKind'

const EDITABLE_MS = 24 * 60 * 60 * 1000

/** Own texts, for a day. */
export function canEdit(message: ChatMessage): boolean {
  const { is_mine, is_deleted, content } = message
  return Boolean(
    is_mine &&
    !is_deleted &&
    !isPendingLocalMessage(message) &&
    messageKind(message) === 'text' &&
    String(content ?? '').trim() &&
    Date.now() - writtenAt(message) <= EDITABLE_MS,
  )
}
