/*
 * Gives chat replies other field names, fewer fields around the content, or another place for what
 * is pinned.
 */
import { asRecord } from '../../../src/lib/unknown'
import { asText, bare, renamed, without, wrapped, type Form, type Forms } from './forms'

const messages = renamed({ created_at: 'createdAt', sender_id: 'senderId' })
const files = renamed({ voice_url: 'voiceUrl', image_url: 'imageUrl', document_name: 'documentName' })
/**
 * This applies at every depth, so a `data` inside a message is renamed as well.
 */
const inMessages = renamed({ data: 'messages' })

/** What is pinned in a room stands beside it. */
const pinnedBeside: Form = reply => {
  const { data, ...rest } = asRecord(reply)
  const { chat, ...page } = asRecord(data)
  // The two pinned fields leave the room here and return one level higher, next to `chat`; the
  // room's other fields stay in it.
  const { pinnedMessageId, pinnedMessage, ...room } = asRecord(chat)
  return { ...rest, data: { ...page, chat: room, pinnedMessageId, pinnedMessage } }
}

/** Only words for people tell that it is saved. */
const saved: Form = () => ({ success: true, message: 'Сообщение изменено' })

export const chatsForms: Forms = {
  'GET /chats/my': [bare, asText('unread_count')],
  'GET /chats/direct': [bare, files, asText('unread_count')],
  'GET /global-chats/my-chats': [bare],
  'GET /chats/unread-count': [bare],
  'GET /chats/forward-targets': [bare],
  'GET /chats/*/messages': [without('success', 'hasMore', 'nextCursor'), messages, inMessages],
  'GET /chats/*/search': [messages, inMessages],
  'GET /chats/*/messages/*/context': [bare, messages],
  'PUT /chats/messages/*': [saved],
  'POST /chats/messages/*/reaction': [wrapped],
  'PUT /chats/*/pinned-message': [wrapped],
  'GET /city-chats/*/messages': [pinnedBeside],
}
