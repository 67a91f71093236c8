import type { UploadedMedia } from './chatMessages'
import { change, initDB } from './deviceDatabase'

/** A medium that has still to be uploaded. */
export interface QueuedAttachment {
  kind: 'image' | 'video' | 'document' | 'voice'
  blob: Blob
  name: string
  mime: string
  size: number
  /** Seconds of a film or a recording, else 0. */
  duration: number
  thumbnailDataUrl: string | null
}

/** A message that the service hasn't confirmed yet. */
export interface OutboxItem {
  /** "temp-" and the `clientMsgId`. */
  tempId: string
  clientMsgId?: string
  ownerUserId?: string
  chatType?: 'direct' | 'city' | 'global'
  chatId?: string
  cityChatId?: string
  globalChatId?: string
  content?: string
  reply_to_id?: string | null
  attachment?: QueuedAttachment | null
  uploadedMedia?: UploadedMedia & { upload_operation_id?: string }
  createdAt: string
  status: string
  attempts: number
  lastError?: string | null
  lastHttpStatus?: number | null
  nextAttemptAt?: string | null
  enqueueSequence?: number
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
