import { change, initDB } from './deviceDatabase'

/** A message that waits to be sent. Whatever else it carries belongs to the outbox of the chats. */
export interface OutboxItem {
  tempId: string
  chatId?: string
  createdAt: string
  status: string
  attempts: number
  updatedAt?: string
  [more: string]: unknown
}

export const addToOfflineQueue = (item: Partial<OutboxItem>): Promise<string> =>
  change(['offlineQueue'], transaction =>
    transaction.objectStore('offlineQueue').put({
      ...item,
      createdAt: item.createdAt || new Date().toISOString(),
      status: item.status || 'pending',
      attempts: Number(item.attempts) || 0,
    } as OutboxItem),
  )

/** Every message that waits, the oldest first. */
export async function getOfflineQueue(): Promise<OutboxItem[]> {
  const items = await (await initDB()).getAll('offlineQueue')
  const time = ({ createdAt }: OutboxItem) => Date.parse(createdAt) || 0
  return items.sort((one, other) => time(one) - time(other))
}

/** The changed item, or null when it has been removed meanwhile. */
export const updateOfflineQueueItem = (
  tempId: string,
  patch: Partial<OutboxItem>,
): Promise<OutboxItem | null> =>
  change(['offlineQueue'], async transaction => {
    const queue = transaction.objectStore('offlineQueue')
    const item = await queue.get(tempId)
    if (!item) return null
    const changed = { ...item, ...patch, tempId, updatedAt: new Date().toISOString() }
    await queue.put(changed)
    return changed
  })

export const removeFromOfflineQueue = (tempId: string): Promise<void> =>
  change(['offlineQueue'], transaction => transaction.objectStore('offlineQueue').delete(tempId))
