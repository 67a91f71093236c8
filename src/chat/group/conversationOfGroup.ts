import { computed, ref } from 'vue'
import chatTexts from '../chatTexts'
import { buildChatCacheKey } from '../conversation/chatCacheKey'
import type { Conversation, ConversationTraits } from '../conversation/conversation'
import { parseCityChatHistory, parseGlobalChatHistory, type GroupRoom } from './groupContracts'
import t from './groupTexts'

type OfTheRoom = Pick<Conversation, 'me' | 'learn' | 'blocked'> & { room: GroupRoom }

/** In what all rooms of many differ from a chat of two. */
const ofMany = {
  reads: 'upTo',
  leavesWhenHidden: false,
  asksForMissed: false,
  newestOffset: 0,
  tellsDelivery: false,
  quickPhrases: null,
  sendsDocumentsAtOnce: false,
  marksText: false,
  recordsBySpace: true,
  writesDownVoices: false,
  showsSenders: true,
  returnsRefusedUpload: true,
  confirms: null,
  forwards: true,
} satisfies Partial<ConversationTraits>

/** Whoever comes by gets every position that there is, and at once. */
const place = { accuracy: 'location_accuracy', isExact: false, waits: false } as const

/** By the status with which the service refuses the history of a city's room. */
const CLOSED = { 403: 'city.accessDenied', 404: 'city.notFound' } as const

/** The room of a city's drivers, as a conversation among others. */
export const conversationOfCity = ({ room, blocked, ...chat }: OfTheRoom): Conversation => {
  const refusal: Conversation['refusal'] = ref(null)
  return {
    ...chat,
    refusal,
    blocked: computed(() =>
      refusal.value
        ? { title: chatTexts('closed'), text: t(CLOSED[refusal.value]), isGone: true }
        : blocked.value,
    ),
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
      place: { ...place, text: () => '' },
      relativeTimes: false,
      searchTitle: () => t('city.searchInNamed', { city: room.city_name! }),
    },
  }
}

/** The room of everybody. The device keeps it under one name, whatever id the service gives it. */
export const conversationOfEverybody = ({ room, ...chat }: OfTheRoom): Conversation => ({
  ...chat,
  refusal: ref(null),
  id: room.id,
  kind: 'global',
  scope: buildChatCacheKey({ accountId: chat.me, chatKind: 'global', chatId: 'global' }),
  path: 'global-chats',
  live: {
    prefix: 'global_chat',
    idField: 'globalChatId',
    typing: ['typing', 'stopTyping'],
    isOnlyRoom: true,
  },
  destination: { chatType: 'global', chatId: 'global', globalChatId: room.id },
  readPage: reply => parseGlobalChatHistory(reply, room.id),
  sharedPage: '/global-chat',
  traits: {
    ...ofMany,
    rowId: 'global-message-',
    recordsBySpace: false,
    confirms: 'deletions',
    place: { ...place, text: () => '📍 Моя геопозиция' },
    relativeTimes: true,
    searchTitle: () => t('global.searchIn'),
  },
})
