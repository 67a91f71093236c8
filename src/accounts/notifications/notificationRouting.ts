import { readPushData } from '@/shell/back/pushTarget'
import { chatRouteFromNotification } from '@/shell/notices/chatNotifications'
import type { AppNotification } from './notificationList'

const notificationData = ({ data }: AppNotification) => readPushData(data)

/** The screen, with the first id that the notification gives; null when it gives none. */
type Way = (ids: { request: string; chat: string; caller: string; sender: string }) => string | null
const responses: Way = ({ request }) => request && `/responses/${request}`
const requestChat: Way = ({ request }) => request && `/chat/${request}`
/** That screen takes the id of the chat, too. */
const anyChat: Way = ({ request, chat }) => (request || chat) && `/chat/${request || chat}`
const directChat: Way = ({ chat }) => chat && `/direct-chat/${chat}`
const caller: Way = ids => directChat(ids) || (ids.caller && `/user/${ids.caller}`)
/** Who calls for help without a request stands on no map, and waits for a call or a message. */
const sender: Way = ids => ids.sender && `/user/${ids.sender}`

/**
 * Where the types lead: the way to the one thing they speak of, else the screen with all of its kind. Any other type
 * leads to its request or chat.
 */
const TARGETS: [types: string, otherwise: string, way?: Way][] = [
  ['friend_request friend_accepted friend_request_accepted', '/friends'],
  ['help_request_new private_request request_shared friend_quick_call', '/map', responses],
  ['help_request_response new_response helper_noshow', '/my-requests', responses],
  ['help_request_cancelled response_rejected', '/my-responses', responses],
  ['help_request_accepted rating_request', '/my-requests', requestChat],
  ['help_request_completed', '/my-responses', requestChat],
  ['response_accepted', '/my-responses', anyChat],
  ['payment payment_confirmed payment_received', '/profile', requestChat],
  ['helper_marked_done request_expired', '/my-requests'],
  ['noshow_penalty rating_received achievement_unlocked achievement_earned level_up', '/profile'],
  ['premium_earned premium_redeemed referral_points verification_result', '/profile'],
  ['sos_alert', '/map', sender],
  ['call_incoming call_missed call_video', '/my-chats', caller],
]
const targets = new Map(
  TARGETS.flatMap(([types, ...target]) => types.split(' ').map(type => [type, target] as const)),
)

/** The path of the screen that a notification leads to. */
export function notificationTargetRoute(notification: AppNotification): string {
  const { type = '' } = notification
  const data = notificationData(notification)
  const idIn = (...names: string[]) =>
    encodeURIComponent(String(names.map(name => data[name]).find(Boolean) ?? ''))

  if (type === 'new_message') {
    const route = chatRouteFromNotification(data)
    return typeof route === 'string' ? route : `${route.path}?chat=${encodeURIComponent(route.query.chat)}`
  }
  if (type === 'support_ticket_update') {
    const ticket = idIn('ticket_id', 'ticketId')
    return ticket ? `/support?ticket=${ticket}` : '/support'
  }
  const ids = {
    request: idIn('request_id', 'help_request_id', 'helpRequestId'),
    chat: idIn('chat_id', 'chatId'),
    caller: idIn('caller_id'),
    sender: encodeURIComponent(notification.sender?.id ?? ''),
  }
  const [otherwise, way] = targets.get(type) ?? [directChat(ids) || '/notifications', responses]
  return way?.(ids) || otherwise
}

export const isMissedCall = (notification: AppNotification) =>
  notification.type === 'call_missed' ||
  (['call_video', 'call_incoming'].includes(notification.type ?? '') &&
    Boolean(notificationData(notification).missed))

/** Whom to call back, and where to go when there are no calls; null when nobody is named. */
export function notificationCallTarget(notification: AppNotification) {
  const { caller_id, user_id, chat_id, call_type } = notificationData(notification)
  const userId = String(caller_id ?? user_id ?? notification.sender?.id ?? '').trim()
  if (!userId) return null
  const chatId = chat_id ? String(chat_id) : null
  return {
    userId,
    callType: notification.type === 'call_video' || call_type === 'video' ? 'video' : 'audio',
    chatId,
    fallbackPath: chatId
      ? `/direct-chat/${encodeURIComponent(chatId)}`
      : `/user/${encodeURIComponent(userId)}`,
  } as const
}

interface Opening {
  navigate: () => unknown
  /** Missing when it has been read before. */
  acknowledgeRead?: (() => unknown) | false
  onReadAcknowledged?: (result: unknown) => void
  onReadError?: (error: unknown) => void
  /** Whether anybody still wants to hear of it. */
  isCurrent?: () => boolean
}

/** Goes to the screen and tells the service that it was read, both at once. Never rejects. */
export async function openNotification({
  navigate,
  acknowledgeRead,
  onReadAcknowledged,
  onReadError,
  isCurrent = () => true,
}: Opening): Promise<{ readonly navigationError: unknown }> {
  const [navigation] = await Promise.allSettled([
    (async () => navigate())(),
    acknowledgeRead &&
      (async () => acknowledgeRead())().then(
        result => isCurrent() && onReadAcknowledged?.(result),
        error => isCurrent() && onReadError?.(error),
      ),
  ])
  return { navigationError: navigation.status === 'rejected' ? navigation.reason : null }
}
