import 'fake-indexeddb/auto'
import { beforeEach, expect, it, vi } from 'vitest'
import { change, clearAll, initDB } from './deviceDatabase'
import {
  enqueueMessageOutbox,
  getOfflineQueue,
  getOfflineQueueItem,
  removeFromOfflineQueue,
  updateOfflineQueueItem,
  type QueuedAttachment,
} from './offlineQueue'
import { testOutboxItem } from './testOutboxItem'

const film: QueuedAttachment = {
  kind: 'video',
  blob: new Blob(['film'], { type: 'video/mp4' }),
  name: 'film.mp4',
  mime: 'video/mp4',
  size: 4,
  duration: 3,
  thumbnailDataUrl: null,
}
const waiting = async () => (await getOfflineQueue()).map(({ tempId }) => tempId)

beforeEach(clearAll)

it('keeps unsent messages in the order in which they were written, whatever the clock said', async () => {
  const written = ['temp-1', 'temp-2', 'temp-3']
  const times = ['2026-12-22T10:00:00Z', '2026-12-22T09:00:00Z', '2026-12-22T11:00:00Z']
  await Promise.all(
    written.map((tempId, place) => enqueueMessageOutbox(testOutboxItem({ tempId, createdAt: times[place] }))),
  )
  expect(await waiting()).toEqual(written)
  await enqueueMessageOutbox(testOutboxItem({ tempId: 'temp-1' }))
  await removeFromOfflineQueue('temp-2')
  expect(await waiting()).toEqual(['temp-3', 'temp-1'])
})

it('changes a message that is still there, and brings none back', async () => {
  await enqueueMessageOutbox(testOutboxItem({ tempId: 'temp-1', content: 'Еду' }))
  const changed = await updateOfflineQueueItem('temp-1', { status: 'failed', tempId: 'other' })
  expect(changed).toMatchObject({ tempId: 'temp-1', content: 'Еду', status: 'failed' })
  expect(await updateOfflineQueueItem('gone', { status: 'failed' })).toBeNull()
  expect(await getOfflineQueue()).toEqual([changed])
})

it('does not write a film once more with every attempt, and is rid of it in time', async () => {
  await enqueueMessageOutbox(testOutboxItem({ tempId: 'temp-1', attachment: film }))
  await updateOfflineQueueItem('temp-1', { attempts: 1 })
  const database = await initDB()
  expect(await database.get('offlineQueue', 'temp-1')).not.toHaveProperty('attachment')
  expect(await getOfflineQueueItem('temp-1')).toMatchObject({ attempts: 1, attachment: { name: 'film.mp4' } })

  await updateOfflineQueueItem('temp-1', { attachment: null })
  expect(await getOfflineQueueItem('temp-1')).toMatchObject({ attachment: null })
  expect(await database.count('meta')).toBe(1)
})

it.each(['UnknownError', 'DataCloneError'])('keeps a film where files are refused with %s', async name => {
  const put = IDBObjectStore.prototype.put
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(function (this: IDBObjectStore, item) {
    if (item.value?.blob instanceof Blob) throw new DOMException('', name)
    return put.call(this, item)
  })
  await enqueueMessageOutbox(testOutboxItem({ attachment: film }))
  const [kept] = await getOfflineQueue()
  expect(kept!.enqueueSequence).toBe(1)
  expect(kept!.attachment).toMatchObject({ name: 'film.mp4', blob: { type: film.blob.type } })
  expect(await kept!.attachment!.blob.text()).toBe('film')
})

it('still sends what an earlier version of the application has left', async () => {
  const item = { tempId: 'temp-7', ownerUserId: 'anna', chatId: 'chat', createdAt: '', attachment: film }
  await change(['offlineQueue'], transaction => transaction.objectStore('offlineQueue').put(item as never))
  await updateOfflineQueueItem('temp-7', { status: 'retry' })
  expect(await getOfflineQueue()).toMatchObject([
    { clientMsgId: '7', chatType: 'direct', content: '', attempts: 0, attachment: { name: 'film.mp4' } },
  ])
})

it.each([
  ['has', { image_url: '/media/1', thumbnail_url: null }, undefined],
  ['has not', { image_url: ' ', thumbnail_url: '/media/2' }, 'film.mp4'],
])(
  'knows whether the file that an earlier version has left has still to be uploaded: the service %s it',
  async (_, media, file) => {
    const item = {
      ...testOutboxItem({ attachment: film }),
      uploadedMedia: { ...media, upload_operation_id: '1' },
    }
    await change(['offlineQueue'], transaction => transaction.objectStore('offlineQueue').put(item))
    for (const status of ['sending', 'retry'] as const) {
      const { uploadedMedia, attachment } = (await getOfflineQueueItem('temp-1'))!
      expect([uploadedMedia, attachment?.name]).toEqual([media, file])
      await updateOfflineQueueItem('temp-1', { status })
    }
  },
)

it.each([
  ['an invalid place', { enqueueSequence: 1.5 }, 'Outbox item has an invalid enqueue sequence'],
  ['a place given twice', { enqueueSequence: 1 }, 'Outbox queue has a duplicate enqueue sequence'],
])('stops as a whole at %s, and takes nothing more that would wait for ever', async (_, damage, reason) => {
  await enqueueMessageOutbox(testOutboxItem({ tempId: 'temp-1' }))
  await enqueueMessageOutbox(testOutboxItem({ tempId: 'temp-2' }))
  await updateOfflineQueueItem('temp-2', damage)
  await expect(getOfflineQueue()).rejects.toThrow(reason)
  await expect(enqueueMessageOutbox(testOutboxItem({ tempId: 'temp-3' }))).rejects.toThrow(reason)
})

it.each([-1, 1.5, '7', Number.MAX_SAFE_INTEGER])('gives no place behind a damaged one: %s', async value => {
  const key = 'message_outbox_enqueue_sequence_v1'
  await change(['meta'], transaction => transaction.objectStore('meta').put({ key, value }))
  await expect(enqueueMessageOutbox(testOutboxItem())).rejects.toThrow('corrupt or exhausted')
  expect(await getOfflineQueue()).toEqual([])
})

it('does not report a message as stored that the full device has not taken in the end', async () => {
  const put = IDBObjectStore.prototype.put
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(function (this: IDBObjectStore, item) {
    const request = put.call(this, item)
    if (this.name === 'offlineQueue') request.addEventListener('success', () => this.transaction.abort())
    return request
  })
  await expect(enqueueMessageOutbox(testOutboxItem())).rejects.toThrow('AbortError')
  expect(await getOfflineQueue()).toEqual([])
})
