import { listen } from '@/lib/listen'
import { localStore } from '@/lib/safeStorage'
import { parseJson } from '@/lib/unknown'
import { withDeadline } from '@/lib/withDeadline'
import { parseTime } from '@/server/device/chatMessages'
import { soon } from '@/server/device/deviceDatabase'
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
import { MESSAGE_OUTBOX_EVENT, type OutboxStep } from './outboxSteps'

/** Messages that the device hasn't stored yet, or can't store. */
const inMemory = new Map<string, OutboxItem>()

/**
 * What the database held when it answered last, null before it ever has. While it is silent this goes out all the same, or
 * what is written next would overtake it.
 */
let known: OutboxItem[] | null = null

function replaceKnown(tempId: string, ...changed: OutboxItem[]) {
  if (known) known = [...known.filter(item => item.tempId !== tempId), ...changed]
}

/*
 * A phone ends pages without telling them, perhaps before the database has taken what they hold, and that of a full phone
 * never does. Until then texts have another place, each under the name of its writer: nobody else's sign-in leaves it there.
 */
const LEFT_BEHIND = `${STORE_PERSISTENCE_PREFIX}outbox`
const placeOf = ({ ownerUserId, tempId }: OutboxItem) => `${LEFT_BEHIND}:${ownerUserId}:${tempId}`

function hold(item: OutboxItem) {
  inMemory.set(item.tempId, item)
  if (!item.attachment) localStore.write(placeOf(item), JSON.stringify(item))
}

async function takeOver() {
  const places = localStore.keys()?.filter(key => key.startsWith(LEFT_BEHIND)) ?? []
  // Another tab may have been quicker, and earlier releases have left a list.
  const texts = places.flatMap(
    place => (parseJson(localStore.read(place)) ?? []) as OutboxItem | OutboxItem[],
  )
  places.forEach(localStore.remove)
  texts.forEach(hold)
  await Promise.all(texts.map(enqueue))
}

/** Once for each sign-in: a text may have outlived the one before. */
let takingOver: Promise<void> | null = null
const takenOver = () => (takingOver ??= takeOver())
featureHooks.accountEndings.push(async () => {
  inMemory.clear()
  known = []
  takingOver = null
})

// Another tab may have taken over what this one still holds.
listen(window, MESSAGE_OUTBOX_EVENT, ({ detail }) => {
  const { phase, item } = detail as OutboxStep
  if (phase !== 'sent' && phase !== 'canceled') return
  replaceKnown(item.tempId)
  if (inMemory.has(item.tempId)) void dropUnsentMessage(item).catch(() => {})
})

/** Photos, films and recordings have no such place, nor have texts on a very full phone: the page has to stay for them. */
const wouldLose = () => [...inMemory.values()].some(item => !localStore.read(placeOf(item)))
protectDraft(wouldLose)
listen(window, 'beforeunload', event => wouldLose() && event.preventDefault())

const logFailure = (error: unknown) => logger.warn('The device could not keep an unsent message:', error)

/** Puts a message at the end of what waits. One that the device can't store waits for as long as the page lives. */
export async function store(message: OutboxItem): Promise<OutboxItem> {
  const others = takenOver()
  hold(message)
  await others
  return inMemory.has(message.tempId) ? enqueue(message) : message // it may have been given up meanwhile
}

async function enqueue(message: OutboxItem): Promise<OutboxItem> {
  async function keep() {
    const item = await enqueueMessageOutbox(message)
    if (inMemory.delete(message.tempId)) replaceKnown(message.tempId, item)
    localStore.remove(placeOf(message))
    return item
  }
  try {
    return await soon(keep())
  } catch (error) {
    logFailure(error)
    return message
  }
}

/** So long a page waits to learn what was written before it: the device may be busy with opening it. */
const FIRST_READING_MS = 10_000

/** What an account has still to send, in the order in which it was written. */
export async function getMessageOutboxSnapshot(ownerUserId: string): Promise<OutboxItem[]> {
  await takenOver()
  const reading = known ? soon(getOfflineQueue()) : withDeadline(FIRST_READING_MS, getOfflineQueue)
  const stored = await reading.catch(error => {
    logFailure(error)
    return known ?? []
  })
  known = stored
  const writtenAt = ({ createdAt }: OutboxItem) => parseTime(createdAt) || 0
  return [...stored, ...inMemory.values()]
    .filter(item => item.ownerUserId === ownerUserId)
    .sort((one, other) => writtenAt(one) - writtenAt(other)) // some are stored late, or not at all
}

/** The message as it is now; null when another tab has sent it or given it up. */
export const findUnsent = async (tempId: string): Promise<OutboxItem | null> =>
  inMemory.get(tempId) ??
  soon(getOfflineQueueItem(tempId)).catch(error => {
    const item = known?.find(item => item.tempId === tempId)
    if (item) return item
    throw error
  })

export async function update(
  item: OutboxItem,
  patch: Parameters<typeof updateOfflineQueueItem>[1],
): Promise<OutboxItem> {
  const changed = { ...item, ...patch }
  if (inMemory.has(item.tempId)) hold(changed)
  else replaceKnown(item.tempId, changed)
  await soon(updateOfflineQueueItem(item.tempId, patch)).catch(logFailure) // it may just be on its way there
  return changed
}

/** Fails when the device, which may be full, still has the message. */
export async function dropUnsentMessage(item: OutboxItem) {
  const isStored = !inMemory.delete(item.tempId)
  replaceKnown(item.tempId)
  localStore.remove(placeOf(item))
  await soon(removeFromOfflineQueue(item.tempId)).catch(error => {
    logFailure(error)
    if (isStored) throw error
  })
}
