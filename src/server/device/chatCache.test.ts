import 'fake-indexeddb/auto'
import { beforeEach, expect, it, vi } from 'vitest'
import * as chatCache from './chatCache'
import { clearAll } from './deviceDatabase'
import {
  addToOfflineQueue,
  getOfflineQueue,
  removeFromOfflineQueue,
  updateOfflineQueueItem,
} from './offlineQueue'

const at = (minute: number) => `2026-12-22T10:0${minute}:00.000Z`
const messages = [1, 2, 3].map(minute => ({ id: `m${minute}`, created_at: at(minute) }))
const ids = async (...page: [limit?: number, before?: string]) =>
  (await chatCache.getMessages('chat', ...page)).map(({ id }) => id)

beforeEach(clearAll)

it('gives the messages of one chat page by page, oldest first', async () => {
  await chatCache.saveMessages('chat', [
    ...messages,
    { content: 'without an id' },
    { id: 'm0', created_at: 'soon' },
  ])
  await chatCache.saveMessages('another chat', [{ id: 'x', created_at: at(2) }])
  expect(await ids()).toEqual(['m0', 'm1', 'm2', 'm3'])
  expect(await ids(2)).toEqual(['m2', 'm3'])
  expect(await ids(2, at(3))).toEqual(['m1', 'm2'])
  expect(await chatCache.deleteCachedMessage('m2', 'another chat')).toBe(false)
  expect(await chatCache.deleteCachedMessage('m2', 'chat')).toBe(true)
  expect(await chatCache.getMessageCount('chat')).toBe(3)
})

it("keeps what is still being sent when the service's list replaces the rest", async () => {
  await chatCache.saveMessages('chat', [...messages, { id: 'temp-1', created_at: at(4) }])
  await chatCache.saveMessages('chat', [messages[2]!], { authoritative: true })
  expect(await ids()).toEqual(['m3', 'temp-1'])
  expect(await chatCache.getMeta('cursor_chat')).toBe(at(3))
  await chatCache.saveMessages('chat', [], { authoritative: true })
  expect(await ids()).toEqual(['temp-1'])
  expect(await chatCache.getMeta('cursor_chat')).toBeUndefined()
})

it('leaves out a record that can not be stored, and keeps the others', async () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  await chatCache.saveChats([
    { id: 'c1', updatedAt: at(1) },
    { title: 'without an id' },
    { id: 'c2', updatedAt: at(2) },
  ])
  expect((await chatCache.getChats()).map(({ id }) => id)).toEqual(['c2', 'c1'])
  await chatCache.updateChat({ id: 'c1', title: 'Игорь' })
  expect(await chatCache.getChatById('c1')).toMatchObject({
    title: 'Игорь',
    type: 'request',
    updatedAt: at(1),
  })
  expect([await chatCache.isCacheStale('request'), await chatCache.isCacheStale('direct')]).toEqual([
    false,
    true,
  ])
})

it('stores what a screen holds without what lives only in the page', async () => {
  const parent: Record<string, unknown> = { name: 'Анна' }
  parent.self = parent
  const sent = {
    id: 'm1',
    parent,
    retry: () => {},
    tags: new Set(['a']),
    list: [() => {}, 1],
    upload: new AbortController(),
  }
  await chatCache.addMessage(sent, 'chat')
  const [kept] = await chatCache.getMessages('chat')
  expect(kept).toEqual({
    id: 'm1',
    parent: { name: 'Анна' },
    tags: ['a'],
    list: [null, 1],
    chatId: 'chat',
    createdAt: '1970-01-01T00:00:00.000Z',
  })
})

it('keeps the newest messages of each chat', async () => {
  await chatCache.saveMessages('chat', messages)
  await chatCache.cleanupOldMessages(2)
  expect(await ids()).toEqual(['m2', 'm3'])
})

it('keeps unsent messages in the order in which they were written', async () => {
  await addToOfflineQueue({ tempId: 'temp-2', createdAt: at(2) })
  await addToOfflineQueue({ tempId: 'temp-1', createdAt: at(1) })
  expect(await updateOfflineQueueItem('temp-1', { status: 'failed', attempts: 3 })).toMatchObject({
    createdAt: at(1),
  })
  expect(await updateOfflineQueueItem('gone', {})).toBeNull()
  expect(await getOfflineQueue()).toMatchObject([
    { tempId: 'temp-1', status: 'failed' },
    { status: 'pending', attempts: 0 },
  ])
  await removeFromOfflineQueue('temp-1')
  expect(await getOfflineQueue()).toHaveLength(1)
})
