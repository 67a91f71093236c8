import { expect, it } from 'vitest'
import { normalizeIncomingChatMessage } from './incomingChatMessage'

it.each([
  {
    message: { chat_id: 'c', sender: { id: 'u' }, content: 'Еду', created_at: 'now', voice_url: '/v' },
    documentName: 'ОСАГО',
  },
  { chatId: 'c', sender_id: 'u', content: 'Еду', createdAt: 'now', voiceUrl: '/v', document_name: 'ОСАГО' },
])('finds the parts of a message by any of their names', event =>
  expect(normalizeIncomingChatMessage(event)).toMatchObject({
    chatId: 'c',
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
