import { listen } from '@/lib/listen'
import { localStore } from '@/lib/safeStorage'
import { parseJson } from '@/lib/unknown'
import { parseTime } from '@/server/device/chatMessages'
import {
  enqueueMessageOutbox,
  getOfflineQueue,
  getOfflineQueueItem,
  removeFromOfflineQueue,
  updateOfflineQueueItem,
  type OutboxItem,
} from '@/server/device/offlineQueue'
import { featureHooks } from '@/server/featureHooks'
import { logger } from '@/server/logger'
import { STORE_PERSISTENCE_PREFIX } from '@/server/storePersistence'
import { protectDraft } from '@/shell/recovery/typing'

/** Messages that the device hasn't stored yet, or can't store. */
const inMemory = new Map<string, OutboxItem>()
featureHooks.accountEndings.push(async () => inMemory.clear())

/*
 * While a page is closed or loaded anew its database stores nothing any more. Texts find a place all the same, each under
 * the name of its writer: nobody else's sign-in leaves it there.
 */
const LEFT_BEHIND = `${STORE_PERSISTENCE_PREFIX}outbox`
listen(window, 'pagehide', () => {
  for (const item of inMemory.values()) {
    const place = `${LEFT_BEHIND}:${item.ownerUserId}:${item.tempId}`
    if (!item.attachment) localStore.write(place, JSON.stringify(item))
  }
})
async function takeOver() {
  const places = localStore.keys()?.filter(key => key.startsWith(LEFT_BEHIND)) ?? []
  // Another tab may have been quicker, and earlier releases have left a list.
  const texts = places.flatMap(
    place => (parseJson(localStore.read(place)) ?? []) as OutboxItem | OutboxItem[],
  )
  for (const item of texts) inMemory.set(item.tempId, item)
  places.forEach(localStore.remove)
  for (const item of texts) await enqueue(item)
}
const takenOver = takeOver()

/** Photos, films and recordings can't be left behind like texts: the page has to stay until they are stored or sent. */
const wouldLoseMedia = () => [...inMemory.values()].some(({ attachment }) => attachment)
protectDraft(wouldLoseMedia)
listen(window, 'beforeunload', event => wouldLoseMedia() && event.preventDefault())

const logFailure = (error: unknown) => logger.warn('The device could not keep an unsent message:', error)

/** Puts a message at the end of what waits. One that the device can't store waits for as long as the page lives. */
export async function store(message: OutboxItem): Promise<OutboxItem> {
  inMemory.set(message.tempId, message)
  await takenOver
  return enqueue(message)
}

async function enqueue(message: OutboxItem): Promise<OutboxItem> {
  inMemory.set(message.tempId, message)
  try {
    const item = await enqueueMessageOutbox(message)
    inMemory.delete(message.tempId)
    return item
  } catch (error) {
    logFailure(error)
    return message
  }
}

/** What an account has still to send, in the order in which it was written. */
export async function getMessageOutboxSnapshot(ownerUserId: string): Promise<OutboxItem[]> {
  await takenOver
  const stored = await getOfflineQueue().catch(error => {
    logFailure(error)
    return []
  })
  const writtenAt = ({ createdAt }: OutboxItem) => parseTime(createdAt) || 0
  return [...stored, ...inMemory.values()]
    .filter(item => item.ownerUserId === ownerUserId)
    .sort((one, other) => writtenAt(one) - writtenAt(other)) // some are stored late, or not at all
}

/** The message as it is now; null when another tab has sent it or given it up. */
export const findUnsent = async (tempId: string): Promise<OutboxItem | null> =>
  inMemory.get(tempId) ?? getOfflineQueueItem(tempId)

export async function update(
  item: OutboxItem,
  patch: Parameters<typeof updateOfflineQueueItem>[1],
): Promise<OutboxItem> {
  const changed = { ...item, ...patch }
  if (inMemory.has(item.tempId)) inMemory.set(item.tempId, changed)
  else await updateOfflineQueueItem(item.tempId, patch).catch(logFailure)
  return changed
}

/** Fails when the device, which may be full, still has the message. */
export async function dropUnsentMessage({ tempId }: OutboxItem) {
  const isStored = !inMemory.delete(tempId)
  await removeFromOfflineQueue(tempId).catch(error => {
    logFailure(error)
    if (isStored) throw error
  })
}
