import * as v from 'valibot'
import { uuid4 } from '@/lib/defineContract'
import { asRecord } from '@/lib/unknown'
import { mergedFields } from '@/server/api/replies'
import { toTrimmedString } from './forwardTargets'
import t from './forwardTexts'

const UNSENT = ['sending', 'pending', 'queued', 'failed', 'uploading']
const TYPES = ['text', 'image', 'voice', 'video', 'document', 'location', 'sticker']

/** Whether the service has the message, and can send its kind on. */
export function isForwardableMessage(given: unknown): boolean {
  const message = asRecord(given)
  const { is_deleted, is_sending, is_offline, is_failed, is_uploading_media } = message
  return (
    v.is(uuid4, message.id) &&
    ![is_deleted, is_sending, is_offline, is_failed, is_uploading_media].includes(true) &&
    !UNSENT.includes(toTrimmedString(message.status).toLowerCase()) &&
    TYPES.includes(toTrimmedString(message.message_type || message.type || 'text').toLowerCase())
  )
}

/** Says where a forwarded message comes from. */
export function forwardedFromLabel(source: unknown): string {
  if (!source || typeof source !== 'object') return ''
  const { kind, author } = asRecord(source)
  const name = toTrimmedString(asRecord(author).fullName) || t('somebody')
  const isKnown = kind === 'direct' || kind === 'city' || kind === 'global'
  return t(isKnown ? `from.${kind}` : 'from', { author: name })
}

/** The id of the chat that has been created, wherever the reply holds it. */
export function extractChatId(reply: unknown): string | null {
  const { chatId, chat, id } = mergedFields(reply)
  return [chatId, asRecord(chat).id, id].map(toTrimmedString).find(Boolean) ?? null
}
