import { formatDate } from '@/lib/formatDate'
import frameTexts from '../../frame/frameTexts'
import { truncateUserText } from '../../frame/inShort'
import type { AdminChat, AdminChatMessage } from './chatReplies'
import t from './chatTexts'

/* A chat and its messages in words, on the screen and in a file. */

export const chatTitle = ({ request_description }: AdminChat) => request_description ?? t('chats.untitled')

export const senderName = ({ sender_name }: AdminChatMessage) => sender_name ?? t('messages.unknownSender')

/** What stands for a message without text. */
export function attachmentLabel(message: AdminChatMessage): string {
  const { image_url, video_url, voice_url, document_url, document_name, place } = message
  if (image_url) return t('attachments.image')
  if (video_url) return t('attachments.video')
  if (voice_url) return t('attachments.voice')
  if (document_url) return t('attachments.document', { name: document_name ?? t('attachments.file') })
  return t(place ? 'attachments.location' : 'attachments.empty')
}

export const messageText = (message: AdminChatMessage) => message.content || attachmentLabel(message)

/** By what a message is known when operators are asked about it. */
export const moderationMessageLabel = (message: AdminChatMessage) =>
  truncateUserText(message.content.trim() || attachmentLabel(message))

export function messageTime({ created_at }: AdminChatMessage): string {
  const moment = Date.parse(created_at ?? '')
  return isNaN(moment)
    ? frameTexts('unknownDate')
    : formatDate(moment, { dateStyle: 'short', timeStyle: 'medium' })
}
