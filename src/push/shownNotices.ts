import { isNativeShell } from '@/lib/nativeShell'
import { phoneAnswer } from '@/lib/phoneAnswer'
import { pushPlugin } from '@/phone/pushPlugin'
import { getChats } from '@/server/device/chatCache'
import { helpRequestIdOf } from '@/server/live/events'
import { closeSystemNotifications } from '@/shell/back/closeSystemNotifications'
import { readPushData, type PushMessageData } from '@/shell/back/pushTarget'

/** Other notices of a help request still have something to say when its chat has been read. */
const TELL_OF_MESSAGES = ['new_message', 'message', 'direct']

/**
 * Takes back the notices of chats in which nothing is unread any more. A message that has come since `knownAt` is still
 * news.
 */
export async function closeChatNotices(chatIds: readonly string[] | 'all', knownAt: number) {
  const names = chatIds === 'all' ? null : await namesOf(chatIds)
  await closeRead(
    ({ type = '', chat_id = '', request_id = '' }) =>
      TELL_OF_MESSAGES.includes(type) && (!names || names.has(chat_id) || names.has(request_id)),
    knownAt,
  )
}

const CALLS_FOR_HELP = ['new_request', 'help_request_new']

/** Takes back the calls for help of all who aren't among the open requests any more. */
export async function closeSettledCalls(openRequestIds: readonly string[], knownAt: number) {
  // Phones don't tell when a notice came: out of sight of the page it may be newer than what is known.
  if (isNativeShell() && document.hidden) return
  await closeRead(
    ({ type = '', request_id = '' }) =>
      CALLS_FOR_HELP.includes(type) &&
      request_id !== '' &&
      !openRequestIds.includes(request_id.toLowerCase()),
    knownAt,
  )
}

/** Takes back the notices of these notifications, which have been read in the application's own list. */
export const closeReadNotices = (notificationIds: readonly string[]) =>
  closeRead(({ notification_id = '' }) => notificationIds.includes(notification_id))

const closeRead = (isRead: (push: PushMessageData) => boolean, knownAt = Infinity) =>
  isNativeShell() ? closeOnPhone(isRead) : closeInBrowser(isRead, knownAt)

/** Notices name the chat of a help request by the request. The device knows it since it has heard of the message. */
async function namesOf(chatIds: readonly string[]) {
  const ofRequests = (await getChats('request')).filter(({ id }) => chatIds.includes(id))
  const requestIds = ofRequests.map(chat => helpRequestIdOf({ ...chat, id: null }))
  return new Set<string | undefined>([...chatIds, ...requestIds])
}

async function closeInBrowser(isRead: (push: PushMessageData) => boolean, knownAt: number) {
  const registration = await navigator.serviceWorker.getRegistration()
  await closeSystemNotifications(registration, (push, shownAt) => shownAt <= knownAt && isRead(push))
}

async function closeOnPhone(isRead: (push: PushMessageData) => boolean) {
  const { notifications } = await phoneAnswer(() => pushPlugin.getDeliveredNotifications())
  const read = notifications.filter(({ data }) => isRead(readPushData(data)))
  if (read.length) await phoneAnswer(() => pushPlugin.removeDeliveredNotifications({ notifications: read }))
}
