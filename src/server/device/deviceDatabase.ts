import { openDB, type DBSchema, type IDBPDatabase, type IDBPTransaction, type StoreNames } from 'idb'
import { withDeadline } from '@/lib/withDeadline'
import { logger } from '../logger'
import type { AssistantDeliveryRecord } from './assistantDeliveries'
import type { CachedChat, CachedMessage } from './chatCache'
import type { OutboxItem } from './offlineQueue'

/** What the device remembers, so that people can go on without a connection. */
export interface DeviceSchema extends DBSchema {
  chats: { key: string; value: CachedChat; indexes: { type: string; updatedAt: string } }
  messages: {
    key: string
    value: CachedMessage
    indexes: { chatId: string; chatId_createdAt: [string, string]; createdAt: string }
  }
  meta: { key: string; value: { key: string; value: unknown; updatedAt?: string } }
  /** Messages that wait to be sent. */
  offlineQueue: { key: string; value: OutboxItem; indexes: { chatId: string; createdAt: string } }
  assistantDeliveries: {
    key: string
    value: AssistantDeliveryRecord
    indexes: {
      ownerUserId: string
      ownerUserId_ackState: [string, string]
      expiresAt: string
      payloadExpiresAt: string
    }
  }
  adminAssistantTurns: {
    key: string
    value: { storageKey: string; ownerAdminId: string; expiresAt: number; [more: string]: unknown }
    indexes: { ownerAdminId: string }
  }
}

type Database = IDBPDatabase<DeviceSchema>
type Stores = StoreNames<DeviceSchema>[]

export const ADMIN_ASSISTANT_TURN_STORE = 'adminAssistantTurns'

let opened: Promise<Database> | null = null

/** The open database. An opening that failed is tried again by the next call. */
export function initDB(): Promise<Database> {
  opened ??= open().catch(error => {
    logger.error('[IndexedDB] Error opening database:', error)
    opened = null
    throw error
  })
  return opened
}

async function open(): Promise<Database> {
  let givenUp = false
  const opening = new Promise<Database>((resolve, reject) => {
    const database = openDB<DeviceSchema>('KivrelChat', 5, {
      upgrade,
      blocked: () => reject(new Error('IndexedDB upgrade is blocked by another client')),
      // Another tab has a newer version of the application: let it upgrade.
      blocking(_version, _newVersion, { target }) {
        ;(target as IDBDatabase).close()
        opened = null
      },
      terminated() {
        opened = null
      },
    })
    database.then(resolve, reject)
    database.then(
      late => givenUp && late.close(),
      () => {},
    )
  })
  try {
    return await withDeadline(
      5000,
      () => opening,
      () => new Error('IndexedDB open timed out'),
    )
  } catch (error) {
    givenUp = true
    throw error
  }
}

type Upgrade = IDBPTransaction<DeviceSchema, Stores, 'versionchange'>

/** Brings a database of any earlier version up to this one. Only messages of the very first version are lost. */
function upgrade(database: Database, oldVersion: number, _newVersion: number | null, transaction: Upgrade) {
  const has = (store: Stores[number]) => database.objectStoreNames.contains(store)

  if (!has('chats')) {
    const chats = database.createObjectStore('chats', { keyPath: 'id' })
    chats.createIndex('type', 'type')
    chats.createIndex('updatedAt', 'updatedAt')
  }
  if (has('messages') && oldVersion < 2) database.deleteObjectStore('messages')
  if (!has('messages')) {
    const messages = database.createObjectStore('messages', { keyPath: 'cacheKey' })
    messages.createIndex('chatId', 'chatId')
    messages.createIndex('chatId_createdAt', ['chatId', 'createdAt'])
    messages.createIndex('createdAt', 'createdAt')
  }
  if (!has('meta')) database.createObjectStore('meta', { keyPath: 'key' })
  if (!has('offlineQueue')) {
    const queue = database.createObjectStore('offlineQueue', { keyPath: 'tempId', autoIncrement: true })
    queue.createIndex('chatId', 'chatId')
    queue.createIndex('createdAt', 'createdAt')
  }
  if (!has('assistantDeliveries')) {
    const deliveries = database.createObjectStore('assistantDeliveries', { keyPath: 'storageKey' })
    deliveries.createIndex('ownerUserId', 'ownerUserId')
    deliveries.createIndex('ownerUserId_ackState', ['ownerUserId', 'ackState'])
    deliveries.createIndex('expiresAt', 'expiresAt')
    deliveries.createIndex('payloadExpiresAt', 'payloadExpiresAt')
  }
  const deliveries = transaction.objectStore('assistantDeliveries')
  if (!deliveries.indexNames.contains('payloadExpiresAt')) {
    deliveries.createIndex('payloadExpiresAt', 'payloadExpiresAt')
  }
  if (!has(ADMIN_ASSISTANT_TURN_STORE)) {
    const turns = database.createObjectStore(ADMIN_ASSISTANT_TURN_STORE, { keyPath: 'storageKey' })
    turns.createIndex('ownerAdminId', 'ownerAdminId')
  }
}

/**
 * Runs the work in one transaction and resolves when it is committed: what is reported as stored is stored.
 * Inside, wait for nothing but the database. `aborted` is the message when the transaction comes to nothing.
 */
export async function change<Names extends Stores, Result>(
  stores: Names,
  work: (transaction: IDBPTransaction<DeviceSchema, Names, 'readwrite'>) => Promise<Result>,
  aborted?: string,
): Promise<Result> {
  const transaction = (await initDB()).transaction(stores, 'readwrite')
  const committed = transaction.done.catch(error => {
    throw aborted ? new Error(aborted, { cause: error }) : error
  })
  committed.catch(() => {}) // heard below, unless the work fails first
  try {
    const result = await work(transaction)
    await committed
    return result
  } catch (error) {
    if (!transaction.error) abort(transaction)
    throw error
  }
}

function abort(transaction: { abort(): void }) {
  try {
    transaction.abort()
  } catch {
    // It is over already.
  }
}

/** Forgets everything that the device remembers, unsent messages included. */
export async function clearAll(): Promise<void> {
  const stores: Stores = [
    'chats',
    'messages',
    'meta',
    'offlineQueue',
    'assistantDeliveries',
    'adminAssistantTurns',
  ]
  const clear = (transaction: IDBPTransaction<DeviceSchema, Stores, 'readwrite'>) =>
    Promise.all(stores.map(store => transaction.objectStore(store).clear()))
  await change(stores, clear, 'IndexedDB account cleanup aborted')
}
