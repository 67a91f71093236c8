import { describe, expect, it } from 'vitest'
import {
  applyMessageEdit,
  mergeServerAndPendingMessages,
  sortMessagesByCreatedAt,
  upsertChatMessage,
  type ChatMessage,
} from './chatMessages'
import { createChatReconciliation } from './chatReconciliation'

const at = (minute: number) => `2026-12-22T10:${String(minute).padStart(2, '0')}:00.000Z`
const message = (id: string, minute: number, more: Partial<ChatMessage> = {}): ChatMessage => ({
  id,
  sender_id: 'anna',
  content: id,
  created_at: at(minute),
  ...more,
})
const ids = (messages: ChatMessage[]) => messages.map(({ id }) => id)
const sending = message('temp-1', 3, { client_msg_id: 'c1', is_sending: true, upload_progress: 40 })

describe('a message that the service confirms', () => {
  it('takes the place of the copy that was being sent', () => {
    const list = upsertChatMessage([message('1', 1), sending], message('7', 2, { client_msg_id: 'c1' }))
    expect(ids(list)).toEqual(['1', '7'])
    expect(list[1]).toMatchObject({ is_sending: false, upload_progress: 100 })
  })

  it('leaves one copy where there were two', () => {
    const list = upsertChatMessage([message('7', 2), sending], message('7', 2, { client_msg_id: 'c1' }))
    expect(ids(list)).toEqual(['7'])
  })

  it("is not taken for somebody else's", () => {
    const list = upsertChatMessage([sending], message('7', 2, { client_msg_id: 'c1', sender_id: 'igor' }))
    expect(ids(list)).toEqual(['7', 'temp-1'])
  })

  it('changes nothing without an id', () => {
    const list = [sending]
    expect(upsertChatMessage(list, { content: 'x' })).toBe(list)
  })
})

it("keeps what is being sent beside the service's list, and drops what the service has dropped", () => {
  const queued = message('temp-2', 4, { is_queued: true })
  const merged = mergeServerAndPendingMessages(
    [message('1', 1), message('1', 1)],
    [message('gone', 2), queued],
  )
  expect(ids(merged)).toEqual(['1', 'temp-2'])
})

it('puts a message without a readable time behind the one before it', () => {
  const unreadable = message('x', 0, { created_at: 'soon' })
  expect(
    ids(sortMessagesByCreatedAt([message('a', 1), message('b', 10), unreadable, message('c', 5)])),
  ).toEqual(['a', 'c', 'b', 'x'])
})

it.each([
  ['an earlier edit', { updated_at: at(4) }, 'old'],
  ['a later edit', { updated_at: at(6) }, 'new'],
  ['an edit without a time', {}, 'new'],
])('%s leaves the %s text', (_, times, content) => {
  const list = [message('1', 1, { content: 'old', updated_at: at(5) })]
  const edited = applyMessageEdit(list, { message: { id: '1', content: 'new' }, ...times })
  expect(edited[0]).toMatchObject({ id: '1', content })
  expect(edited === list).toBe(content === 'old')
})

describe('a page that took long to load', () => {
  it('does not erase what has happened on screen meanwhile', () => {
    const loads = createChatReconciliation()
    const [one, two, three] = [message('1', 1), message('2', 2), message('3', 3)]
    const load = loads.begin('chat', [one, two])
    const page = [one, { ...two, content: 'edited elsewhere' }]
    expect(ids(loads.merge(load, page, [two, three]))).toEqual(['2', '3'])
    expect(loads.merge(load, page, [one, two])[1]).toMatchObject({ content: 'edited elsewhere' })
  })

  it('keeps its later edit when the copy on screen was only read', () => {
    const loads = createChatReconciliation()
    const shown = message('1', 1, { content: 'old', updated_at: at(2) })
    const load = loads.begin('chat', [shown])
    const page = [message('1', 1, { content: 'new', updated_at: at(5), is_edited: true })]
    const merged = loads.merge(load, page, [{ ...shown, is_read: true }])
    expect(merged).toEqual([expect.objectContaining({ content: 'new', is_read: true, is_edited: true })])
  })

  it('remembers over a checkpoint what happened before it', () => {
    const loads = createChatReconciliation()
    const [one, two] = [message('1', 1), message('2', 2)]
    const load = loads.begin('chat', [one])
    const shown = loads.merge(load, [one], [one, two])
    loads.checkpoint(load, shown, [one, two])
    loads.record('chat', { type: 'delete', messageId: '1' })
    expect(ids(loads.merge(load, [one], shown))).toEqual(['2'])
  })

  it('counts no more after a newer load or another chat', () => {
    const loads = createChatReconciliation()
    const first = loads.begin('chat')
    loads.begin('chat')
    expect(loads.isLatest(first)).toBe(false)
    loads.invalidate()
    expect(() => loads.merge(first, [])).toThrow('CHAT_RECONCILIATION_SESSION_INACTIVE')
    expect(() => loads.begin('')).toThrow('CHAT_RECONCILIATION_SCOPE_REQUIRED')
  })
})
