import { unwrap, type IDBPObjectStore } from 'idb'
import { logger } from '../logger'
import { isPendingLocalMessage, type ChatMessage } from './chatMessages'
import { change, initDB, type DeviceSchema } from './deviceDatabase'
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

type WritableStore<Name extends 'chats' | 'messages'> = IDBPObjectStore<
  DeviceSchema,
  Name[],
  Name,
  'readwrite'
>

/** A record that the database refuses is left out; the others are kept. */
function putOrSkip(store: WritableStore<'chats'> | WritableStore<'messages'>, record: object, label: string) {
  const skip = (error: unknown) =>
    logger.warn(`[IndexedDB] Запись пропущена (${label}):`, (error as Error)?.message)
  try {
    const request = (unwrap(store) as IDBObjectStore).put(record)
    request.onerror = event => {
      event.preventDefault() // or the whole transaction would be lost
      event.stopPropagation()
      skip(request.error)
    }
  } catch (error) {
    skip(error)
  }
}

const storableChat = (chat: object, type?: ChatType) => ({
  ...(toStorableValue(chat) as object),
  ...(type && { type }),
})

export const saveChats = (chats: object[], type: ChatType = 'request'): Promise<void> =>
  change(['chats', 'meta'], async transaction => {
    for (const chat of chats) putOrSkip(transaction.objectStore('chats'), storableChat(chat, type), 'chats')
    await transaction.objectStore('meta').put({ key: `chats_${type}_updated`, value: Date.now() })
  })

export async function getChats(type: ChatType = 'request'): Promise<CachedChat[]> {
  const chats = await (await initDB()).getAllFromIndex('chats', 'type', type)
  const time = ({ updatedAt }: CachedChat) => Date.parse(updatedAt ?? '') || 0
  return chats.sort((one, other) => time(other) - time(one))
}

export const getChatById = async (id: string): Promise<CachedChat | undefined> =>
  (await initDB()).get('chats', id)

export const updateChat = (chat: { id: string; [more: string]: unknown }): Promise<void> =>
  change(['chats'], async transaction => {
    const chats = transaction.objectStore('chats')
    putOrSkip(chats, { ...(await chats.get(chat.id)), ...storableChat(chat) }, 'chat')
  })

export async function isCacheStale(type: ChatType, maximumAgeMs = 60_000): Promise<boolean> {
  const savedAt = Number(await getMeta(`chats_${type}_updated`)) || 0
  return Date.now() - savedAt > maximumAgeMs
}

function isoTime(time: ChatMessage['createdAt']): string {
  const read = new Date(time ?? NaN)
  return Number.isNaN(read.getTime()) ? new Date(0).toISOString() : read.toISOString()
}

const messageCacheKey = (chatId: unknown, messageId: unknown) => {
  const key = [chatId, messageId].map(part => String(part ?? ''))
  return key.every(Boolean) ? JSON.stringify(key) : null
}

function buildMessageCacheRecord(chatId: string, message: ChatMessage): CachedMessage | null {
  const cacheKey = messageCacheKey(chatId, message?.id)
  if (!cacheKey) return null
  const createdAt = isoTime(message.createdAt ?? message.created_at)
  return { ...(toStorableValue(message) as ChatMessage), cacheKey, chatId, createdAt }
}

/** With `authoritative` the chat holds exactly these messages afterwards, and those still waiting to be sent. */
export async function saveMessages(
  chatScope: string,
  messages: ChatMessage[],
  { authoritative = false } = {},
) {
  const chatId = String(chatScope ?? '').trim()
  if (!chatId) throw new TypeError('Chat cache id is required')
  const records = messages
    .map(message => buildMessageCacheRecord(chatId, message))
    .filter(record => record !== null)
  const keys = new Set(records.map(({ cacheKey }) => cacheKey))
  const cursor = `cursor_${chatId}`

  await change(['messages', 'meta'], async transaction => {
    const store = transaction.objectStore('messages')
    const meta = transaction.objectStore('meta')
    if (authoritative) {
      for (const old of await store.index('chatId').getAll(chatId)) {
        if (!keys.has(old.cacheKey) && !isPendingLocalMessage(old)) void store.delete(old.cacheKey)
      }
    }
    for (const record of records) putOrSkip(store, record, 'message')
    const oldest = records.map(({ createdAt }) => createdAt).sort()[0]
    if (oldest) await meta.put({ key: cursor, value: oldest })
    else if (authoritative) await meta.delete(cursor)
  })
}

/** The newest messages of a chat, or the newest before a time, oldest first. */
export async function getMessages(
  chatScope: string,
  limit = 50,
  before: string | null = null,
): Promise<Omit<CachedMessage, 'cacheKey'>[]> {
  const chatId = String(chatScope ?? '').trim()
  if (!chatId || limit <= 0) return []
  const range = IDBKeyRange.bound([chatId, ''], [chatId, before ?? '\uffff'], false, before !== null)
  const found: Omit<CachedMessage, 'cacheKey'>[] = []
  const transaction = (await initDB()).transaction('messages')
  let cursor = await transaction.store.index('chatId_createdAt').openCursor(range, 'prev')
  while (cursor && found.length < limit) {
    const { cacheKey: _, ...message } = cursor.value
    found.push(message)
    cursor = await cursor.continue()
  }
  return found.reverse()
}

/** False when the message has no id to keep it under. */
export async function addMessage(message: ChatMessage, chatScope: string): Promise<boolean> {
  const record = buildMessageCacheRecord(String(chatScope ?? '').trim(), message)
  if (!record) return false
  await change(['messages'], async transaction =>
    putOrSkip(transaction.objectStore('messages'), record, 'message'),
  )
  return true
}

export async function deleteCachedMessage(messageId: unknown, chatScope: string): Promise<boolean> {
  const cacheKey = messageCacheKey(chatScope, messageId)
  if (!cacheKey) return false
  return change(['messages'], async transaction => {
    const messages = transaction.objectStore('messages')
    if (!(await messages.getKey(cacheKey))) return false
    await messages.delete(cacheKey)
    return true
  })
}

export async function getMessageCount(chatScope: string): Promise<number> {
  const chatId = String(chatScope ?? '').trim()
  return chatId ? (await initDB()).countFromIndex('messages', 'chatId', chatId) : 0
}

/** Keeps the newest messages of each chat. */
export async function cleanupOldMessages(kept = 200): Promise<void> {
  const chats: string[] = []
  const { store } = (await initDB()).transaction('messages')
  let cursor = await store.index('chatId').openKeyCursor(null, 'nextunique')
  while (cursor) {
    chats.push(cursor.key)
    cursor = await cursor.continue()
  }
  for (const chatId of chats) {
    await change(['messages'], async transaction => {
      const messages = transaction.objectStore('messages')
      const range = IDBKeyRange.bound([chatId, ''], [chatId, '\uffff'])
      const keys = await messages.index('chatId_createdAt').getAllKeys(range)
      await Promise.all(keys.slice(0, Math.max(0, keys.length - kept)).map(key => messages.delete(key)))
    })
  }
}

export const getMeta = async (key: string): Promise<unknown> =>
  (await (await initDB()).get('meta', key))?.value

export const setMeta = (key: string, value: unknown): Promise<unknown> =>
  change(['meta'], transaction => transaction.objectStore('meta').put({ key, value }))
