import type { ChatMessage, QuotedMessage } from '@/server/device/chatMessages'
import type { OutboxItem } from '@/server/device/offlineQueue'
import t from '../chatTexts'
import type { OutboxStep } from './outboxSteps'

/** An unsent message as the list shows it. `preview` leads to its medium on this device. */
export function rowOf(
  item: OutboxItem,
  preview: string | null,
  phase: OutboxStep['phase'],
  progress: number,
): ChatMessage {
  const { attachment } = item
  const isUploading = phase === 'uploading'
  return {
    id: item.tempId,
    client_msg_id: item.clientMsgId,
    sender_id: item.ownerUserId,
    content: item.content,
    reply_to_id: item.reply_to_id,
    reply_to: item.reply_to,
    createdAt: item.createdAt,
    ...item.uploadedMedia,
    ...(attachment && mediaOf(attachment, preview)),
    is_sending: isUploading || phase === 'sending',
    is_uploading_media: isUploading,
    is_upload_cancelable: isUploading,
    upload_progress: progress,
    is_queued: phase === 'queued' || phase === 'retry',
    is_failed: phase === 'failed',
    // Why nobody can write here any more is told by the chat itself.
    _outbox_last_error: attachment && item.lastError,
  }
}

/** What is shown of the message that another one answers, and what it takes to answer it once more. */
export const toQuotedMessage = ({
  id,
  content,
  is_mine,
  sender,
  ...message
}: ChatMessage): QuotedMessage => ({
  id: String(id),
  content: String(content ?? ''),
  is_mine,
  sender,
  sender_name: is_mine ? t('you') : sender?.full_name,
  createdAt: message.createdAt,
  message_type: message.message_type,
  image_url: message.image_url,
  video_url: message.video_url,
  voice_url: message.voice_url,
  document_url: message.document_url,
})

function mediaOf(attachment: NonNullable<OutboxItem['attachment']>, preview: string | null): ChatMessage {
  const { kind, name, size, mime, duration, thumbnailDataUrl } = attachment
  return {
    message_type: kind,
    ...{
      image: { image_url: preview },
      video: { video_url: preview, video_thumbnail: thumbnailDataUrl, video_duration: duration },
      voice: { voice_url: preview, voice_duration: duration },
      document: { document_name: name, document_size: size, document_mimetype: mime },
    }[kind],
  }
}
