import { unwrap } from 'idb'
import { logger } from '../logger'
import { isPendingLocalMessage, parseTime, writtenAt, type ChatMessage } from './chatMessages'
import { change, initDB, read } from './deviceDatabase'
import { toStorableValue } from './storable'

export type ChatType = 'request' | 'direct' | 'city' | 'global'

export interface CachedChat {
  id: string
  type: ChatType
  updatedAt?: string
  [more: string]: unknown
}

export interface CachedMessage extends ChatMessage {
  cacheKey: string
  /** The scope that the chat screens keep it under, never the id that the service knows. */
  chatId: string
  createdAt: string
}

/** Whether the record is kept. One that the database refuses is left out, without harm to the others. */
const putOrSkip = (store: IDBObjectStore, record: object, label: string) =>
  new Promise<boolean>(resolve => {
    const skip = (error: unknown) => {
      logger.warn(`[IndexedDB] Запись пропущена (${label}):`, (error as Error | null)?.message)
      resolve(false)
    }
    try {
      const request = store.put(record)
      request.onsuccess = () => resolve(true)
      request.onerror = event => {
        event.preventDefault() // or the database would abort the transaction
        event.stopPropagation() // or idb would report the transaction as failed
        skip(request.error)
      }
    } catch (error) {
      skip(error)
    }
  })

/** The list of a kind as it is now: what is missing in it goes. Gives the ids of those. */
export const saveChats = (
  chats: { id?: unknown; [more: string]: unknown }[],
  type: ChatType = 'request',
): Promise<string[]> =>
  change(['chats', 'meta'], async transaction => {
    const store = transaction.objectStore('chats')
    const ids = new Set<unknown>(chats.map(({ id }) => id))
    const gone = (await store.index('type').getAllKeys(type)).filter(id => !ids.has(id))
    await Promise.all([
      ...gone.map(id => store.delete(id)),
      ...chats.map(chat => putOrSkip(unwrap(store), { ...toStorableValue(chat), type }, 'chats')),
    ])
    await transaction.objectStore('meta').put({ key: `chats_${type}_updated`, value: Date.now() })
    return gone
  })

/** Those with the newest message first. */
export async function getChats(type: ChatType = 'request'): Promise<CachedChat[]> {
  const chats = await (await initDB()).getAllFromIndex('chats', 'type', type)
  const updated = (chat: CachedChat) => parseTime(chat.updatedAt) || 0
  return chats.sort((one, other) => updated(other) - updated(one))
}

export const getChatById = async (id: string): Promise<CachedChat | undefined> =>
  (await initDB()).get('chats', id)

export const updateChat = (chat: { id: string; [more: string]: unknown }): Promise<void> =>
  change(['chats'], async transaction => {
    const store = transaction.objectStore('chats')
    const changed = { ...(await store.get(chat.id)), ...toStorableValue(chat) }
    await putOrSkip(unwrap(store), changed, 'chat')
  })

/** Gone from the person's list, until that is loaded again. */
export const removeChat = (id: string): Promise<void> =>
  change(['chats'], transaction => transaction.objectStore('chats').delete(id))

export async function isCacheStale(type: ChatType, maximumAgeMs = 60_000): Promise<boolean> {
  const savedAt = await getMeta(`chats_${type}_updated`)
  return !savedAt || Date.now() - Number(savedAt) > maximumAgeMs
}

function messageCacheKey(chatId: string, messageId: ChatMessage['id']): string | null {
  const id = String(messageId ?? '')
  return chatId && id ? JSON.stringify([chatId, id]) : null
}

function buildMessageCacheRecord(chatId: string, message: ChatMessage): CachedMessage | null {
  const cacheKey = messageCacheKey(chatId, message.id)
  if (!cacheKey) return null
  const createdAt = new Date(writtenAt(message) || 0).toISOString()
  return { ...toStorableValue(message), cacheKey, chatId, createdAt }
}

/** With `authoritative` the chat holds exactly these messages afterwards, and those still waiting to be sent. */
export async function saveMessages(
  chatScope: string,
  messages: ChatMessage[],
  { authoritative = false } = {},
): Promise<void> {
  const chatId = chatScope.trim()
  if (!chatId) throw new TypeError('Chat cache id is required')
  const records = messages
    .map(message => buildMessageCacheRecord(chatId, message))
    .filter(record => record !== null)
  const keys = new Set(records.map(({ cacheKey }) => cacheKey))
  const oldest = records.map(({ createdAt }) => createdAt).sort()[0]

  await change(['messages', 'meta'], async transaction => {
    const store = transaction.objectStore('messages')
    const meta = transaction.objectStore('meta')
    if (authoritative) {
      const kept = await store.index('chatId').getAll(chatId)
      const gone = kept.filter(old => !keys.has(old.cacheKey) && !isPendingLocalMessage(old))
      await Promise.all(gone.map(({ cacheKey }) => store.delete(cacheKey)))
    }
    await Promise.all(records.map(record => putOrSkip(unwrap(store), record, 'message')))
    if (oldest) await meta.put({ key: `cursor_${chatId}`, value: oldest })
    else if (authoritative) await meta.delete(`cursor_${chatId}`)
  })
}

/** The messages of a chat written before a time, in the index `chatId_createdAt`. */
const writtenBefore = (chatId: string, time = '\uffff') =>
  IDBKeyRange.bound([chatId, ''], [chatId, time], false, true)

/** The newest messages of a chat, or the newest before a time, oldest first. */
export async function getMessages(
  chatScope: string,
  limit = 50,
  before?: string | null,
): Promise<Omit<CachedMessage, 'cacheKey'>[]> {
  const chatId = chatScope.trim()
  if (!chatId || limit <= 0) return []
  return read(['messages'], async transaction => {
    const found: Omit<CachedMessage, 'cacheKey'>[] = []
    const index = transaction.objectStore('messages').index('chatId_createdAt')
    for await (const { value } of index.iterate(writtenBefore(chatId, before || undefined), 'prev')) {
      const { cacheKey: _, ...message } = value
      if (found.push(message) >= limit) break
    }
    return found.reverse()
  })
}

/** Whether the message is kept now; one without an id can't be. */
export async function addMessage(
  message: ChatMessage,
  chatScope: string,
  { onlyIfKept = false } = {},
): Promise<boolean> {
  const record = buildMessageCacheRecord(chatScope.trim(), message)
  if (!record) return false
  return change(['messages'], async transaction => {
    const messages = transaction.objectStore('messages')
    if (onlyIfKept && !(await messages.getKey(record.cacheKey))) return false
    return putOrSkip(unwrap(messages), record, 'message')
  })
}

/** Whether there was such a message. */
export async function deleteCachedMessage(messageId: ChatMessage['id'], chatScope: string): Promise<boolean> {
  const cacheKey = messageCacheKey(chatScope.trim(), messageId)
  if (!cacheKey) return false
  return change(['messages'], async transaction => {
    const messages = transaction.objectStore('messages')
    const found = (await messages.getKey(cacheKey)) !== undefined
    await messages.delete(cacheKey)
    return found
  })
}

export async function getMessageCount(chatScope: string): Promise<number> {
  const chatId = chatScope.trim()
  return chatId ? (await initDB()).countFromIndex('messages', 'chatId', chatId) : 0
}

/** Keeps the newest messages of each chat. */
export async function cleanupOldMessages(kept = 200): Promise<void> {
  const chats = await read(['messages'], async transaction => {
    const ids: string[] = []
    const index = transaction.objectStore('messages').index('chatId')
    for await (const { key } of index.iterate(null, 'nextunique')) ids.push(key)
    return ids
  })
  for (const chatId of chats) {
    await change(['messages'], async transaction => {
      const messages = transaction.objectStore('messages')
      const keys = await messages.index('chatId_createdAt').getAllKeys(writtenBefore(chatId))
      const surplus = keys.slice(0, Math.max(0, keys.length - kept))
      await Promise.all(surplus.map(key => messages.delete(key)))
    })
  }
}

export const getMeta = async (key: string): Promise<unknown> =>
  (await (await initDB()).get('meta', key))?.value

export const setMeta = async (key: string, value: unknown): Promise<void> => {
  await change(['meta'], transaction => transaction.objectStore('meta').put({ key, value }))
}
