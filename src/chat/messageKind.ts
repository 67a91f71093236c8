import { defineTexts } from '@/lib/texts'
import type { ChatMessage } from '@/server/device/chatMessages'

export type MessageKind = 'text' | 'photo' | 'film' | 'voice' | 'document' | 'place' | 'call' | 'system'

/** What a message is, whole or as it is quoted. Each place that tells people about it has its own words. */
export function messageKind(message: ChatMessage): MessageKind {
  const { message_type: type, content, metadata } = message
  if (type === 'system') {
    return metadata?.kind === 'call' || /звонок/i.test(String(content ?? '')) ? 'call' : 'system'
  }
  if (message.voice_url || type === 'voice') return 'voice'
  if (message.video_url || type === 'video') return 'film'
  if (message.image_url || type === 'image') return 'photo'
  if (message.document_url || message.document_name || type === 'document') return 'document'
  // Unset coordinates may come as 0.
  return type === 'location' || (Number(message.latitude) && Number(message.longitude)) ? 'place' : 'text'
}

const t = defineTexts('messagePreview', {
  photo: ['Фото', 'Photo'],
  film: ['Видео', 'Video'],
  voice: ['Голосовое сообщение', 'Voice message'],
  document: ['Файл', 'File'],
  namedDocument: ['Файл: {name}', 'File: {name}'],
  place: ['Геопозиция', 'Location'],
  text: ['Сообщение', 'Message'],
  call: ['Звонок', 'Call'],
  system: ['Сообщение', 'Message'],
})

/** A message in one line: its text, else what it is. */
export function messagePreviewText(message: ChatMessage): string {
  const text = String(message.content ?? '').trim()
  if (text) return text
  const { document_name: name } = message
  return name ? t('namedDocument', { name }) : t(messageKind(message))
}
