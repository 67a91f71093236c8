import type { QuotedMessage, UploadedMedia } from './chatMessages'
import { attachmentKey, change, OUTBOX_SEQUENCE, read } from './deviceDatabase'
import { storeFileOrBytes, toBlob, type StoredFile } from './storedFile'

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
  clientMsgId: string
  ownerUserId: string
  chatType: 'direct' | 'city' | 'global'
  chatId: string
  cityChatId?: string
  globalChatId?: string
  content: string
  reply_to_id?: string | null
  /** What the answered message said, for the sender's own screen. */
  reply_to?: QuotedMessage | null
  attachment?: QueuedAttachment | null
  uploadedMedia?: UploadedMedia
  createdAt: string
  status: 'pending' | 'sending' | 'retry' | 'failed'
  /** How often the service has answered that it couldn't take the message. */
  attempts: number
  lastError?: string | null
  nextAttemptAt?: string | null
  /** Its place in the order in which the messages of this device were written. */
  enqueueSequence?: number
  updatedAt?: string
}

const now = () => new Date().toISOString()

/**
 * Attachments lie apart from their messages. With every change of a record the database writes its files once more:
 * a film of 100 MB would fill a phone by being tried a few times (measured in Chromium).
 */
type StoredAttachment = Omit<QueuedAttachment, 'blob'> & { blob: StoredFile }

/** Puts a message at the end of the queue; one that has been in it moves there. */
export const enqueueMessageOutbox = async (message: OutboxItem): Promise<OutboxItem> => {
  const { attachment, ...item } = message
  const enqueueSequence = attachment
    ? await storeFileOrBytes(attachment.blob, blob => enqueue(item, { ...attachment, blob }))
    : await enqueue(item)
  return { ...message, enqueueSequence }
}

/** Gives the place of the message. */
const enqueue = (item: OutboxItem, attachment?: StoredAttachment): Promise<number> =>
  change(['meta', 'offlineQueue'], async transaction => {
    const meta = transaction.objectStore('meta')
    const queue = transaction.objectStore('offlineQueue')
    const newest = ((await meta.get(OUTBOX_SEQUENCE))?.value ?? 0) as number
    if (!Number.isSafeInteger(newest) || newest < 0 || newest === Number.MAX_SAFE_INTEGER)
      throw new Error('Outbox enqueue sequence is corrupt or exhausted')
    orderOutboxItems(await queue.getAll()) // in a damaged queue it would never be sent
    const enqueueSequence = newest + 1
    // It may be refused, and private tabs of older Safari leave broken records when they take back what came before.
    if (attachment) await meta.put({ key: attachmentKey(item.tempId), value: attachment })
    await meta.put({ key: OUTBOX_SEQUENCE, value: enqueueSequence, updatedAt: now() })
    await queue.put({ ...item, enqueueSequence })
    return enqueueSequence
  })

/** Every message that waits, in the order in which they are to be sent. */
export async function getOfflineQueue(): Promise<OutboxItem[]> {
  const items = await read(['meta', 'offlineQueue'], async transaction => {
    const all = IDBKeyRange.bound(attachmentKey(''), attachmentKey('\uffff'))
    const attachments = await transaction.objectStore('meta').getAll(all)
    const stored = await transaction.objectStore('offlineQueue').getAll()
    return stored.map(item => completed(item, attachments))
  })
  const time = ({ createdAt }: OutboxItem) => Date.parse(createdAt) || 0
  return orderOutboxItems(items.sort((one, other) => time(one) - time(other)))
}

/**
 * By their places; those of earlier versions have none and come first. One damaged place stops the whole queue: nobody
 * could tell any more what was written before what.
 */
function orderOutboxItems(items: OutboxItem[]): OutboxItem[] {
  const places = items.map(({ enqueueSequence }) => enqueueSequence ?? null).filter(place => place !== null)
  if (places.some(place => !Number.isSafeInteger(place) || place <= 0))
    throw new Error('Outbox item has an invalid enqueue sequence')
  if (new Set(places).size < places.length) throw new Error('Outbox queue has a duplicate enqueue sequence')
  return items.sort((one, other) => (one.enqueueSequence ?? 0) - (other.enqueueSequence ?? 0))
}

/** One of them as it is now: another tab may have sent it, or given it up. */
export const getOfflineQueueItem = (tempId: string): Promise<OutboxItem | null> =>
  read(['meta', 'offlineQueue'], async transaction => {
    const attachment = await transaction.objectStore('meta').get(attachmentKey(tempId))
    const item = await transaction.objectStore('offlineQueue').get(tempId)
    return item ? completed(item, attachment ? [attachment] : []) : null
  })

/** With its attachment, and with what earlier versions of the application left out. */
function completed(item: OutboxItem, attachments: { key: string; value: unknown }[]): OutboxItem {
  const found = attachments.find(({ key }) => key === attachmentKey(item.tempId))
  const attachment = found?.value as StoredAttachment | undefined
  return {
    ...item,
    clientMsgId: item.clientMsgId || item.tempId.replace(/^temp-/, ''),
    chatType: item.chatType ?? 'direct',
    content: item.content ?? '',
    attempts: Number(item.attempts) || 0,
    ...(attachment && { attachment: { ...attachment, blob: toBlob(attachment.blob) } }),
    ...withoutUploadedFile(item),
  }
}

/** Earlier versions left the file with a medium that the service has already, and noted the id of its upload there. */
function withoutUploadedFile({ uploadedMedia }: OutboxItem): Partial<OutboxItem> {
  if (!uploadedMedia) return {}
  const { upload_operation_id: _, ...media }: StoredMedia = uploadedMedia
  const isUploaded = ADDRESSES.some(field => String(media[field] ?? '').trim())
  return { uploadedMedia: media, ...(isUploaded && { attachment: null }) }
}
type StoredMedia = UploadedMedia & { upload_operation_id?: unknown }
const ADDRESSES = ['image_url', 'video_url', 'document_url', 'voice_url'] as const

/** The changed message, or null when it has been removed meanwhile. Of its attachment it can only be rid. */
export const updateOfflineQueueItem = (
  tempId: string,
  patch: Partial<OutboxItem> & { attachment?: null },
): Promise<OutboxItem | null> =>
  change(['meta', 'offlineQueue'], async transaction => {
    const queue = transaction.objectStore('offlineQueue')
    const item = await queue.get(tempId)
    if (!item) return null
    const changed = { ...item, ...withoutUploadedFile(item), ...patch, tempId, updatedAt: now() }
    await queue.put(changed)
    if (patch.attachment === null) await transaction.objectStore('meta').delete(attachmentKey(tempId))
    return changed
  })

export const removeFromOfflineQueue = (tempId: string): Promise<void> =>
  change(['meta', 'offlineQueue'], async transaction => {
    await transaction.objectStore('offlineQueue').delete(tempId)
    await transaction.objectStore('meta').delete(attachmentKey(tempId))
  })
