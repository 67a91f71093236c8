import type { RouteLocationNormalizedLoaded } from 'vue-router'

type Route = Pick<RouteLocationNormalizedLoaded, 'name' | 'params' | 'query'>
type Id = string | number

/** Which chat a notification is about: a city's, the one of everybody, a direct one, or that of a help request. */
interface ChatNotificationPayload {
  chat_type?: string
  chat_id?: Id
  help_request_id?: Id
  request_id?: Id
}

export const normalizeChatNotificationPayload = (payload: unknown) =>
  (payload ?? {}) as ChatNotificationPayload

/** The screen that shows the chat, else the list of all chats. */
export function chatRouteFromNotification(payload: unknown) {
  const { chat_type, chat_id, help_request_id, request_id } = normalizeChatNotificationPayload(payload)
  const directChat = chat_id && `/direct-chat/${encodeURIComponent(chat_id)}`
  const requestId = help_request_id || request_id

  if (chat_type === 'city' && chat_id) return { path: '/city-chats', query: { chat: String(chat_id) } }
  if (chat_type === 'global') return '/global-chat'
  if (chat_type === 'direct' && directChat) return directChat
  if (requestId) return `/chat/${encodeURIComponent(requestId)}`
  return directChat || '/my-chats'
}

type ChatContext =
  | { requestId: string }
  | { chatType: 'global'; chatId: null }
  | { chatType: 'city' | 'direct'; chatId: string }

/** The chat that a screen shows; null when it shows none. */
export function chatContextOfRoute({ name, params, query }: Route): ChatContext | null {
  if (name === 'chat') return { requestId: String(params.requestId || params.id || '') }
  if (name === 'global-chat') return { chatType: 'global', chatId: null }
  if (name === 'direct-chat' && params.chatId) return { chatType: 'direct', chatId: String(params.chatId) }
  if (name === 'city-chats' && query.chat) return { chatType: 'city', chatId: String(query.chat) }
  return null
}

export function isNotificationForRoute(route: Route, payload: unknown): boolean {
  const { chat_type, chat_id, help_request_id, request_id } = normalizeChatNotificationPayload(payload)
  const shown = chatContextOfRoute(route)
  if (!shown) return false
  if ('requestId' in shown) {
    return [help_request_id, request_id].some(id => id && String(id) === shown.requestId)
  }
  if (shown.chatType === 'global') return chat_type === 'global'
  return (shown.chatType === 'direct' || chat_type === 'city') && String(chat_id) === shown.chatId
}

/**
 * Whether the person has this very chat before their eyes. Its screen says so: the open conversation carries its
 * kind, its id, and whether it is live.
 */
export function isChatNotificationSurfaceVisible(route: Route, payload: unknown): boolean {
  if (document.hidden || !isNotificationForRoute(route, payload)) return false
  const shown = chatContextOfRoute(route)!
  const id = 'requestId' in shown ? shown.requestId : shown.chatId
  const surfaces = document.querySelectorAll<HTMLElement>('[data-chat-notification-surface]')
  return [...surfaces].some(surface => {
    const { chatNotificationSurface, chatNotificationId, chatNotificationActive } = surface.dataset
    const { width, height } = surface.getBoundingClientRect()
    return (
      chatNotificationSurface === route.name &&
      chatNotificationId === id &&
      chatNotificationActive === 'true' &&
      width * height > 0 &&
      getComputedStyle(surface).visibility !== 'hidden'
    )
  })
}
