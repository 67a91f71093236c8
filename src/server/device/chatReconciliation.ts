import { codedError } from '@/lib/codedError'
import { isSameChatMessage, replayMessage, sortMessagesByCreatedAt, type ChatMessage } from './chatMessages'

/** Something that happened on screen while messages were being loaded. */
export type ReconciliationOperation =
  | { type: 'upsert'; message: ChatMessage }
  | {
      type: 'delete'
      message?: ChatMessage | null
      messageId?: ChatMessage['id']
      clientMessageId?: ChatMessage['client_msg_id']
      sender_id?: unknown
      is_mine?: boolean
    }
  | { type: 'clear' }

/** A load of messages that is under way. */
export interface ReconciliationSession {
  readonly chatScope: string
  readonly generation: number
  /** The messages on screen at the beginning, each with a text that tells whether it has changed since. */
  initialState: { message: ChatMessage; fingerprint: string }[]
  readonly operations: ReconciliationOperation[]
}

function fingerprintOf(message: ChatMessage): string {
  try {
    return JSON.stringify(message)
  } catch {
    // A picture that is being uploaded can lead back to itself.
    return Object.entries(message)
      .map(([name, value]) => `${name}:${String(value)}`)
      .sort()
      .join('|')
  }
}

const snapshotMessages = (messages: ChatMessage[]) =>
  messages.map(message => ({ message: { ...message }, fingerprint: fingerprintOf(message) }))

/** What has happened on screen since the snapshot. */
function changesSince(snapshot: ReconciliationSession['initialState'], messages: ChatMessage[]) {
  const left = [...snapshot]
  const changes: ReconciliationOperation[] = []
  for (const message of messages) {
    const place = left.findIndex(seen => isSameChatMessage(seen.message, message))
    const seen = place < 0 ? undefined : left.splice(place, 1)[0]
    if (seen?.fingerprint !== fingerprintOf(message))
      changes.push({ type: 'upsert', message: { ...message } })
  }
  // Two copies may have become one meanwhile: neither of them has been deleted.
  const gone = left.filter(seen => !messages.some(message => isSameChatMessage(seen.message, message)))
  return [...changes, ...gone.map(({ message }) => ({ type: 'delete' as const, message }))]
}

function replay(messages: ChatMessage[], operation: ReconciliationOperation): ChatMessage[] {
  if (operation.type === 'clear') return []
  if (operation.type === 'upsert') return replayMessage(messages, operation.message)
  const { message, messageId, clientMessageId, sender_id, is_mine } = operation
  const named = { id: messageId, client_msg_id: messageId ? null : clientMessageId, sender_id, is_mine }
  return messages.filter(other => ![message ?? {}, named].some(deleted => isSameChatMessage(other, deleted)))
}

/** Lets messages that took long to load come in without erasing what has happened on screen meanwhile. */
export function createChatReconciliation() {
  let generation = 0
  const active = new Set<ReconciliationSession>()

  function requireActive(session: ReconciliationSession) {
    if (!active.has(session)) throw codedError('CHAT_RECONCILIATION_SESSION_INACTIVE')
  }

  return {
    begin(chatScope: string | null | undefined, onScreen: ChatMessage[] = []): ReconciliationSession {
      if (!chatScope) throw codedError('CHAT_RECONCILIATION_SCOPE_REQUIRED')
      const initialState = snapshotMessages(onScreen)
      const session = { chatScope, generation: ++generation, initialState, operations: [] }
      active.add(session)
      return session
    },

    /** Whether no newer load has begun. */
    isLatest: (session: ReconciliationSession) => active.has(session) && session.generation === generation,

    /** For what the list on screen doesn't show, such as the deletion of a message that isn't loaded yet. */
    record(chatScope: string, operation: ReconciliationOperation) {
      for (const session of active) if (session.chatScope === chatScope) session.operations.push(operation)
    },

    /** The loaded messages with everything that has happened since the beginning. */
    merge(
      session: ReconciliationSession,
      loaded: ChatMessage[],
      onScreen: ChatMessage[] = [],
    ): ChatMessage[] {
      requireActive(session)
      const operations = [...session.operations, ...changesSince(session.initialState, onScreen)]
      const copies = loaded.map(message => ({ ...message }))
      return sortMessagesByCreatedAt(operations.reduce(replay, copies))
    },

    /** The screen shows `shown` from now on; what had happened before stays to be replayed. */
    checkpoint(session: ReconciliationSession, shown: ChatMessage[], onScreen: ChatMessage[] = shown) {
      requireActive(session)
      session.operations.push(...changesSince(session.initialState, onScreen))
      session.initialState = snapshotMessages(shown)
    },

    end: (session: ReconciliationSession) => void active.delete(session),

    /** Another chat or account is on screen: no load that is under way counts any more. */
    invalidate() {
      generation++
      active.clear()
    },
  }
}
