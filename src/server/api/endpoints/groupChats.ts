import { body, query, type Abortable, type RequestOptions } from '../requestOptions'
import { DELETE, GET, POST, PUT } from '../send'

/** The chats of a city, and the one of everybody. */
export const groupChatsApi = {
  getCities: (params?: { limit?: number }, options?: Abortable) =>
    GET`/city-chats/cities`(query(params), options),
  joinCityChat: (city: { cityId: number; cityName: string; region?: string | null }, options?: Abortable) =>
    POST`/city-chats/join`(body(city), options),
  leaveCityChat: (cityChatId: string) => POST`/city-chats/${cityChatId}/leave`(),
  getMyCityChats: (options?: RequestOptions) => GET`/city-chats/my-chats`(options),
  setCityChatMuted: (cityChatId: string, muted: boolean, options?: Abortable) =>
    PUT`/city-chats/${cityChatId}/notifications`(body({ muted }), options),

  joinGlobalChat: (options?: Abortable) => POST`/global-chats/join`(options),
  getMyGlobalChats: (options?: RequestOptions) => GET`/global-chats/my-chats`(options),
  setGlobalChatMuted: (globalChatId: string, muted: boolean) =>
    PUT`/global-chats/${globalChatId}/notifications`(body({ muted })),

  // Offered by the service, but used by no screen:
  leaveGlobalChat: (globalChatId: string) => DELETE`/global-chats/${globalChatId}/leave`(),
}
