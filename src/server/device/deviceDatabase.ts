import { openDB, unwrap, type DBSchema, type IDBPDatabase, type IDBPTransaction, type StoreNames } from 'idb'
import { pause } from '@/lib/pause'
import { localStore } from '@/lib/safeStorage'
import { logger } from '../logger'
import type { StoredAdminTurn } from './adminAssistantTurns'
import type { AssistantDeliveryRecord } from './assistantDeliveries'
import type { CachedChat, CachedMessage } from './chatCache'
import type { OutboxItem } from './offlineQueue'

/** What the device remembers, so that people can go on without a connection. */
interface DeviceSchema extends DBSchema {
  chats: { key: string; value: CachedChat; indexes: { type: string; updatedAt: string } }
  messages: {
    key: string
    value: CachedMessage
    indexes: { chatId: string; chatId_createdAt: [string, string]; createdAt: string }
  }
  meta: {
    key: string
    /** `ownerUserId` names the writer of what the service doesn't have yet. */
    value: { key: string; value: unknown; updatedAt?: string; ownerUserId?: string | null }
  }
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
    value: StoredAdminTurn
    indexes: { ownerAdminId: string }
  }
}

type Database = IDBPDatabase<DeviceSchema>
type Store = StoreNames<DeviceSchema>

export const ADMIN_ASSISTANT_TURN_STORE = 'adminAssistantTurns'

interface StoreLayout extends IDBObjectStoreParameters {
  indexes?: Record<string, string | string[]>
}

const STORES: Record<Store, StoreLayout> = {
  chats: { keyPath: 'id', indexes: { type: 'type', updatedAt: 'updatedAt' } },
  messages: {
    keyPath: 'cacheKey',
    indexes: { chatId: 'chatId', chatId_createdAt: ['chatId', 'createdAt'], createdAt: 'createdAt' },
  },
  meta: { keyPath: 'key' },
  offlineQueue: {
    keyPath: 'tempId',
    autoIncrement: true,
    indexes: { chatId: 'chatId', createdAt: 'createdAt' },
  },
  assistantDeliveries: {
    keyPath: 'storageKey',
    indexes: {
      ownerUserId: 'ownerUserId',
      ownerUserId_ackState: ['ownerUserId', 'ackState'],
      expiresAt: 'expiresAt',
      payloadExpiresAt: 'payloadExpiresAt',
    },
  },
  [ADMIN_ASSISTANT_TURN_STORE]: { keyPath: 'storageKey', indexes: { ownerAdminId: 'ownerAdminId' } },
}

/** Adds what an earlier version of the database lacks. Its records stay, but for the messages of the first one. */
function upgrade(database: IDBDatabase, oldVersion: number, transaction: IDBTransaction) {
  const has = (store: string) => database.objectStoreNames.contains(store)

  if (oldVersion < 2 && has('messages')) database.deleteObjectStore('messages')
  for (const [name, { indexes = {}, ...options }] of Object.entries(STORES)) {
    const store = has(name) ? transaction.objectStore(name) : database.createObjectStore(name, options)
    for (const [index, path] of Object.entries(indexes)) {
      if (!store.indexNames.contains(index)) store.createIndex(index, path)
    }
  }
}

let opened: Promise<Database> | null = null

const forget = () => {
  opened = null
}

/** The database as it was left. An opening that failed is tried again by the next call. */
function connect(): Promise<Database> {
  opened ??= open().catch(error => {
    logger.error('[IndexedDB] Error opening database:', error)
    forget()
    throw error
  })
  return opened
}

/** Names the account that has signed in last, until nothing of anybody else is left in the database. */
const CLEAR_FOR = 'kivrel_clear_database_for_v1'

/** The open database. What others have left there goes first, in whichever tab or visit it opens again. */
export async function initDB(): Promise<Database> {
  const database = await connect()
  const account = localStore.read(CLEAR_FOR)
  if (account === undefined) throw new Error('Nobody can tell whose data the database holds')
  if (account) {
    await clearInTurn(account)
    // Another tab may have signed somebody else in meanwhile.
    if (localStore.read(CLEAR_FOR) === account) localStore.remove(CLEAR_FOR)
  }
  return database
}

/**
 * Leaves an account that signs in only what it has still to send. A database that doesn't open, as on a full phone, or
 * gives no answer keeps nobody out: it is cleared before anybody uses it again. False when not even that can be noted.
 */
export async function clearForSignIn(account: string): Promise<boolean> {
  if (!localStore.write(CLEAR_FOR, account)) return false
  if (await connect().catch(() => null)) {
    await soon(initDB()).catch(error => {
      if (!isSilent) throw error
    })
  }
  return true
}

async function open(): Promise<Database> {
  let giveUp: (reason: Error) => void
  const obstacle = new Promise<never>((_, reject) => {
    giveUp = reject
  })
  const opening = openDB<DeviceSchema>('KivrelChat', 5, {
    upgrade(database, oldVersion, _newVersion, transaction) {
      transaction.done.catch(() => {}) // the opening itself fails with it
      upgrade(unwrap(database), oldVersion, unwrap(transaction))
    },
    blocked: () => giveUp(new Error('IndexedDB upgrade is blocked by another client')),
    // Another tab has a newer version of the application: let it upgrade.
    blocking(_version, _newVersion, { target }) {
      ;(target as IDBDatabase).close()
      forget()
    },
    terminated: forget,
  })
  const answered = new AbortController()
  try {
    return await Promise.race([opening, obstacle, timeOut(answered.signal)])
  } catch (error) {
    // Whatever opens later, nobody waits for it any more.
    opening.then(
      late => late.close(),
      () => {},
    )
    throw error
  } finally {
    answered.abort()
  }
}

/**
 * Fails after five seconds in which the page could have heard of the database. On a busy device it may be open long
 * before the page gets to know it: however late a second ends, only one has passed.
 */
async function timeOut(answered: AbortSignal): Promise<never> {
  for (let second = 0; second < 5 && !answered.aborted; second++) await pause(1000, answered)
  throw new Error('IndexedDB open timed out')
}

let isSilent = false

/**
 * For whoever can't wait: fails after five seconds, and from then on at once until the database is heard of again. A phone
 * may put another page to sleep in the middle of a change, which then holds the database for half an hour. The work
 * itself goes on and is done in its turn.
 */
export async function soon<Result>(work: Promise<Result>): Promise<Result> {
  const answered = new AbortController()
  const end = () => answered.abort()
  work.then(() => (isSilent = false)).then(end, end)
  if (isSilent) throw new Error('IndexedDB gives no answer')
  const silence = timeOut(answered.signal).catch(error => {
    if (!answered.signal.aborted) {
      isSilent = true
      forget() // the process behind the connection may be gone, and nobody has told this page
    }
    throw error
  })
  return Promise.race([work, silence])
}

/**
 * Runs the work in one transaction and resolves when it is committed: what is reported as stored is stored.
 * Inside, wait for nothing but the database. `aborted` is the message when the database gives up without a reason.
 */
const inTransaction =
  <Mode extends 'readonly' | 'readwrite'>(mode: Mode, getDatabase = initDB) =>
  async <Names extends Store[], Result>(
    stores: Names,
    work: (transaction: IDBPTransaction<DeviceSchema, Names, Mode>) => Promise<Result>,
    aborted?: string,
  ): Promise<Result> => {
    const transaction = (await getDatabase()).transaction(stores, mode)
    transaction.done.catch(() => {}) // heard below, unless the work fails first
    try {
      const result = await work(transaction)
      await transaction.done
      return result
    } catch (error) {
      try {
        transaction.abort()
      } catch {
        // It is over already.
      }
      const withoutReason = error instanceof DOMException && error.name === 'AbortError'
      throw aborted && withoutReason ? new Error(aborted, { cause: error }) : error
    }
  }

export const read = inTransaction('readonly')
export const change = inTransaction('readwrite')
const changeAsLeft = inTransaction('readwrite', connect)

/** Names in `meta` that belong to the messages which wait to be sent. */
export const OUTBOX_SEQUENCE = 'message_outbox_enqueue_sequence_v1'
export const attachmentKey = (tempId: string) => `message_outbox_attachment:${tempId}`

/** Forgets everything that the device remembers, but for what `writer`, an account, has still to send. */
export const clearAll = (writer?: string | null): Promise<void> => soon(clearInTurn(writer))

async function clearInTurn(writer: string | null = null): Promise<void> {
  const stores = [...(await connect()).objectStoreNames]
  async function clear(transaction: IDBPTransaction<DeviceSchema, Store[], 'readwrite'>) {
    const isOwn = ({ ownerUserId }: { ownerUserId?: string | null }) => ownerUserId === writer
    const messages = writer ? await transaction.objectStore('offlineQueue').getAll() : []
    const others = writer ? await transaction.objectStore('meta').getAll() : []
    const kept = [
      ...messages.filter(isOwn).flatMap(({ tempId }) => [tempId, attachmentKey(tempId), OUTBOX_SEQUENCE]),
      ...others.filter(isOwn).map(({ key }) => key),
    ]
    const clearStore = async (name: Store) => {
      const store = transaction.objectStore(name)
      if (!kept.length || !['offlineQueue', 'meta'].includes(name)) return store.clear()
      const gone = (await store.getAllKeys()).filter(key => !kept.includes(key))
      await Promise.all(gone.map(key => store.delete(key)))
    }
    await Promise.all(stores.map(clearStore))
  }
  const attempt = () => changeAsLeft(stores, clear, 'IndexedDB account cleanup aborted')
  if (!writer) return attempt()
  try {
    // What fails only in passing must cost nobody their messages.
    await attempt().catch(attempt)
  } catch (error) {
    // A damaged record must keep nobody from signing in.
    logger.warn('[IndexedDB] What was still to be sent could not be kept:', error)
    await clearInTurn()
  }
}
