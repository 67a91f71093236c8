import type { ChatMessage } from '@/server/device/chatMessages'
import { messageKind } from '../messageKind'
import t from './rowTexts'

function shorten(text: unknown, limit: number): string {
  const words = String(text ?? '')
    .replace(/\s+/g, ' ')
    .trim()
  return words.length > limit ? `${words.slice(0, limit - 1).trimEnd()}…` : words
}

/** What readers hear of a message: whose it is, what it says, and how its menu opens. */
export function buildMessageAriaLabel(message: ChatMessage, other: string): string {
  const kind = messageKind(message)
  const medium = kind === 'text' ? t('withoutText') : t(kind)
  const what = shorten(message.content, 120) || shorten(`${medium} ${message.document_name ?? ''}`, 120)
  return [message.is_mine ? t('mine') : other, what, t('menuHint')].join('. ')
}
