import { addMessage, deleteCachedMessage, getMessages, saveMessages } from '@/server/device/chatCache'
import { isPendingLocalMessage, type ChatMessage } from '@/server/device/chatMessages'
import { logger } from '@/server/logger'

/** How many messages of a chat the device keeps. */
const KEPT = 200

/** What the page itself remembers of each chat, so that coming back to one shows it at once. */
const remembered = new Map<string, readonly ChatMessage[]>()

const attempt = (kept: Promise<unknown>) =>
  void kept.catch(error => logger.warn('Messages could not be kept on the device:', error))

/** The copies of a chat on this device. Unsent messages are never in them: the outbox has those. */
export const keptMessages = {
  read: async (scope: string): Promise<readonly ChatMessage[]> =>
    remembered.get(scope) ?? (await getMessages(scope, KEPT)),

  /** The page's own copy, as the list changes. */
  remember(scope: string, list: readonly ChatMessage[]) {
    remembered.set(
      scope,
      list.filter(message => !isPendingLocalMessage(message)),
    )
  },

  /** In place of what the device has kept of the chat so far. */
  save(scope: string, list: readonly ChatMessage[]) {
    const sent = list.filter(message => !isPendingLocalMessage(message))
    attempt(saveMessages(scope, sent.slice(-KEPT), { authoritative: true }))
  },

  put(scope: string, message: ChatMessage) {
    if (!isPendingLocalMessage(message)) attempt(addMessage(message, scope))
  },
  remove: (scope: string, id: ChatMessage['id']) => attempt(deleteCachedMessage(id, scope)),
}
