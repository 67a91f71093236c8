import { expect, test } from './road'

/** The device database as an earlier version of the application left it. */
function makeOldDatabase({ stayOpen }: { stayOpen: boolean }) {
  return new Promise<void>((resolve, reject) => {
    const request = indexedDB.open('KivrelChat', 3)
    request.onerror = () => reject(request.error)
    request.onupgradeneeded = () => {
      const database = request.result
      database.createObjectStore('chats', { keyPath: 'id' }).createIndex('type', 'type')
      const messages = database.createObjectStore('messages', { keyPath: 'cacheKey' })
      messages.createIndex('chatId', 'chatId')
      messages.createIndex('chatId_createdAt', ['chatId', 'createdAt'])
      messages.createIndex('createdAt', 'createdAt')
      database.createObjectStore('meta', { keyPath: 'key' })
      database.createObjectStore('offlineQueue', { keyPath: 'tempId', autoIncrement: true })
      database
        .createObjectStore('assistantDeliveries', { keyPath: 'storageKey' })
        .createIndex('ownerUserId', 'ownerUserId')
      const createdAt = '2026-12-01T10:00:00.000Z'
      messages.add({ cacheKey: '["chat","m1"]', chatId: 'chat', id: 'm1', content: 'Еду', createdAt })
      request
        .transaction!.objectStore('offlineQueue')
        .add({ tempId: 'temp-1', content: 'Я на месте', createdAt })
      request
        .transaction!.objectStore('assistantDeliveries')
        .add({ storageKey: 'delivery', ownerUserId: 'anna' })
    }
    request.onsuccess = () => {
      if (!stayOpen) request.result.close()
      resolve()
    }
  })
}

test('the device database of an earlier version keeps its records', async ({ openRoad }) => {
  const page = await openRoad()
  await page.evaluate(makeOldDatabase, { stayOpen: false })
  const kept = await page.evaluate(async () => {
    const database = await road.initDB()
    return {
      version: database.version,
      messages: await road.chatCache.getMessages('chat'),
      unsent: await database.getAll('offlineQueue'),
      deliveries: await database.getAll('assistantDeliveries'),
      indexes: [...database.transaction('assistantDeliveries').store.indexNames],
    }
  })
  expect(kept).toMatchObject({
    version: 5,
    messages: [{ id: 'm1', content: 'Еду' }],
    unsent: [{ tempId: 'temp-1', content: 'Я на месте' }],
    deliveries: [{ storageKey: 'delivery' }],
  })
  expect(kept.indexes).toContain('payloadExpiresAt')
})

test('an upgrade that another tab holds up stops nobody from starting', async ({ openRoad, allowErrors }) => {
  allowErrors(/IndexedDB/)
  const [old, page] = [await openRoad(), await openRoad()]
  await old.evaluate(makeOldDatabase, { stayOpen: true })
  const opening = page.evaluate(() => road.initDB().then(String, error => error.message as string))
  await page.evaluate(() => road.auth.checkAuth())
  expect(await page.evaluate(() => road.auth.authBootstrapState)).toBe('verified')
  expect(await opening).toBe('IndexedDB upgrade is blocked by another client')
  await old.close()
  expect(await page.evaluate(() => road.chatCache.getMessages('chat'))).toHaveLength(1)
})

test('an error report waits for the service, also over a reload, and arrives once', async ({
  openRoad,
  service,
  allowErrors,
}) => {
  allowErrors(/503/)
  const [page, other] = [await openRoad(), await openRoad()]
  const restore = await service.fault({ path: '/api/v1/admin/errors/log', times: 0, status: 503 })
  await page.evaluate(() => road.errorReporter.logMessage('Карта не загрузилась'))
  const queued = () => page.evaluate(() => localStorage.getItem('kivrel:error-reports:queue'))
  await expect.poll(queued).toContain('Карта не загрузилась')
  await page.reload()
  await page.waitForFunction(() => 'road' in globalThis)
  await restore()
  await Promise.all([page, other].map(tab => tab.evaluate(() => road.errorReporter.flushQueuedReports())))
  const { errorRecords } = await service.state()
  expect(errorRecords.map(({ message, occurrenceCount }) => [message, occurrenceCount])).toEqual([
    ['Карта не загрузилась', 1],
  ])
  expect(await queued()).toBeNull()
})
