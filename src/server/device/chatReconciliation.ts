import { codedError } from '@/lib/codedError'
import {
  applyReconciliationOperations,
  isSameChatMessage,
  type ChatMessage,
  type ReconciliationOperation,
} from './chatMessages'

/** A load of messages that is under way, and what has happened on screen since it began. */
export interface ReconciliationSession {
  readonly chatScope: string
  readonly generation: number
  /** The messages on screen at the beginning, each with a text that tells whether it has changed since. */
  initialState: { message: ChatMessage; fingerprint: string }[]
  operations: ReconciliationOperation[]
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
  for (const { message } of left) {
    changes.push({ type: 'delete', message, messageId: message.id, clientMessageId: message.client_msg_id })
  }
  return changes
}

/** Lets a page that took long to load come in without erasing what has happened on screen meanwhile. */
export function createChatReconciliation() {
  let generation = 0
  const active = new Set<ReconciliationSession>()

  function requireActive(session: ReconciliationSession) {
    if (!active.has(session)) throw codedError('CHAT_RECONCILIATION_SESSION_INACTIVE')
  }

  return {
    begin(chatScope: unknown, messages: ChatMessage[] = []): ReconciliationSession {
      const scope = String(chatScope ?? '')
      if (!scope) throw codedError('CHAT_RECONCILIATION_SCOPE_REQUIRED')
      const session = {
        chatScope: scope,
        generation: ++generation,
        initialState: snapshotMessages(messages),
        operations: [],
      }
      active.add(session)
      return session
    },

    /** Whether no newer load has begun. */
    isLatest: (session: ReconciliationSession) => active.has(session) && session.generation === generation,

    /** For events that the list on screen doesn't show, such as the deletion of a message that isn't loaded. */
    record(chatScope: unknown, operation: ReconciliationOperation) {
      for (const session of active) {
        if (session.chatScope === String(chatScope ?? '')) session.operations.push({ ...operation })
      }
    },

    /** The loaded page with everything that has happened since the beginning. */
    merge(session: ReconciliationSession, page: ChatMessage[], onScreen: ChatMessage[] = []): ChatMessage[] {
      requireActive(session)
      const changes = changesSince(session.initialState, onScreen)
      return applyReconciliationOperations(page, [...session.operations, ...changes])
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
