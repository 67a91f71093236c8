import { buildChatCacheKey } from '../conversation/chatCacheKey'
import type { Conversation, Traits } from '../conversation/conversation'
import { parseCityChatHistory, parseGlobalChatHistory, type GroupRoom } from './groupContracts'
import t from './groupTexts'

type OfTheRoom = Pick<Conversation, 'me' | 'learn' | 'blocked'> & { room: GroupRoom }

/** In what all rooms of many differ from a chat of two. */
const ofMany = {
  reads: 'upTo',
  leavesWhenHidden: false,
  asksForMissed: false,
  tellsDelivery: false,
  quickPhrases: null,
  sendsDocumentsAtOnce: false,
  showsUnread: false,
  marksText: false,
  showsSenders: true,
  returnsRefusedUpload: true,
  forwards: true,
} satisfies Partial<Traits>

/** The room of a city's drivers, as a conversation among others. */
export const conversationOfCity = ({ room, ...chat }: OfTheRoom): Conversation => ({
  ...chat,
  id: room.id,
  kind: 'city',
  scope: buildChatCacheKey({ accountId: chat.me, chatKind: 'city', chatId: room.id }),
  path: 'city-chats',
  live: { prefix: 'city_chat', idField: 'cityChatId', typing: ['userTyping', 'userStoppedTyping'] },
  destination: { chatType: 'city', chatId: `city_${room.id}`, cityChatId: room.id },
  readPage: reply => parseCityChatHistory(reply, room.id),
  sharedPage: `/city-chats?chat=${room.id}`,
  traits: {
    ...ofMany,
    rowId: 'city-message-',
    place: { text: () => '', accuracy: 'location_accuracy', waits: false },
    relativeTimes: false,
    searchTitle: () => t('city.searchInNamed', { city: room.city_name! }),
  },
})

/** The room of everybody. The device keeps it under one name, whatever id the service gives it. */
export const conversationOfEverybody = ({ room, ...chat }: OfTheRoom): Conversation => ({
  ...chat,
  id: room.id,
  kind: 'global',
  scope: buildChatCacheKey({ accountId: chat.me, chatKind: 'global', chatId: 'global' }),
  path: 'global-chats',
  live: { prefix: 'global_chat', idField: 'globalChatId', typing: ['typing', 'stopTyping'] },
  destination: { chatType: 'global', chatId: 'global', globalChatId: room.id },
  readPage: reply => parseGlobalChatHistory(reply, room.id),
  sharedPage: '/global-chat',
  traits: {
    ...ofMany,
    rowId: 'global-message-',
    place: { text: () => '📍 Моя геопозиция', accuracy: 'location_accuracy', waits: false },
    relativeTimes: true,
    searchTitle: () => t('global.searchIn'),
  },
})
