import { createListeners } from '@/lib/createListeners'
import { logger } from '@/server/logger'

interface NotificationRefresh {
  readonly ownerId: string
  /** Who has changed something, and needn't load it again. */
  readonly source: symbol
}

const listeners = createListeners<NotificationRefresh>(error =>
  logger.warn('Notifications could not be renewed:', error),
)

/** Keeps the bell and the notifications page in step. Returns the removal. */
export const subscribeNotificationRefresh = listeners.add

/** Tells the others that the account's notifications have been changed on the service. */
export function publishNotificationRefresh(ownerId: string | null | undefined, source: symbol) {
  if (ownerId) listeners.tell({ ownerId, source })
}
