import { expect, it } from 'vitest'
import { normalizeIncomingChatMessage } from './incomingChatMessage'

it.each([
  {
    help_request_id: 'r',
    message: { chat_id: 'c', sender: { id: 'u' }, content: 'Еду', created_at: 'now', voice_url: '/v' },
    documentName: 'ОСАГО',
  },
  {
    id: 'm',
    chatId: 'c',
    requestId: 'r',
    sender_id: 'u',
    content: 'Еду',
    createdAt: 'now',
    voiceUrl: '/v',
    document_name: 'ОСАГО',
  },
])('finds the parts of a message by any of their names', event =>
  expect(normalizeIncomingChatMessage(event)).toMatchObject({
    chatId: 'c',
    requestId: 'r',
    senderId: 'u',
    message: {
      sender_id: 'u',
      content: 'Еду',
      createdAt: 'now',
      voice_url: '/v',
      document_name: 'ОСАГО',
    },
  }),
)
