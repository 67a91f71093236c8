import { listen } from '@/lib/listen'
import { pause } from '@/lib/pause'
import { unlessTabLocked } from '@/lib/withTabLock'
import { apiService } from '@/server/api/apiService'
import { canReachApi, shouldQueueOffline } from '@/server/api/reachability'
import { noRetry } from '@/server/api/requestOptions'
import { createAuthSessionStaleError, isCanceledRequestError } from '@/server/api/requestErrors'
import { useAuthStore } from '@/server/auth/authStore'
import type { ChatMessage } from '@/server/device/chatMessages'
import {
  enqueueMessageOutbox,
  getOfflineQueue,
  getOfflineQueueItem,
  removeFromOfflineQueue,
  updateOfflineQueueItem,
  type OutboxItem,
} from '@/server/device/offlineQueue'
import { logger } from '@/server/logger'
import { neighbours } from '@/server/neighbours'
import { buildChatCacheKey } from '../conversation/chatCacheKey'
import { keptMessages } from '../conversation/keptMessages'
import { checkChatMessageResult, isRetryableOutboxError } from './outboxAnswers'
import { MESSAGE_OUTBOX_EVENT, tellStep, type OutboxStep } from './outboxSteps'
import { uploadOutboxAttachment } from './uploadOutboxAttachment'

/*
 * Whatever people write is stored on the device first and leaves it only when the service has confirmed it. All of
 * this belongs to the page: leaving a chat changes nothing, and the next page goes on where this one was closed.
 */

const MOST_ATTEMPTS = 6
/** A message waits so long for the one before it. Then the line hangs, and nobody knows for how long. */
const PATIENCE_MS = 2000

type Outcome = 'sent' | 'waits' | 'over'

/** The attempts of this page, by the temporary ids of their messages. */
const underWay = new Map<string, { outcome: Promise<Outcome>; upload: AbortController }>()
/** Messages that need no more attempts: given up, or known to have arrived. */
const over = new Set<string>()
/** Messages that the device couldn't store. They live as long as the page. */
const unstored = new Map<string, OutboxItem>()

listen(window, MESSAGE_OUTBOX_EVENT, ({ detail }) => {
  const { phase, item } = detail as OutboxStep
  if (phase === 'canceled') giveUp(item.tempId)
})
neighbours.accountEndings.push(async () => {
  for (const { upload } of underWay.values()) upload.abort()
  unstored.clear()
})

const ROOMS = {
  direct: ['chats', 'chatId'],
  city: ['city-chats', 'cityChatId'],
  global: ['global-chats', 'globalChatId'],
} as const

type Destination = Partial<Pick<OutboxItem, 'chatType' | 'chatId' | 'cityChatId' | 'globalChatId'>>

function roomOf({ chatType = 'direct', ...ids }: Destination) {
  const [path, id] = ROOMS[chatType]
  return { path, id: String(ids[id] ?? '') }
}

export function isSameOutboxDestination(one: Destination, other: Destination): boolean {
  const [room, otherRoom] = [roomOf(one), roomOf(other)]
  return room.path === otherRoom.path && room.id === otherRoom.id
}

/** Where the device keeps the messages of the chat. */
const cacheKeyOf = (item: OutboxItem) =>
  buildChatCacheKey({
    accountId: item.ownerUserId,
    chatKind: item.chatType,
    chatId: item.chatType === 'global' ? item.chatId : roomOf(item).id,
  })

const needsUpload = ({ attachment }: OutboxItem) => Boolean(attachment)

/** What an account has still to send, in the order in which it was written. */
export async function getMessageOutboxSnapshot(ownerUserId: string): Promise<OutboxItem[]> {
  const stored = await getOfflineQueue().catch(error => {
    logger.warn('Unsent messages could not be read:', error)
    return []
  })
  return [...stored, ...unstored.values()].filter(item => item.ownerUserId === ownerUserId)
}

/** Begins to send a new message, or one whose attempts had been given up. */
export async function sendMessageOutbox(message: OutboxItem): Promise<void> {
  const item = await enqueueMessageOutbox(message).catch(error => {
    logger.warn('A message could not be stored and is sent from memory:', error)
    unstored.set(message.tempId, message)
    return message
  })
  if (needsUpload(item)) await attempt(item)
  else await processMessageOutbox(item.ownerUserId)
}

/** With these, one waiting medium is uploaded at a time in each chat. */
const uploading = new Set<string>()

/**
 * Sends what waits, in each chat in the order in which it was written. No text waits for an upload. With `force` also
 * what failed so recently that its time hasn't come.
 */
export async function processMessageOutbox(ownerUserId: string, { force = false } = {}): Promise<void> {
  const waiting = (await getMessageOutboxSnapshot(ownerUserId)).filter(({ status }) => status !== 'failed')
  if (!waiting.length) return
  if (await shouldQueueOffline()) {
    const fresh = waiting.filter(({ status, tempId }) => status === 'sending' && !underWay.has(tempId))
    return void (await Promise.all(fresh.map(postpone)))
  }

  const queues = new Map<string, OutboxItem[]>()
  for (const item of waiting) {
    const { path, id } = roomOf(item)
    const name = `${path}/${id} ${needsUpload(item) ? 'uploads' : ''}`
    queues.set(name, [...(queues.get(name) ?? []), item])
  }
  await Promise.all(
    [...queues].map(async ([name, queue]) => {
      if (!needsUpload(queue[0]!)) return sendInTurn(queue, force)
      if (uploading.has(name)) return
      uploading.add(name)
      await sendInTurn(queue, force).finally(() => uploading.delete(name))
    }),
  )
}

async function sendInTurn(queue: OutboxItem[], force: boolean) {
  for (const item of queue) {
    const running = underWay.get(item.tempId)
    if (!running && !force && Date.parse(item.nextAttemptAt ?? '') > Date.now()) return
    const outcome = await (running ? Promise.race([running.outcome, pause(PATIENCE_MS)]) : attempt(item))
    if (outcome === 'waits') return
  }
}

/** First attempts and all others. */
function attempt({ tempId }: OutboxItem): Promise<Outcome> {
  const running = underWay.get(tempId)
  if (running) return running.outcome
  const upload = new AbortController()
  const outcome = unlessTabLocked(`message-outbox:${tempId}`, async () => {
    const item = unstored.get(tempId) ?? (await getOfflineQueueItem(tempId))
    return item ? deliver(item, upload.signal) : 'over'
  })
    .then((result = 'over') => result)
    .catch((error): Outcome => {
      logStorageFailure(error)
      return 'waits'
    })
    .finally(() => underWay.delete(tempId))
  underWay.set(tempId, { outcome, upload })
  return outcome
}

async function deliver(item: OutboxItem, signal: AbortSignal): Promise<Outcome> {
  const { tempId, clientMsgId, ownerUserId } = item
  const auth = useAuthStore()
  const session = auth.captureAuthSession()
  const isCurrent = () => session.accountId === ownerUserId && auth.isAuthSessionCurrent(session)
  const assertWanted = () => {
    if (over.has(tempId) || !isCurrent()) throw createAuthSessionStaleError()
  }

  try {
    assertWanted()
    if (item.attachment) {
      const onProgress = (progress: number) => tell({ phase: 'uploading', item, progress })
      onProgress(0)
      const uploadedMedia = await uploadOutboxAttachment(item.attachment, clientMsgId, signal, onProgress)
      if (over.has(tempId)) void apiService.discardChatMediaUpload(clientMsgId).catch(() => {})
      assertWanted()
      item = await keep(item, { uploadedMedia, attachment: null })
    }
    tell({ phase: 'sending', item })
    assertWanted()
    const { path, id } = roomOf(item)
    const { content, uploadedMedia, reply_to_id } = item
    const message = {
      content,
      ...uploadedMedia,
      ...(reply_to_id && { reply_to_id }),
      client_msg_id: clientMsgId,
    }
    const reply = await apiService.sendMessage(path, id, message, noRetry)
    await confirm(item, checkChatMessageResult(reply, clientMsgId), isCurrent)
    return 'sent'
  } catch (error) {
    if (over.has(tempId)) return 'over'
    return isCurrent() ? wait(item, error) : 'waits'
  }
}

/** Takes the message out of the outbox, and into what the device keeps of its chat. */
async function confirm(item: OutboxItem, message: ChatMessage, isCurrent: () => boolean) {
  await drop(item)
  if (!isCurrent()) return
  keptMessages.put(cacheKeyOf(item), message)
  tell({ phase: 'sent', item, message })
}

/** Without a connection no attempt counts: however long a dead spot is, the message goes out behind it. */
async function wait(item: OutboxItem, error: unknown): Promise<Outcome> {
  const mayRepeat = isRetryableOutboxError(error)
  if (isCanceledRequestError(error) || (mayRepeat && !(await canReachApi()))) {
    await postpone(item)
    return 'waits'
  }

  const attempts = item.attempts + 1
  const { userMessage, message } = error as Error & { userMessage?: string }
  const lastError = userMessage ?? message
  if (!mayRepeat || attempts >= MOST_ATTEMPTS) {
    tell({ phase: 'failed', item: await keep(item, { status: 'failed', attempts, lastError }) })
    return 'over'
  }
  const delay = outboxRetryDelayMs(attempts)
  const nextAttemptAt = new Date(Date.now() + delay).toISOString()
  tell({ phase: 'retry', item: await keep(item, { status: 'retry', attempts, lastError, nextAttemptAt }) })
  setTimeout(() => void processMessageOutbox(item.ownerUserId), delay)
  return 'waits'
}

/** 2, 4, 8, 16, then 32 seconds. */
const outboxRetryDelayMs = (attempt: number) => 1000 * 2 ** attempt

async function postpone(item: OutboxItem) {
  tell({ phase: 'queued', item: await keep(item, { status: 'pending', nextAttemptAt: null }) })
}

function giveUp(tempId: string) {
  over.add(tempId)
  underWay.get(tempId)?.upload.abort()
}

/** Cancelling is final, unless the service already has the message: then it has been sent. */
export async function cancelMessageOutbox(item: OutboxItem): Promise<void> {
  giveUp(item.tempId)
  if ((await underWay.get(item.tempId)?.outcome) === 'sent') return
  await drop(item)
  tell({ phase: 'canceled', item })
}

/** Gives up whatever an account has still to send to a chat. */
export async function cancelMessagesTo(ownerUserId: string, chat: Destination): Promise<void> {
  const waiting = await getMessageOutboxSnapshot(ownerUserId)
  await Promise.all(waiting.filter(item => isSameOutboxDestination(item, chat)).map(cancelMessageOutbox))
}

/** For a message that stands in the chat already: only the reply to it was lost. */
export async function settleMessageOutbox(item: OutboxItem): Promise<void> {
  over.add(item.tempId)
  await drop(item)
}

/** Nothing is told any more of a message that has been given up, unless it has arrived all the same. */
function tell(step: OutboxStep) {
  if (!over.has(step.item.tempId) || ['sent', 'canceled'].includes(step.phase)) tellStep(step)
}

async function keep(item: OutboxItem, patch: Parameters<typeof updateOfflineQueueItem>[1]) {
  const changed = { ...item, ...patch }
  if (unstored.has(item.tempId)) unstored.set(item.tempId, changed)
  else await updateOfflineQueueItem(item.tempId, patch).catch(logStorageFailure)
  return changed
}

async function drop({ tempId }: OutboxItem) {
  unstored.delete(tempId)
  await removeFromOfflineQueue(tempId).catch(logStorageFailure)
}

const logStorageFailure = (error: unknown) =>
  logger.warn('The device could not note how far a message has got:', error)
