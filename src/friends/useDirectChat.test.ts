import { expect, it } from 'vitest'
import { readDirectChatId } from './useDirectChat'

const chatId = '00000000-0000-4000-8000-000000000001'

it('finds the chat with somebody also in a reply that says no more, but never takes that with somebody else', () => {
  expect(readDirectChatId({ chatId }, 'igor')).toBe(chatId)
  expect(readDirectChatId({ success: true, chatId, otherUser: { id: 'igor' } }, 'igor')).toBe(chatId)
  expect(() => readDirectChatId({ success: true, chatId, otherUser: { id: 'olga' } }, 'igor')).toThrow(
    'otherUser.id',
  )
})
