import 'fake-indexeddb/auto'
import { deleteDB, openDB } from 'idb'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { getMessages } from './chatCache'
import { change, clearAll, clearForSignIn, initDB, soon } from './deviceDatabase'
import { enqueueMessageOutbox, getOfflineQueue, type QueuedAttachment } from './offlineQueue'
import { testOutboxItem } from './testOutboxItem'

const createdAt = '2026-12-01T10:00:00.000Z'

/** The database as an earlier version of the application left it, still open. */
const openOld = (version: number) =>
  openDB('KivrelChat', version, {
    upgrade(database) {
      const messages = database.createObjectStore('messages', { keyPath: version < 2 ? 'id' : 'cacheKey' })
      void messages.put({ id: 'm1', cacheKey: '["chat","m1"]', chatId: 'chat', createdAt })
      if (version > 1) messages.createIndex('chatId_createdAt', ['chatId', 'createdAt'])
      const queue = database.createObjectStore('offlineQueue', { keyPath: 'tempId', autoIncrement: true })
      void queue.put({ tempId: 'temp-1', content: 'Я на месте', createdAt })
      if (version < 3) return
      const deliveries = database.createObjectStore('assistantDeliveries', { keyPath: 'storageKey' })
      void deliveries.put({ storageKey: 'delivery', payloadExpiresAt: createdAt })
    },
  })

beforeEach(async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  localStorage.clear()
  await deleteDB('KivrelChat') // an open database gives way to that
})

it.each([
  { version: 1, messages: 0, deliveries: 0 }, // the messages of the very first version are given up
  { version: 3, messages: 1, deliveries: 1 },
])('brings version $version up to date and keeps its records', async ({ version, messages, deliveries }) => {
  ;(await openOld(version)).close()
  const database = await initDB()
  expect([...database.objectStoreNames]).toHaveLength(6)
  expect(await getOfflineQueue()).toMatchObject([{ tempId: 'temp-1', content: 'Я на месте' }])
  expect(await getMessages('chat')).toHaveLength(messages)
  expect(await database.countFromIndex('assistantDeliveries', 'payloadExpiresAt')).toBe(deliveries)
})

it('does not wait for a tab that keeps an earlier version open', async () => {
  const old = await openOld(3)
  await expect(initDB()).rejects.toThrow('IndexedDB upgrade is blocked by another client')

  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const second = expect(initDB()).rejects.toThrow('IndexedDB open timed out')
  await vi.advanceTimersByTimeAsync(5000)
  vi.useRealTimers()
  await second

  const close = vi.spyOn(IDBDatabase.prototype, 'close')
  old.close()
  expect(await getOfflineQueue()).toHaveLength(1)
  expect(close, 'the old one and two that opened too late').toHaveBeenCalledTimes(3)
})

it('lets nobody wait for a page that sleeps in the middle of a change, and does all the same what they asked for', async () => {
  const sleeping = (await initDB()).transaction(['meta', 'offlineQueue'], 'readwrite')
  let isAsleep = true
  const asleep = (async () => {
    while (isAsleep) await sleeping.objectStore('meta').get('nothing')
  })()

  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const storing = enqueueMessageOutbox(testOutboxItem())
  const first = expect(soon(storing)).rejects.toThrow('timed out')
  await vi.advanceTimersByTimeAsync(5000)
  await first
  await expect(soon(getOfflineQueue()), 'at once').rejects.toThrow('gives no answer')
  expect(await clearForSignIn('anna')).toBe(true)
  vi.useRealTimers()

  isAsleep = false
  await asleep
  await storing
  expect(await soon(getOfflineQueue())).toHaveLength(1)
})

it('leaves everything as it was when an upgrade fails, and tries again', async () => {
  ;(await openOld(3)).close()
  vi.spyOn(IDBDatabase.prototype, 'createObjectStore').mockImplementationOnce(() => {
    throw new DOMException('The device is full', 'QuotaExceededError')
  })
  await expect(initDB()).rejects.toThrow()
  expect(await getMessages('chat')).toHaveLength(1)
})

it('says that a browser which forbids storage does so', async () => {
  vi.spyOn(indexedDB, 'open').mockImplementationOnce(() => {
    throw new DOMException('Storage is forbidden', 'SecurityError')
  })
  await expect(clearAll()).rejects.toThrow('Storage is forbidden')
  await clearAll()
})

it('stores all of a change or nothing', async () => {
  const store = (fault?: Error) =>
    change(['meta', 'chats'], async transaction => {
      await transaction.objectStore('meta').put({ key: 'one', value: 1 })
      if (fault) throw fault
    })
  await expect(store(new Error('Refused'))).rejects.toThrow('Refused')
  expect(await (await initDB()).count('meta')).toBe(0)
  await store()
  expect(await (await initDB()).count('meta')).toBe(1)
})

it('forgets everything, or says that it could not', async () => {
  const database = await initDB()
  await database.put('meta', { key: 'one', value: 1 })
  await database.put('offlineQueue', testOutboxItem())
  await database.put('adminAssistantTurns', { storageKey: 'turn', ownerAdminId: 'root', expiresAt: 1 })
  const counts = () => Promise.all([...database.objectStoreNames].map(store => database.count(store)))

  const clear = IDBObjectStore.prototype.clear
  vi.spyOn(IDBObjectStore.prototype, 'clear').mockImplementationOnce(function (this: IDBObjectStore) {
    const request = clear.call(this)
    request.addEventListener('success', () => this.transaction.abort())
    return request
  })
  await expect(clearAll()).rejects.toThrow('IndexedDB account cleanup aborted')
  expect((await counts()).filter(Boolean)).toHaveLength(3)
  await clearAll()
  expect((await counts()).filter(Boolean)).toEqual([])
})

describe('for somebody who has still something to send', () => {
  const attachment = { kind: 'document', blob: new Blob(['bill']), name: 'Счёт.pdf' } as QueuedAttachment
  const write = (tempId: string, ownerUserId: string) =>
    enqueueMessageOutbox(testOutboxItem({ tempId, ownerUserId, attachment }))
  const left = async () => {
    const database = await initDB()
    return [
      await database.getAllKeys('offlineQueue'),
      await database.count('meta'),
      await database.count('chats'),
    ]
  }

  beforeEach(async () => {
    await write('temp-1', 'igor')
    await write('temp-2', 'anna')
    await change(['meta', 'chats'], async transaction => {
      const meta = transaction.objectStore('meta')
      await meta.put({ key: 'photo', value: {}, ownerUserId: 'anna' })
      await meta.put({ key: 'photo of an earlier version', value: {} })
      await transaction.objectStore('chats').put({ id: 'chat' } as never)
    })
  })

  it('forgets everything else, and what they write next keeps its place behind that', async () => {
    await clearAll('anna')
    expect(await left()).toEqual([['temp-2'], 3, 0])
    await write('temp-3', 'anna')
    expect(await getOfflineQueue()).toMatchObject([
      { tempId: 'temp-2', attachment: { name: 'Счёт.pdf' } },
      { tempId: 'temp-3' },
    ])
    await clearAll('igor')
    expect(await left()).toEqual([[], 0, 0])
  })

  it("forgets everything only when a record can't be read a second time either", async () => {
    vi.spyOn(console, 'warn').mockReturnValue()
    const fail = () => {
      throw new DOMException('Failed to read large IndexedDB value', 'DataError')
    }
    const reading = vi.spyOn(IDBObjectStore.prototype, 'getAll').mockImplementationOnce(fail)
    await clearAll('anna')
    expect(await left()).toEqual([['temp-2'], 3, 0])
    reading.mockImplementation(fail)
    await clearAll('anna')
    expect(await left()).toEqual([[], 0, 0])
  })

  describe('at their sign-in', () => {
    const refuse = () => {
      throw new DOMException('The device is full', 'UnknownError')
    }
    beforeEach(() => void vi.spyOn(console, 'warn').mockReturnValue())

    it('needs no database, and every page clears it before anything else', async () => {
      vi.resetModules()
      const otherPage = await import('./deviceDatabase')
      vi.spyOn(indexedDB, 'open').mockImplementationOnce(refuse)
      expect(await otherPage.clearForSignIn('anna')).toBe(true)

      const clear = vi.spyOn(IDBObjectStore.prototype, 'clear').mockImplementation(refuse)
      await expect(getOfflineQueue()).rejects.toThrow('The device is full')
      clear.mockRestore()
      expect(await Promise.all([getOfflineQueue(), left()])).toMatchObject([
        [{ tempId: 'temp-2' }],
        [['temp-2'], 3, 0],
      ])
      await write('temp-3', 'igor')
      expect(await getOfflineQueue(), 'it is cleared once').toHaveLength(2)
    })

    it('fails when the database opens and keeps what it has', async () => {
      vi.spyOn(IDBObjectStore.prototype, 'clear').mockImplementation(refuse)
      await expect(clearForSignIn('anna')).rejects.toThrow('The device is full')
    })

    it('fails when local storage fails, too, and then nobody uses the database at all', async () => {
      vi.spyOn(Storage.prototype, 'setItem').mockImplementation(refuse)
      expect(await clearForSignIn('anna')).toBe(false)
      vi.spyOn(Storage.prototype, 'getItem').mockImplementation(refuse)
      await expect(getOfflineQueue()).rejects.toThrow('Nobody can tell')
    })
  })
})
