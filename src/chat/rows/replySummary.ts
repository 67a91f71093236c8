import type { QuotedMessage } from '@/server/device/chatMessages'
import { messageKind } from '../messageKind'
import t from './rowTexts'

/** What a quoted message says, in short. */
export function replySummary(reply: QuotedMessage, limit = 90): string {
  if (reply.is_deleted) return t('deleted')
  const text = String(reply.content ?? '').trim()
  if (text) return text.length > limit ? `${text.slice(0, limit)}…` : text
  return t(messageKind(reply))
}
