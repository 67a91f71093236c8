import type { Conversation } from './conversation'

const KINDS = ['direct', 'city', 'global']

function required(value: unknown, name: string): string {
  const text = String(value ?? '').trim()
  if (!text || text.length > 512) throw new TypeError(`${name} is required`)
  return encodeURIComponent(text)
}

/** Under which a device keeps the messages of a chat, so that two accounts on it never mix. */
export function buildChatCacheKey(chat: {
  accountId: unknown
  chatKind: Conversation['kind']
  chatId: unknown
}): string {
  const kind = String(chat.chatKind ?? '').trim()
  if (!KINDS.includes(kind)) throw new TypeError('Unsupported chat cache kind')
  return [
    'chat-cache:v2',
    required(chat.accountId, 'Account id'),
    kind,
    required(chat.chatId, 'Chat id'),
  ].join(':')
}
