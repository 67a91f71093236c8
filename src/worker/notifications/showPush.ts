/// <reference lib="webworker" />
import { closeSystemNotifications } from '@/shell/back/closeSystemNotifications'
import { isIncomingCallPush, readPushData, type PushMessageData } from '@/shell/back/pushTarget'
import { NOTIFICATION_DEFAULTS } from '@/shell/notices/noticeLook'
import { readSystemNotificationCatalog } from './catalog'
import { readSystemNotificationLocale } from './interfaceLocale'
import { resolveSystemNotificationPresentation } from './presentation'

declare const self: ServiceWorkerGlobalScope

/** Shows the notice of a push message. Whatever the message is: a browser that gets none shows one of its own. */
export async function showPush({ data: message }: PushEvent): Promise<void> {
  const payload = readPayload(message?.text())
  const data = buildSafeNotificationClickData(payload)
  const { type = 'general', request_id, chat_id, notification_id } = data
  const about = request_id ?? chat_id ?? notification_id
  const [locale, catalog] = await Promise.all([
    readSystemNotificationLocale(),
    readSystemNotificationCatalog(),
  ])
  if (type === 'call_missed') {
    // It may come late, when the next call rings.
    const isOfIt = ({ call_id = data.call_id }: PushMessageData) => !data.call_id || call_id === data.call_id
    await closeSystemNotifications(self.registration, push => isIncomingCallPush(push) && isOfIt(push))
  }
  const { title, body } = resolveSystemNotificationPresentation(payload, catalog, locale)
  await self.registration.showNotification(title, {
    body,
    ...NOTIFICATION_DEFAULTS,
    badge: '/icons/badge-96x96.png',
    data: { ...data, shown_at: Date.now() },
    tag: about ? `${type}-${about}` : type,
    renotify: true,
    requireInteraction: isIncomingCallPush(data),
  } as NotificationOptions)
}

/** The fields stand at the top or under `data`, which may be JSON text once more. */
function readPayload(text?: string): Record<string, unknown> {
  const body = readPushData(text)
  return body.data ? readPushData(body.data) : body
}

const CLICK_FIELDS = [
  'type',
  'url',
  'click_action',
  'request_id',
  'chat_id',
  'notification_id',
  'call_id',
] as const

/** All that a notice keeps of its push message. */
export function buildSafeNotificationClickData(payload: Record<string, unknown>): PushMessageData {
  const data: PushMessageData = {}
  for (const field of CLICK_FIELDS) {
    const value = payload[field]
    if (typeof value === 'string' && value.length > 0 && value.length <= 256) data[field] = value
  }
  return data
}
