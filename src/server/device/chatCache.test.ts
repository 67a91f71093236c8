/*
 * Runs the chat cache against an IndexedDB in memory, which this first import installs as globals.
 * Each test starts from emptied stores, writes through the saving functions and reads back through
 * the cache's own getters, so that keys, index order and meta entries are checked by their effect.
 */
import 'fake-indexeddb/auto'
import { beforeEach, expect, it, vi } from 'vitest'
import * as chatCache from './chatCache'
import { clearAll } from './deviceDatabase'

/**
 * Takes one digit: 3 gives 10:03, but 10 would give the unreadable 10:010. The format is that of
 * toISOString, so these times compare as text with the stored createdAt.
 */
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
  // The record without an id gets no key and is left out; m0 has an unreadable time, is filed
  // under 1970 and so comes first.
  expect(await ids()).toEqual(['m0', 'm1', 'm2', 'm3'])
  expect(await ids(2)).toEqual(['m2', 'm3'])
  // The bound itself is excluded: walking back from minute 3 finds m2, then m1, and the page is
  // reversed at the end.
  expect(await ids(2, at(3))).toEqual(['m1', 'm2'])
  expect(await chatCache.deleteCachedMessage('m2', 'another chat')).toBe(false)
  expect(await chatCache.deleteCachedMessage('m2', 'chat')).toBe(true)
  expect(await chatCache.getMessageCount('chat')).toBe(3)
})

it("keeps what is still being sent when the service's list replaces the rest", async () => {
  await chatCache.saveMessages('chat', [...messages, { id: 'temp-1', created_at: at(4) }])
  // The new list lacks m1, m2 and temp-1, but the id of temp-1 marks it as pending, so only the
  // first two go.
  await chatCache.saveMessages('chat', [messages[2]!], { authoritative: true })
  expect(await ids()).toEqual(['m3', 'temp-1'])
  expect(await chatCache.getMeta('cursor_chat')).toBe(at(3))
  await chatCache.saveMessages('chat', [], { authoritative: true })
  expect(await ids()).toEqual(['temp-1'])
  expect(await chatCache.getMeta('cursor_chat')).toBeUndefined()
})

it('keeps the chats of a list, and what is known of one, the latest first', async () => {
  await chatCache.saveChats([
    { id: 'c1', updatedAt: at(1) },
    { id: 'c0', updatedAt: 'soon' },
    { id: 'c2', updatedAt: at(2) },
  ])
  await chatCache.saveChats([{ id: 'd1' }], 'direct')
  expect((await chatCache.getChats()).map(({ id }) => id)).toEqual(['c2', 'c1', 'c0'])
  await chatCache.updateChat({ id: 'c1', title: 'Игорь' })
  const changed = { id: 'c1', title: 'Игорь', type: 'request', updatedAt: at(1) }
  expect(await chatCache.getChatById('c1')).toEqual(changed)

  // A chat is one record with one type, so saving d1 here takes it out of 'direct'.
  await chatCache.saveChats([{ id: 'c2' }, { id: 'd1' }])
  expect((await chatCache.getChats()).map(({ id }) => id)).toEqual(['c2', 'd1'])
  expect(await chatCache.getChats('direct'), 'moved to the other list').toEqual([])
  await chatCache.saveChats([], 'direct')
  expect(await chatCache.getChats(), 'another list').toHaveLength(2)
})

it('leaves out a record that the database refuses, at once or later, and keeps the others', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  const [c1, c2] = [{ id: 'c1' }, { id: 'c2' }]
  await chatCache.saveChats([c1])
  // Set up after c1 is stored, so the next put, again of c1, fails through the request's error
  // event. The chat without an id makes put throw at once.
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementationOnce(function (this: IDBObjectStore, chat) {
    return this.add(chat) // refused a moment later, because it is there already
  })
  await chatCache.saveChats([c1, { title: 'without an id' }, c2])
  expect(await chatCache.getChats()).toHaveLength(2)
  expect(warn.mock.calls.map(([text]) => text)).toEqual(
    Array(2).fill('[IndexedDB] Запись пропущена (chats):'),
  )
})

it.each([
  [59_000, false],
  [61_000, true],
])('a list saved %i ms ago is stale: %s', async (age, stale) => {
  // Read before saving: the stored time may be some milliseconds later, which the second between
  // either age and the 60,000 ms limit absorbs.
  const now = Date.now()
  await chatCache.saveChats([])
  vi.spyOn(Date, 'now').mockReturnValue(now + age)
  expect(await chatCache.isCacheStale('request')).toBe(stale)
  expect(await chatCache.isCacheStale('direct', Infinity)).toBe(true)
})

it('stores what a screen holds without what lives only in the page', async () => {
  const parent: Record<string, unknown> = { name: 'Анна' }
  parent.self = parent
  const sent = {
    id: 'm1',
    parent,
    // IndexedDB can't clone functions. As a field one is dropped, but in an array null takes its
    // place, so 1 keeps its index.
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
  // Three keys less the two to keep leave a surplus of one, cut from the old end: m1.
  await chatCache.cleanupOldMessages(2)
  expect(await ids()).toEqual(['m2', 'm3'])
})
