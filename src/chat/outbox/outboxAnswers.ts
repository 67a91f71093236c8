import { codedError } from '@/lib/codedError'
import { defineTexts } from '@/lib/texts'
import { asRecord, isRecord } from '@/lib/unknown'
import { refusalIn } from '@/server/api/replies'
import { isCanceledRequestError, isRetryableStatus, statusOf } from '@/server/api/requestErrors'
import type { ChatMessage } from '@/server/device/chatMessages'
import type { QueuedAttachment } from '@/server/device/offlineQueue'

const t = defineTexts('chat.outbox', {
  rejected: ['Сервер отклонил сообщение', 'The service rejected the message'],
  incomplete: [
    'Сервер вернул неподтверждённый результат отправки',
    'The service did not confirm that the message was sent',
  ],
  unnamed: [
    'Сервер не подтвердил сохранённое сообщение',
    'The service did not confirm that it saved the message',
  ],
  unidentified: [
    'Сервер не подтвердил идентификатор отправленного сообщения',
    'The service did not confirm which message was sent',
  ],
  mistaken: ['Сервер вернул подтверждение другого сообщения', 'The service confirmed a different message'],
  image: ['Сервер не сохранил изображение', 'The service did not save the picture'],
  video: ['Сервер не сохранил видео', 'The service did not save the video'],
  document: ['Сервер не сохранил документ', 'The service did not save the document'],
  voice: ['Сервер не сохранил голосовое сообщение', 'The service did not save the voice message'],
  gone: ['Файл на устройстве удалён или изменён', 'The file on this device was deleted or changed'],
})

const text = (value: unknown) => String(value ?? '').trim()

/** The stored message of a reply. Only one that carries the id which the message was sent under confirms it. */
export function checkChatMessageResult(reply: unknown, clientMsgId: string): ChatMessage {
  const { success, data } = asRecord(reply)
  const fail = (code: string, words: string, retryable: boolean) =>
    codedError(code, words, { retryable, userMessage: words })

  const refusal = refusalIn(reply)
  if (refusal) throw fail('CHAT_MESSAGE_REJECTED', text(refusal.message) || t('rejected'), false)
  const missing =
    (success !== true && t('incomplete')) ||
    ((!isRecord(data) || !text(data.id)) && t('unnamed')) ||
    (!text(asRecord(data).client_msg_id) && t('unidentified'))
  if (missing) throw fail('CHAT_MESSAGE_RESULT_INCOMPLETE', missing, true)
  const stored = data as ChatMessage
  if (text(stored.client_msg_id) !== clientMsgId)
    throw fail('CHAT_MESSAGE_IDENTITY_MISMATCH', t('mistaken'), false)
  return stored
}

/**
 * To a browser, sending a file that is gone or was changed since it was chosen looks like a lost connection. The first time
 * it may be one that lies in a cloud, or that an iPhone has stored and fails to read.
 */
export async function assertReadable(file: Blob, isSecondTime: boolean) {
  await file
    .slice(0, 1)
    .arrayBuffer()
    .catch(() => {
      throw codedError('CHAT_UPLOAD_GONE', t('gone'), { retryable: !isSecondTime, userMessage: t('gone') })
    })
}

/** Where the service has put the medium. */
export function checkChatUploadResult(reply: unknown, kind: QueuedAttachment['kind']): string {
  const { success, [`${kind}_url`]: url } = asRecord(reply)
  if (success === true && text(url)) return text(url)
  throw codedError('CHAT_UPLOAD_REJECTED', t(kind), { retryable: false, userMessage: t(kind) })
}

/** Whether the same message may be taken another time. */
export function isRetryableOutboxError(error: unknown): boolean {
  if (isCanceledRequestError(error) || asRecord(error).retryable === false) return false
  const status = statusOf(error)
  return isRetryableStatus(status) || [401, 409].includes(status)
}
