import { onScopeDispose } from 'vue'
import { addMessage, deleteCachedMessage, getMessages, saveMessages } from '@/server/device/chatCache'
import { isPendingLocalMessage, type ChatMessage } from '@/server/device/chatMessages'
import { logger } from '@/server/logger'
import type { Conversation } from './conversation'
import { createTimeline, type Timeline } from './timeline'

/** How many messages of a chat the device keeps. */
const KEPT = 200

/** What the page has shown of each chat, so that coming back to one shows it at once. */
const lastShown = new Map<string, Timeline>()

const newestSent = (list: readonly ChatMessage[]) =>
  list.filter(message => !isPendingLocalMessage(message)).slice(-KEPT)

const attempt = (kept: Promise<unknown>) =>
  void kept.catch(error => logger.warn('Messages could not be kept on the device:', error))

/** The copies of a chat on this device. Unsent messages are never in them: the outbox has those. */
export const messageCache = {
  read: (scope: string) => getMessages(scope, KEPT),

  /** What the page has shown of a chat last, as far as the service has it. */
  shown: (scope: string): readonly ChatMessage[] => newestSent(lastShown.get(scope)?.list.value ?? []),

  /**
   * The chat is open again: what the page has shown of it last goes into its new timeline. Once the chat is left, the
   * page remembers no more of it than the device.
   */
  moveInto(timeline: Timeline, scope: string) {
    for (const message of messageCache.shown(scope)) timeline.put(message)
    lastShown.set(scope, timeline)
    onScopeDispose(() => timeline.shorten(KEPT), true)
  },

  /** What came together with a chat that the page hasn't shown yet. It needs no second wait. */
  begin({ scope, me }: Conversation, messages: ChatMessage[]) {
    if (lastShown.has(scope)) return
    const timeline = createTimeline(me)
    for (const message of messages) timeline.put(message)
    lastShown.set(scope, timeline)
  },

  /** In place of what the device has kept of the chat so far. */
  save: (scope: string, list: readonly ChatMessage[]) =>
    attempt(saveMessages(scope, newestSent(list), { authoritative: true })),

  /** A message that the service has taken, whether or not its chat is open. */
  put(scope: string, message: ChatMessage) {
    const shown = lastShown.get(scope)
    shown?.put(message)
    // It may have been deleted before its sender knew that it had arrived.
    if (!shown || shown.find(message.id)) messageCache.store(scope, message)
  },
  /** A mere change of an old message isn't kept: it would stand there without those around it. */
  store: (scope: string, message: ChatMessage, options?: { onlyIfKept: boolean }) =>
    attempt(addMessage(message, scope, options)),
  /** Nothing of the chat stays here. */
  forget(scope: string) {
    lastShown.delete(scope)
    messageCache.save(scope, [])
  },
  remove: (scope: string, id: ChatMessage['id']) => attempt(deleteCachedMessage(id, scope)),
}
