import { callEach } from '@/lib/callEach'
import { logger } from '@/server/logger'

export interface NotificationRefresh {
  readonly ownerId: string
  /** Who has changed something, and needn't load it again. */
  readonly source: symbol
}
type Listener = (refresh: NotificationRefresh) => void
const listeners = new Set<Listener>()

/** Keeps the bell and the notifications page in step. Returns the removal. */
export function subscribeNotificationRefresh(listener: Listener): () => void {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

/** Tells the others that the account's notifications have been changed on the service. */
export function publishNotificationRefresh(ownerId: string | null | undefined, source: symbol) {
  if (!ownerId) return
  callEach(
    listeners,
    listener => listener({ ownerId, source }),
    error => logger.warn('Notifications could not be renewed:', error),
  )
}
