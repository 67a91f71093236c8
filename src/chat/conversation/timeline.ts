import { computed, shallowRef, triggerRef } from 'vue'
import {
  isPendingLocalMessage,
  isTemporaryId,
  joinCopies,
  parseTime,
  senderIdOf,
  writtenAt,
  type ChatMessage,
} from '@/server/device/chatMessages'

export type Timeline = ReturnType<typeof createTimeline>

/** A message keeps what its sender's device has called it; "temp-" stands before that until the service has it. */
const nameOf = (id: unknown) => String(id ?? '').replace(/^temp-/, '')
/** What others' devices call their messages means nothing here, and might be the name of another one. */
const namesOf = ({ id, client_msg_id, is_mine }: ChatMessage) =>
  [is_mine && client_msg_id, id].filter(Boolean).map(nameOf)

/**
 * Puts messages in order by time. Of one moment are first those that the service has, in its own order, and then the
 * others as they come.
 */
export const timeSortKey = (message: ChatMessage) =>
  `${new Date(writtenAt(message) || 0).toISOString()}_${isTemporaryId(message.id) ? '~' : message.id}`

/**
 * The messages of a chat, each of them once and in order of time. Live events must not be felt with ten thousand of
 * them on screen, so nothing here looks at them all, but for the copy that is shown.
 */
export function createTimeline(me: string) {
  const rows: ChatMessage[] = []
  const sortKeys: string[] = []
  const called = new Map<string, ChatMessage>()
  /** The ids of deleted messages: no copy that was long on its way brings them back. */
  const deleted = new Set<string>()
  const shown = shallowRef(rows)
  const changed = () => triggerRef(shown)

  /** With whose it is, of which type and of when, whoever has sent the record. */
  function complete(message: ChatMessage, otherwise: ChatMessage['createdAt']): ChatMessage {
    const { message_type, voice_url, video_url, image_url, document_url, createdAt, created_at } = message
    const medium =
      (voice_url && 'voice') ||
      (video_url && 'video') ||
      (image_url && 'image') ||
      (document_url && 'document')
    const sender = senderIdOf(message)
    const time = [createdAt, created_at].find(parseTime) ?? otherwise
    return {
      ...message,
      message_type: message_type ?? (medium || 'text'),
      is_mine: message_type !== 'system' && (sender ? sender === me : Boolean(message.is_mine)),
      // Under both names, or the clock of the sender's device would go on ruling under the other one.
      createdAt: time,
      created_at: time,
    }
  }

  function takeOut(message: ChatMessage) {
    const index = rows.lastIndexOf(message)
    rows.splice(index, 1)
    sortKeys.splice(index, 1)
    for (const name of namesOf(message)) called.delete(name)
  }

  function indexAfter(key: string) {
    let [from, to] = [0, sortKeys.length]
    while (from < to) {
      const middle = (from + to) >> 1
      if (sortKeys[middle]! > key) to = middle
      else from = middle + 1
    }
    return from
  }

  function putIn(message: ChatMessage) {
    const key = timeSortKey(message)
    const index = indexAfter(key)
    rows.splice(index, 0, message)
    sortKeys.splice(index, 0, key)
    for (const name of namesOf(message)) called.set(name, message)
  }

  function replace(known: ChatMessage, message: ChatMessage) {
    rows[rows.lastIndexOf(known)] = message
    for (const name of namesOf(message)) called.set(name, message)
  }

  const list = computed<readonly ChatMessage[]>(() => [...shown.value])

  return {
    /** The oldest first. */
    list,
    /** By the service's id, the temporary one or `client_msg_id`. */
    find: (id: unknown) => (shown.value, called.get(nameOf(id))),
    isDeleted: (id: unknown) => (shown.value, deleted.has(String(id))),

    /** A new message, or a newer copy. What has no id can't be told from others, and is left out. */
    put(copy: ChatMessage, otherwise: ChatMessage['createdAt'] = new Date().toISOString()) {
      const message = complete(copy, otherwise)
      const names = namesOf(message)
      if (!names.length) return
      // It may be there twice: as it was sent, and as the service has told of it without the device's name for it.
      const copies = [...new Set(names.map(name => called.get(name)).filter(known => known !== undefined))]
      if (deleted.has(String(message.id))) {
        copies.forEach(takeOut)
        return changed()
      }
      const joined = copies.length ? joinCopies(Object.assign({}, ...copies), message) : message
      if (copies.length === 1 && timeSortKey(copies[0]!) === timeSortKey(joined)) replace(copies[0]!, joined)
      else {
        copies.forEach(takeOut)
        putIn(joined)
      }
      changed()
    },

    /** Its place in time stays. */
    change(known: ChatMessage, fields: Partial<ChatMessage>) {
      replace(known, { ...known, ...fields })
      changed()
    },

    remove(id: unknown) {
      const known = called.get(nameOf(id))
      if (known) takeOut(known)
      if (!isTemporaryId(id)) deleted.add(String(id))
      changed()
    },

    /** All that the service has, from this message on if one is given. What isn't sent yet stays. */
    removeSent(from?: ChatMessage) {
      const start = from ? rows.lastIndexOf(from) : 0
      for (const message of rows.slice(start).reverse()) {
        if (!isPendingLocalMessage(message)) takeOut(message)
      }
      changed()
    },

    /** Only the newest stay in memory. */
    shorten(count: number) {
      const older = rows.splice(0, Math.max(0, rows.length - count))
      sortKeys.splice(0, older.length)
      for (const name of older.flatMap(namesOf)) called.delete(name)
      changed()
      void list.value // until it is read again, it holds all of them
    },
  }
}
