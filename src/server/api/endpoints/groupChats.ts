import { body, query, type Abortable } from '../requestOptions'
import { DELETE, GET, POST, PUT } from '../send'
import type { MessagePage } from './chats'

/** The chats of a city, and the one of everybody. */
export const groupChatEndpoints = {
  getCities: (params?: { limit?: number }, options?: Abortable) =>
    GET`/city-chats/cities`(query(params), options),
  joinCityChat: (city: { cityId: string; cityName: string; region?: string | null }, options?: Abortable) =>
    POST`/city-chats/join`(body(city), options),
  leaveCityChat: (cityChatId: string) => POST`/city-chats/${cityChatId}/leave`(),
  getMyCityChats: (options?: Abortable) => GET`/city-chats/my-chats`(options),
  getCityChatMessages: (cityChatId: string, page?: MessagePage, options?: Abortable) =>
    GET`/city-chats/${cityChatId}/messages`(query(page), options),
  getCityChatMessageContext: (cityChatId: string, messageId: string, limit = 20) =>
    GET`/city-chats/${cityChatId}/messages/${messageId}/context`(query({ limit })),
  searchCityChatMessages: (cityChatId: string, q: string, limit = 50) =>
    GET`/city-chats/${cityChatId}/search`(query({ q, limit })),
  sendCityChatMessage: (cityChatId: string, content: string) =>
    POST`/city-chats/${cityChatId}/messages`(body({ content })),
  editCityChatMessage: (messageId: string, content: string) =>
    PUT`/city-chats/messages/${messageId}`(body({ content })),
  toggleCityChatReaction: (messageId: string, emoji: string) =>
    POST`/city-chats/messages/${messageId}/reaction`(body({ emoji })),
  markCityChatRead: (cityChatId: string, messageId: string) =>
    POST`/city-chats/${cityChatId}/read`(body({ messageId })),
  setCityChatPinnedMessage: (cityChatId: string, messageId: string | null) =>
    PUT`/city-chats/${cityChatId}/pinned-message`(body({ messageId })),
  setCityChatMuted: (cityChatId: string, muted: boolean, options?: Abortable) =>
    PUT`/city-chats/${cityChatId}/notifications`(body({ muted }), options),

  joinGlobalChat: () => POST`/global-chats/join`(),
  leaveGlobalChat: (globalChatId: string) => DELETE`/global-chats/${globalChatId}/leave`(),
  getMyGlobalChats: () => GET`/global-chats/my-chats`(),
  getGlobalChatMessages: (globalChatId: string, page?: MessagePage, options?: Abortable) =>
    GET`/global-chats/${globalChatId}/messages`(query(page), options),
  getGlobalChatMessageContext: (globalChatId: string, messageId: string, limit = 20) =>
    GET`/global-chats/${globalChatId}/messages/${messageId}/context`(query({ limit })),
  searchGlobalChatMessages: (globalChatId: string, q: string, limit = 50) =>
    GET`/global-chats/${globalChatId}/search`(query({ q, limit })),
  sendGlobalChatMessage: (globalChatId: string, content: string) =>
    POST`/global-chats/${globalChatId}/messages`(body({ content })),
  editGlobalChatMessage: (messageId: string, content: string) =>
    PUT`/global-chats/messages/${messageId}`(body({ content })),
  toggleGlobalChatReaction: (messageId: string, emoji: string) =>
    POST`/global-chats/messages/${messageId}/reaction`(body({ emoji })),
  markGlobalChatRead: (globalChatId: string, messageId: string) =>
    POST`/global-chats/${globalChatId}/read`(body({ messageId })),
  setGlobalChatPinnedMessage: (globalChatId: string, messageId: string | null) =>
    PUT`/global-chats/${globalChatId}/pinned-message`(body({ messageId })),
  setGlobalChatMuted: (globalChatId: string, muted: boolean) =>
    PUT`/global-chats/${globalChatId}/notifications`(body({ muted })),
}
