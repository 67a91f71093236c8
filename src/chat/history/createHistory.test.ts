import 'fake-indexeddb/auto'
import { computed, effectScope, type EffectScope } from 'vue'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { apiService } from '@/server/api/apiService'
import type { MessagePageQuery } from '@/server/api/endpoints/conversations'
import { canReachApi } from '@/server/api/reachability'
import type { ChatMessage } from '@/server/device/chatMessages'
import { createPinned } from '../actions/createPinned'
import { draftOf } from '../composer/drafts'
import type { Chat } from '../conversation/chat'
import { createMessages } from '../conversation/createMessages'
import { conversationOfAnna, ids, message } from '../conversation/testChat'
import { createHistory } from './createHistory'

vi.mock('@/server/api/reachability', { spy: true })

/** The messages that the service has, the oldest first. */
let service: ChatMessage[]
/** What it has been asked for, and where its pages wait until the test lets them through. */
let asked: MessagePageQuery[]
let waits: Promise<void> | null

let screen: EffectScope
let chats = 0
/** Whether pages are counted, as in some groups. */
let isCounted = false
/** How messages call the time when they were written. */
let timeField: 'created_at' | 'createdAt' = 'created_at'

function openChat(id = `paged ${++chats}`) {
  const conversation = conversationOfAnna(id)
  const { readPage } = conversation
  conversation.readPage = reply =>
    isCounted
      ? { ...readPage(reply), hasMore: null, nextCursor: null, total: service.length }
      : readPage(reply)
  const chat = { conversation, messages: createMessages(conversation) } as Chat
  screen = effectScope()
  screen.run(() => {
    chat.pinned = createPinned(chat)
    chat.history = createHistory(chat)
  })
  return chat
}

const written = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, n) => message(`${from + n}`, from + n))
const span = ({ messages }: Chat) => {
  const shown = ids(messages.list.value)
  return `${shown[0]} to ${shown.at(-1)}: ${shown.length}`
}

beforeEach(() => {
  ;[service, asked, waits, isCounted, timeField] = [written(1, 250), [], null, false, 'created_at']
  vi.spyOn(apiService, 'getMessages').mockImplementation(async (_path, _id, page = {}) => {
    asked.push(page)
    const { before = '~', offset = 0, limit = 100 } = page
    const older = service.filter(({ created_at }) => String(created_at) < before)
    const found = older.slice(0, older.length - (isCounted ? offset : 0)).slice(-limit)
    const data = found.map(({ created_at, ...message }) => ({ ...message, [timeField]: created_at }))
    const reply = { success: true, data, hasMore: found[0] !== service[0] }
    await waits
    return reply
  })
  vi.spyOn(apiService, 'getMessageContext').mockImplementation(async (_path, _id, wanted) => {
    const place = service.findIndex(({ id }) => id === wanted)
    return { success: true, data: { messages: service.slice(Math.max(0, place - 10), place + 10) } }
  })
})
afterEach(() => screen.stop())

describe.each([
  ['by cursor', false, 'created_at'],
  ['by cursor, where messages say createdAt', false, 'createdAt'],
  ['by count', true, 'created_at'],
] as const)('pages %s', (_, counted, field) => {
  beforeEach(() => void ([isCounted, timeField] = [counted, field]))

  it('fill the way to a message found by a search, also when others were deleted', async () => {
    const chat = openChat()
    await chat.history.reload()
    expect(span(chat)).toBe('151 to 250: 100')
    service = service.filter(({ id }) => id !== '200')
    chat.messages.remove('200')
    expect(await chat.history.loadAround('30')).toBe(true)
    await vi.waitFor(() => expect(chat.history.isLoadingOlder.value).toBe(false))
    expect(chat.history.hasOlder.value).toBe(false)
    expect(ids(chat.messages.list.value)).toEqual(ids(service))
  })

  it('stay when the newest is loaded again, unless it leaves a gap', async () => {
    const chat = openChat()
    await chat.history.reload()
    await chat.history.loadOlder()
    service.push(...written(251, 300))
    await chat.history.reload()
    expect(span(chat)).toBe('51 to 300: 250')
    service.push(...written(301, 500))
    chat.history.addMissed(written(301, 350))
    expect(span(chat)).toBe('51 to 350: 300')
    await chat.history.reload()
    chat.history.addMissed(written(351, 450))
    expect(span(chat)).toBe('401 to 500: 100')
    for (let page = 0; page < 4; page++) await chat.history.loadOlder()
    expect(ids(chat.messages.list.value)).toEqual(ids(service))
  })
})

it.each<[string, object]>([
  ['in the record of the chat', { chat: { pinnedMessageId: '200' } }],
  ['beside that', { chat: {}, pinnedMessageId: '200' }],
])('knows from the newest page which message is pinned, %s', async (_, told) => {
  const data = { messages: written(151, 250), ...told }
  vi.mocked(apiService.getMessages).mockResolvedValueOnce({ success: true, data })
  const { history, pinned } = openChat()
  await history.reload()
  expect(pinned.message.value?.content).toBe('200')
})

it('knows from what stands beside the messages that none are older', () => {
  const reply = { success: true, data: {}, messages: written(1, 2), hasMore: false }
  expect(conversationOfAnna().readPage(reply)).toMatchObject({ messages: written(1, 2), hasMore: false })
})

it('takes for deleted what is missing among the pages, and never what they have not reached', async () => {
  const chat = openChat()
  const areDeleted = () => ['30', '200'].map(id => chat.history.isDeleted(message(id, Number(id))))
  expect(areDeleted()).toEqual([false, false])
  await chat.history.reload()
  expect(areDeleted()).toEqual([false, false])
  chat.messages.remove('200')
  expect(areDeleted()).toEqual([false, true])
  service = service.filter(({ id }) => id !== '30')
  for (let page = 0; page < 2; page++) await chat.history.loadOlder()
  expect(areDeleted()).toEqual([true, true])
})

it('fills the way to a found message after an outage, too', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const chat = openChat()
  await chat.history.reload()
  vi.mocked(apiService.getMessages).mockRejectedValueOnce(new Error('Network Error'))
  await chat.history.loadAround('30')
  await vi.waitFor(() => expect(chat.history.isLoadingOlder.value).toBe(false))
  expect(span(chat)).toBe('20 to 250: 120')
  await chat.history.reload()
  await vi.waitFor(() => expect(ids(chat.messages.list.value)).toEqual(ids(service)))
})

it('an older page that comes after a list has begun anew is dropped, and none is asked for meanwhile', async () => {
  const chat = openChat()
  await chat.history.reload()
  let arrive = () => {}
  waits = new Promise(resolve => (arrive = resolve))
  const older = chat.history.loadOlder()
  await vi.waitFor(() => expect(asked).toHaveLength(2))
  const page = vi.mocked(apiService.getMessages)
  page.mockResolvedValueOnce({ success: true, data: written(500, 599), hasMore: true })
  await chat.history.reload()
  arrive()
  await older
  expect(span(chat)).toBe('500 to 599: 100')

  const newest = chat.history.reload()
  const next = chat.history.loadOlder()
  expect(asked.at(-1)).toEqual({ limit: 100 })
  await Promise.all([newest, next])
  expect(asked.at(-1)).toMatchObject({ before: expect.any(String) })
})

it('leaves nothing of a chat in which the person has no place any more', async () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  const { conversation, messages, history } = openChat('closed')
  await history.reload()
  draftOf(conversation.scope).text = 'Half a sentence'
  const { refusal } = conversation
  conversation.blocked = computed(
    () => refusal.value && { title: '', text: `Closed: ${refusal.value}`, isGone: true },
  )
  vi.mocked(apiService.getMessages).mockRejectedValueOnce({ response: { status: 403 } })
  await history.reload()
  expect(messages.list.value).toEqual([])
  expect(draftOf(conversation.scope).text).toBe('')
  expect([history.isRefused.value, conversation.blocked.value?.text]).toEqual([true, 'Closed: 403'])
  const { getMessages } = await import('@/server/device/chatCache')
  await vi.waitFor(async () => expect(await getMessages(conversation.scope, 500)).toEqual([]))
  await history.reload()
  expect(messages.list.value).toHaveLength(100)
})

it.each([
  ['a missing connection', false, 'Нет связи с сервером. Загрузится само, когда она вернётся'],
  ['a failure of the messages alone', true, ''],
])('tells %s', async (_, isReached, text) => {
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.mocked(canReachApi).mockResolvedValue(isReached)
  vi.mocked(apiService.getMessages).mockRejectedValueOnce(new Error('Network Error'))
  const { history } = openChat()
  expect(await history.reload()).toBe(false)
  expect(history.state.value).toBe('error')
  expect(history.isCutOff.value).toBe(!isReached)
  expect(history.errorText.value).toBe(text)
})

it('shows without a connection what the device has kept, and keeps the newest page in its place', async () => {
  const { history } = openChat('kept')
  await history.reload()
  await history.loadOlder()
  await history.reload()
  const { getMessages } = await import('@/server/device/chatCache')
  const scope = conversationOfAnna('kept').scope
  await vi.waitFor(async () => expect(await getMessages(scope, 500)).toHaveLength(200))

  vi.resetModules() // the page was closed
  const { createMessages } = await import('../conversation/createMessages')
  const later = await import('./createHistory')
  const conversation = conversationOfAnna('kept')
  const chat = {
    conversation,
    messages: createMessages(conversation),
    pinned: { learn() {} },
  } as unknown as Chat
  chat.history = later.createHistory(chat)
  await chat.history.open()
  expect(span(chat)).toBe('51 to 250: 200')
  expect(chat.history.hasOlder.value).toBe(false)
})
