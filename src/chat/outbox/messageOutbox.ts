import { listen } from '@/lib/listen'
import { withTabLock } from '@/lib/withTabLock'
import { apiService } from '@/server/api/apiService'
import { canReachApi, shouldQueueOffline } from '@/server/api/reachability'
import { noRetry } from '@/server/api/requestOptions'
import { createAuthSessionStaleError, isCanceledRequestError } from '@/server/api/requestErrors'
import { useAuthStore } from '@/server/auth/authStore'
import type { OutboxItem } from '@/server/device/offlineQueue'
import { logger } from '@/server/logger'
import { featureHooks } from '@/server/featureHooks'
import { messageCache } from '../conversation/messageCache'
import { cacheKeyOf, chatPathAndId, isSameOutboxDestination, type Destination } from './destinations'
import { assertReadable, checkChatMessageResult, isRetryableOutboxError } from './outboxAnswers'
import { MESSAGE_OUTBOX_EVENT, tellStep, type OutboxStep } from './outboxSteps'
import { dropUnsentMessage, findUnsent, getMessageOutboxSnapshot, store, update } from './unsentMessages'
import { uploadOutboxAttachment } from './uploadOutboxAttachment'

/*
 * Whatever people write is stored on the device first and leaves it only when the service has confirmed it. All of
 * this belongs to the page: leaving a chat changes nothing, and the next page goes on where this one was closed.
 */

const MOST_ATTEMPTS = 6
const pauseAfter = (attempts: number) => 1000 * 2 ** attempts
/** What is written next waits for it. Behind a tunnel a new request is there sooner than one that got stuck in it. */
const POST_LIMIT_MS = 10_000
/** Another tab has posted by then, or the phone has put it to sleep. */
const OTHER_TAB_LIMIT_MS = POST_LIMIT_MS + 2000

type Outcome = 'sent' | 'waits' | 'over'

/** The attempts of this page, by the temporary ids of their messages. */
const underWay = new Map<string, { outcome: Promise<Outcome>; upload: AbortController; arrive: () => void }>()
/** Messages that need no more attempts: given up, or known to have arrived. */
const over = new Set<string>()

featureHooks.accountEndings.push(async () => {
  for (const { upload } of underWay.values()) upload.abort()
})
listen(window, MESSAGE_OUTBOX_EVENT, ({ detail }) => {
  const { phase, item } = detail as OutboxStep
  if (phase === 'canceled') giveUp(item.tempId)
})

/** Nothing is told any more of a message that has been given up, unless it has arrived all the same. */
function tell(step: OutboxStep) {
  if (!over.has(step.item.tempId) || ['sent', 'canceled'].includes(step.phase)) tellStep(step)
}

const needsUpload = ({ attachment }: OutboxItem) => Boolean(attachment)

/** Begins to send a new message, or one whose attempts had been given up. */
export async function sendThroughOutbox(message: OutboxItem): Promise<void> {
  const item = await store(message)
  if (needsUpload(item)) await attempt(item)
  else await processMessageOutbox(item.ownerUserId)
}

/** Uploads have a queue of their own in each chat: no text waits for them. */
function queueOf(item: OutboxItem): string {
  const { path, id } = chatPathAndId(item)
  return [item.ownerUserId, path, id, needsUpload(item) ? 'uploads' : 'texts'].join(' ')
}

async function readWaiting(ownerUserId: string) {
  return (await getMessageOutboxSnapshot(ownerUserId)).filter(({ status }) => status !== 'failed')
}

/**
 * Sends what waits, in each chat in the order in which it was written. With `force` also what failed so recently that
 * its time hasn't come.
 */
export async function processMessageOutbox(ownerUserId: string, { force = false } = {}): Promise<void> {
  const waiting = await readWaiting(ownerUserId)
  if (!waiting.length) return
  if (await shouldQueueOffline()) {
    const fresh = waiting.filter(({ status, tempId }) => status === 'sending' && !underWay.has(tempId))
    return void (await Promise.all(fresh.map(postpone)))
  }
  const queues = new Set(waiting.map(queueOf))
  await Promise.all([...queues].map(queue => work(ownerUserId, queue, force)))
}

/** The queues that are being worked off, and whether somebody has asked for it once more meanwhile. */
const working = new Map<string, { isWanted: boolean; force: boolean }>()

async function work(ownerUserId: string, queue: string, force: boolean) {
  const running = working.get(queue)
  if (running) return void Object.assign(running, { isWanted: true, force: force || running.force })
  const run = { isWanted: true, force }
  working.set(queue, run)
  while (run.isWanted) {
    const { force } = run
    Object.assign(run, { isWanted: false, force: false })
    const waiting = await readWaiting(ownerUserId)
    await sendInTurn(
      waiting.filter(item => queueOf(item) === queue),
      force,
    )
  }
  working.delete(queue)
}

async function sendInTurn(queue: OutboxItem[], force: boolean) {
  for (const item of queue) {
    const isRunning = underWay.has(item.tempId)
    const rest = Date.parse(item.nextAttemptAt ?? '') - Date.now()
    // Where more is left than its whole pause, the clock of the device was set back.
    if (!isRunning && !force && rest > 0 && rest <= pauseAfter(item.attempts)) return
    // A film that is on its way by itself holds nothing back.
    if (isRunning && needsUpload(item)) continue
    if ((await attempt(item)) === 'waits') return
  }
}

/** First attempts and all others. */
function attempt(message: OutboxItem): Promise<Outcome> {
  const { tempId } = message
  const running = underWay.get(tempId)
  if (running) return running.outcome
  const upload = new AbortController()
  let arrive = () => {}
  const arrival = new Promise<Outcome>(resolve => (arrive = () => resolve('sent')))
  async function begin(): Promise<Outcome> {
    const item = await findUnsent(tempId)
    return item ? deliver(item, upload.signal) : 'over'
  }
  /** Another tab may still be uploading. A text it has posted by now, or it sleeps, and the service takes none twice. */
  const leaveAlone = () => (navigator.locks && needsUpload(message) ? 'over' : begin())
  const delivery = withTabLock(`message-outbox:${tempId}`, begin, leaveAlone, OTHER_TAB_LIMIT_MS)
  const outcome = Promise.race([delivery, arrival])
    .catch((error): Outcome => {
      logger.error('An attempt to send a message has failed unexpectedly:', error)
      return 'waits'
    })
    .finally(() => underWay.delete(tempId))
  underWay.set(tempId, { outcome, upload, arrive })
  return outcome
}

async function deliver(item: OutboxItem, signal: AbortSignal): Promise<Outcome> {
  const { tempId, clientMsgId, ownerUserId } = item
  const auth = useAuthStore()
  const { generation } = auth.captureAuthSession()
  function isCurrent() {
    const now = auth.captureAuthSession()
    return now.generation === generation && now.accountId === ownerUserId
  }
  /** Right before each request, or it might go out under another name. */
  const assertWanted = () => {
    if (over.has(tempId) || !isCurrent()) throw createAuthSessionStaleError()
  }

  try {
    assertWanted()
    if (item.attachment) {
      await assertReadable(item.attachment.blob, item.attempts > 0)
      const onProgress = (progress: number) => tell({ phase: 'uploading', item, progress })
      onProgress(0)
      const uploaded = await uploadOutboxAttachment(item.attachment, clientMsgId, signal, onProgress)
      const { uploadedMedia, operationId } = uploaded
      if (over.has(tempId)) void apiService.discardChatMediaUpload(operationId).catch(() => {})
      assertWanted()
      item = await update(item, { uploadedMedia, attachment: null })
    }
    tell({ phase: 'sending', item })
    assertWanted()
    const { path, id } = chatPathAndId(item)
    const { content, uploadedMedia, reply_to_id } = item
    const sent = {
      content,
      ...uploadedMedia,
      ...(reply_to_id && { reply_to_id }),
      client_msg_id: clientMsgId,
    }
    const options = { ...noRetry, timeout: POST_LIMIT_MS }
    const reply = await apiService.sendMessage(path, id, sent, options)
    const message = { is_mine: true, ...checkChatMessageResult(reply, clientMsgId) }
    await dropUnsentMessage(item).catch(() => {}) // if it is sent once more, the service knows it by its id
    if (isCurrent()) {
      messageCache.put(cacheKeyOf(item), message)
      tell({ phase: 'sent', item, message })
    }
    return 'sent'
  } catch (error) {
    if (over.has(tempId)) return 'over'
    return isCurrent() ? wait(item, error) : 'waits'
  }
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
    // One that was tried too often hasn't been refused: it may get through the next time.
    const refusal = mayRepeat ? null : lastError
    tell({ phase: 'failed', item: await update(item, { status: 'failed', attempts, lastError: refusal }) })
    return 'over'
  }
  const delay = pauseAfter(attempts)
  const nextAttemptAt = new Date(Date.now() + delay).toISOString()
  tell({ phase: 'retry', item: await update(item, { status: 'retry', attempts, lastError, nextAttemptAt }) })
  setTimeout(() => void processMessageOutbox(item.ownerUserId), delay)
  return 'waits'
}

async function postpone(item: OutboxItem) {
  tell({ phase: 'queued', item: await update(item, { status: 'pending', nextAttemptAt: null }) })
}

function giveUp(tempId: string) {
  over.add(tempId)
  underWay.get(tempId)?.upload.abort()
}

/** Cancelling is final, unless the service already has the message: then it has been sent. */
export async function cancelMessageOutbox(item: OutboxItem): Promise<void> {
  giveUp(item.tempId)
  if ((await underWay.get(item.tempId)?.outcome) === 'sent') return
  try {
    await dropUnsentMessage(item)
  } catch (error) {
    over.delete(item.tempId) // or it would seem to be gone, and go out from the next page
    throw error
  }
  tell({ phase: 'canceled', item })
  await processMessageOutbox(item.ownerUserId) // others may have waited for it
}

/** Gives up whatever an account has still to send to a chat. */
export async function cancelMessagesTo(ownerUserId: string, chat: Destination): Promise<void> {
  const waiting = await getMessageOutboxSnapshot(ownerUserId)
  await Promise.all(waiting.filter(item => isSameOutboxDestination(item, chat)).map(cancelMessageOutbox))
}

/** For a message that the chat already shows as sent, though its reply is late or lost: it leaves the outbox. */
export async function markOutboxMessageSent(item: OutboxItem): Promise<void> {
  over.add(item.tempId)
  underWay.get(item.tempId)?.arrive()
  await dropUnsentMessage(item).catch(() => {})
  await processMessageOutbox(item.ownerUserId)
}
