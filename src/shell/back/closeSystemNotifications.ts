import { asRecord } from '@/lib/unknown'
import type { PushMessageData } from './pushTarget'

/** When it was shown. Its worker notes that with it: only some browsers tell. */
export const shownAtOf = ({ data, timestamp = 0 }: Notification & { timestamp?: number }) =>
  Number(asRecord(data).shown_at ?? timestamp)

/** Closes the notifications of this browser that have nothing to say any more. For page and worker. */
export async function closeSystemNotifications(
  registration: ServiceWorkerRegistration | undefined,
  isOver: (push: PushMessageData, shownAt: number) => boolean,
) {
  const notifications = (await registration?.getNotifications()) ?? []
  notifications
    .filter(notification => isOver(asRecord(notification.data), shownAtOf(notification)))
    .forEach(notification => notification.close())
}
