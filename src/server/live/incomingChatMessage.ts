import { asRecord } from '@/lib/unknown'

const textOf = (...values: unknown[]) => values.find(Boolean) as string | undefined

/** A new message as its event brings it. Events of different age name its parts differently. */
export function normalizeIncomingChatMessage(event: unknown) {
  const told = asRecord(event)
  const message = asRecord(told.message ?? told)
  const attached = (snakeCase: string, camelCase: string) =>
    textOf(message[snakeCase], told[snakeCase], told[camelCase])

  return {
    chatId: textOf(told.chatId, told.chat_id, message.chat_id, message.chatId),
    message,
    senderId: textOf(
      message.sender_id,
      message.senderId,
      asRecord(message.sender).id,
      told.sender_id,
      told.senderId,
    ),
    content: textOf(message.content, told.content) ?? '',
    createdAt:
      textOf(message.createdAt, message.created_at, told.createdAt, told.created_at) ??
      new Date().toISOString(),
    voiceUrl: attached('voice_url', 'voiceUrl'),
    imageUrl: attached('image_url', 'imageUrl'),
    videoUrl: attached('video_url', 'videoUrl'),
    documentUrl: attached('document_url', 'documentUrl'),
    documentName: attached('document_name', 'documentName'),
  }
}
