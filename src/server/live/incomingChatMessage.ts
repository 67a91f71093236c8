import { asRecord } from '@/lib/unknown'
import { senderIdOf, type ChatMessage, type UploadedMedia } from '../device/chatMessages'
import { helpRequestIdOf } from './events'

const textOf = (...values: unknown[]) => values.find(Boolean) as string | undefined

const FILES = {
  voice_url: 'voiceUrl',
  image_url: 'imageUrl',
  video_url: 'videoUrl',
  document_url: 'documentUrl',
  document_name: 'documentName',
}
/** What came with a message, from the first of these records that has it. */
export const filesOf = (...records: Record<string, unknown>[]): UploadedMedia =>
  Object.fromEntries(
    Object.entries(FILES).map(([name, otherName]) => [
      name,
      textOf(...records.flatMap(record => [record[name], record[otherName]])),
    ]),
  )

/** A new message as its event brings it. Events of different age name its parts differently. */
export function normalizeIncomingChatMessage(event: unknown) {
  const told = asRecord(event)
  const written: ChatMessage = asRecord(told.message ?? told)
  const senderId = senderIdOf(written) ?? senderIdOf(told)
  const message: ChatMessage = {
    ...written,
    sender_id: senderId,
    content: textOf(written.content, told.content) ?? '',
    createdAt:
      textOf(written.createdAt, written.created_at, told.createdAt, told.created_at) ??
      new Date().toISOString(),
    ...filesOf(written, told),
  }
  return {
    chatId: textOf(
      told.chatId,
      told.chat_id,
      told.cityChatId,
      told.globalChatId,
      written.chat_id,
      written.chatId,
    ),
    /** Of the request that the chat is about, if it is about one. The event's own id would be that of the message. */
    requestId: helpRequestIdOf({ ...told, id: null }),
    senderId,
    message,
  }
}
