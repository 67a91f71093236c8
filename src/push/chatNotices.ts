import { isNativeShell } from '@/lib/nativeShell'
import { phoneAnswer } from '@/lib/phoneAnswer'
import { asRecord } from '@/lib/unknown'
import { pushPlugin } from '@/phone/pushPlugin'
import { getChatById } from '@/server/device/chatCache'
import { helpRequestIdOf } from '@/server/live/events'
import { logger } from '@/server/logger'
import type { PushMessageData } from '@/shell/back/pushTarget'
import { readPush } from './native/readPush'

/** Other notices of a help request still have something to say when its chat has been read. */
const TELL_OF_MESSAGES = ['new_message', 'message', 'direct']

/**
 * Takes back the notices of a chat in which nothing is unread any more, or of all chats. A message that has come since
 * `knownAt` is still news.
 */
export async function closeChatNotices(chatId: string | undefined, knownAt: number) {
  try {
    const requestId = chatId && (await requestOf(chatId))
    const isRead = ({ type = '', chat_id, request_id }: PushMessageData) =>
      TELL_OF_MESSAGES.includes(type) &&
      (!chatId || chat_id === chatId || Boolean(requestId && request_id === requestId))
    await (isNativeShell() ? closeOnPhone(isRead) : closeInBrowser(isRead, knownAt))
  } catch (failure) {
    logger.warn('The notices of a chat could not be taken back:', failure)
  }
}

/** Notices name the chat of a help request by the request. The device knows it since it has heard of the message. */
const requestOf = async (chatId: string) => helpRequestIdOf({ ...(await getChatById(chatId)), id: null })

async function closeInBrowser(isRead: (push: PushMessageData) => boolean, knownAt: number) {
  const registration = await navigator.serviceWorker.getRegistration()
  const notices: (Notification & { timestamp?: number })[] = (await registration?.getNotifications()) ?? []
  notices
    .filter(({ data, timestamp = 0 }) => timestamp <= knownAt && isRead(asRecord(data)))
    .forEach(notice => notice.close())
}

async function closeOnPhone(isRead: (push: PushMessageData) => boolean) {
  const { notifications } = await phoneAnswer(() => pushPlugin.getDeliveredNotifications())
  const read = notifications.filter(notice => isRead(readPush(notice)))
  if (read.length) await phoneAnswer(() => pushPlugin.removeDeliveredNotifications({ notifications: read }))
}
