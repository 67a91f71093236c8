import { computed, ref } from 'vue'
import { buildChatCacheKey } from '../conversation/chatCacheKey'
import type { Conversation, Traits } from '../conversation/conversation'
import { parseCityChatHistory, parseGlobalChatHistory, type GroupRoom } from './groupContracts'
import t from './groupTexts'

type OfTheRoom = Pick<Conversation, 'me' | 'learn' | 'blocked'> & {
  room: GroupRoom
  /** Hears that the person is no longer in the room, which nobody else may have told. */
  onRefused(): void
}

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
  writesDownVoices: false,
  showsSenders: true,
  returnsRefusedUpload: true,
  confirmsDeletion: false,
  forwards: true,
} satisfies Partial<Traits>

/** Whoever comes by gets every position that there is, and at once. */
const place = { accuracy: 'location_accuracy', isExact: false, waits: false } as const

/** By the status with which the service refuses the history of a city's room. */
const CLOSED = { 403: 'city.accessDenied', 404: 'city.notFound' } as const

/** The room of a city's drivers, as a conversation among others. */
export const conversationOfCity = ({ room, onRefused, ...chat }: OfTheRoom): Conversation => ({
  ...chat,
  ...untilRefused({ ...chat, onRefused }),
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
})

/** Nobody writes in a room that the service doesn't show them; the reason stands in place of the messages. */
function untilRefused({ blocked, learn, onRefused }: Omit<OfTheRoom, 'room' | 'me'>) {
  const isRefused = ref(false)
  return {
    blocked: computed(() => (isRefused.value ? { title: '', text: '' } : blocked.value)),
    refuse(status: number) {
      isRefused.value = true
      onRefused()
      return t(CLOSED[status as keyof typeof CLOSED])
    },
    learn(record: unknown) {
      isRefused.value = false
      learn(record)
    },
  }
}

/** The room of everybody. The device keeps it under one name, whatever id the service gives it. */
export const conversationOfEverybody = ({ room, ...chat }: Omit<OfTheRoom, 'onRefused'>): Conversation => ({
  ...chat,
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
    confirmsDeletion: true,
    place: { ...place, text: () => '📍 Моя геопозиция' },
    relativeTimes: true,
    searchTitle: () => t('global.searchIn'),
  },
})
