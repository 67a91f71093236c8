import type { OutboxItem } from '@/server/device/offlineQueue'
import { buildChatCacheKey } from '../conversation/chatCacheKey'

/** Which chat a message belongs to. */
export type Destination = Partial<Pick<OutboxItem, 'chatType' | 'chatId' | 'cityChatId' | 'globalChatId'>>

const ROOMS = {
  direct: ['chats', 'chatId'],
  city: ['city-chats', 'cityChatId'],
  global: ['global-chats', 'globalChatId'],
} as const

/** As the addresses of the service name it. */
export function chatPathAndId({ chatType = 'direct', ...ids }: Destination) {
  const [path, id] = ROOMS[chatType]
  return { path, id: String(ids[id] ?? '') }
}

export function isSameOutboxDestination(one: Destination, other: Destination): boolean {
  const [chat, otherChat] = [chatPathAndId(one), chatPathAndId(other)]
  return chat.path === otherChat.path && chat.id === otherChat.id
}

/** Under which the device keeps the messages of the chat. */
export const cacheKeyOf = (item: Destination & Pick<OutboxItem, 'ownerUserId' | 'chatType'>): string =>
  buildChatCacheKey({
    accountId: item.ownerUserId,
    chatKind: item.chatType,
    chatId: item.chatType === 'global' ? 'global' : chatPathAndId(item).id,
  })
