import { expect, it } from 'vitest'
import { buildChatCacheKey } from './chatCacheKey'

const key = (accountId: unknown, chatId: unknown, chatKind = 'city') =>
  buildChatCacheKey({ accountId, chatKind: chatKind as 'city', chatId })

it('names a chat of an account, whatever its ids hold', () => {
  expect(key(42, 'a:b')).toBe('chat-cache:v2:42:city:a%3Ab')
  expect(key(0, ' 7 ', ' direct ')).toBe('chat-cache:v2:0:direct:7')
  expect(key(1, 'x'.repeat(512))).toContain('x')
})

it.each([
  [null, null, 'city', 'Account id is required'],
  [1, ' ', 'city', 'Chat id is required'],
  [1, 'x'.repeat(513), 'city', 'Chat id is required'],
  [1, 1, 'request', 'Unsupported chat cache kind'],
])('refuses account %o, chat %o of kind %s', (account, chat, kind, message) =>
  expect(() => key(account, chat, kind)).toThrow(new TypeError(message)),
)
