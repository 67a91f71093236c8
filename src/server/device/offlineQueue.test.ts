import 'fake-indexeddb/auto'
import { beforeEach, expect, it, vi } from 'vitest'
import { clearAll } from './deviceDatabase'
import {
  addToOfflineQueue,
  getOfflineQueue,
  removeFromOfflineQueue,
  updateOfflineQueueItem,
} from './offlineQueue'

const at = (minute: number) => `2026-12-22T10:0${minute}:00.000Z`

beforeEach(clearAll)

it('keeps unsent messages in the order in which they were written', async () => {
  expect(await addToOfflineQueue({ tempId: 'temp-1', createdAt: at(2) })).toBe('temp-1')
  await addToOfflineQueue({ tempId: 'temp-2', createdAt: at(1), attempts: 2 })
  expect(await getOfflineQueue()).toEqual([
    { tempId: 'temp-2', createdAt: at(1), status: 'pending', attempts: 2 },
    { tempId: 'temp-1', createdAt: at(2), status: 'pending', attempts: 0 },
  ])
  await removeFromOfflineQueue('temp-1')
  expect(await getOfflineQueue()).toHaveLength(1)
})

it('changes a message that is still there, and brings none back', async () => {
  await addToOfflineQueue({ tempId: 'temp-1', content: 'Еду' })
  const changed = await updateOfflineQueueItem('temp-1', { status: 'failed', tempId: 'other' })
  expect(changed).toMatchObject({ tempId: 'temp-1', content: 'Еду', status: 'failed' })
  expect(await updateOfflineQueueItem('gone', { status: 'failed' })).toBeNull()
  expect(await getOfflineQueue()).toEqual([changed])
})

it('does not report a message as stored that the full device has not taken in the end', async () => {
  const put = IDBObjectStore.prototype.put
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(function (this: IDBObjectStore, item) {
    const request = put.call(this, item)
    request.addEventListener('success', () => this.transaction.abort())
    return request
  })
  await expect(addToOfflineQueue({ tempId: 'temp-1' })).rejects.toThrow('AbortError')
  expect(await getOfflineQueue()).toEqual([])
})
