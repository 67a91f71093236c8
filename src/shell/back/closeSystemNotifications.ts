import { asRecord } from '@/lib/unknown'
import type { PushMessageData } from './pushTarget'

/** Closes the notifications of this browser that have nothing to say any more. For page and worker. */
export async function closeSystemNotifications(
  registration: ServiceWorkerRegistration | undefined,
  isOver: (push: PushMessageData, shownAt: number) => boolean,
) {
  const notifications: (Notification & { timestamp?: number })[] =
    (await registration?.getNotifications()) ?? []
  notifications
    .filter(({ data, timestamp = 0 }) => isOver(asRecord(data), timestamp))
    .forEach(notification => notification.close())
}

/** The notification of a call stays until it is pressed, so it must be closed once nobody can answer any more. */
export const isIncomingCallPush = ({ type }: PushMessageData) => type === 'incoming_call'
