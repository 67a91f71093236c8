import { createApp, effectScope, nextTick, ref } from 'vue'
import { routerKey } from 'vue-router'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { stubSocketServer, type SocketServerStub } from '@/server/live/testLine'
import { wsService } from '@/server/live/wsService'
import type { Chat } from '../conversation/chat'
import type { Conversation } from '../conversation/conversation'
import { createMessages } from '../conversation/createMessages'
import { conversationOfAnna, ids, message } from '../conversation/testChat'
import { useLiveRoom } from './useLiveRoom'

const device = vi.hoisted(() => ({
  addMessage: vi.fn(async () => {}),
  deleteCachedMessage: vi.fn(async () => {}),
  saveMessages: vi.fn(async () => {}),
  removeChat: vi.fn(async () => {}),
}))
vi.mock('@/server/device/chatCache', () => device)
vi.mock('@/server/reports/errorReporter', () => ({}))
vi.mock('@/server/sounds/soundService', () => ({}))

let line: SocketServerStub
let isHidden: boolean
const replace = vi.fn()
const typing = vi.fn()
const screens: (() => void)[] = []

/** Opens a chat; its newest page comes as often as `reload` says that it does. */
function openChat(id: string, reload = vi.fn(async () => true), more: Partial<Conversation> = {}) {
  const conversation = { ...conversationOfAnna(id), ...more }
  const isRefused = ref(false)
  const addMissed = vi.fn()
  const chat = {
    conversation,
    messages: createMessages(conversation),
    history: { reload, isRefused, addMissed },
    reading: { hears: { typing } },
    pinned: { learn: vi.fn(), hears: {} },
  } as unknown as Chat
  const screen = effectScope()
  const app = createApp({}).provide(routerKey, { replace } as never)
  app.runWithContext(() => screen.run(() => useLiveRoom(chat)))
  const close = () => screen.stop()
  screens.push(close)
  return { ...chat, reload, isRefused, addMissed, close }
}

const told = () => line.sent.map(({ event, payload }) => `${event} ${(payload as { chatId: string }).chatId}`)
const entrances = () => line.sent.filter(({ event }) => event === 'chat:join')
async function admit(entrance = entrances().at(-1)!) {
  line.answer({ success: true, ...(entrance.payload as object) }, entrance)
  await vi.advanceTimersByTimeAsync(0)
}
async function look(isLooking: boolean) {
  isHidden = !isLooking
  document.dispatchEvent(new Event('visibilitychange'))
  await vi.advanceTimersByTimeAsync(0)
}

beforeEach(async () => {
  replace.mockClear()
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  vi.spyOn(console, 'warn').mockReturnValue()
  isHidden = false
  vi.spyOn(document, 'hidden', 'get').mockImplementation(() => isHidden)
  line = stubSocketServer()
  wsService.connect('token')
  await vi.advanceTimersByTimeAsync(100)
  line.accept()
})
afterEach(() => {
  for (const close of screens.splice(0)) close()
  wsService.disconnect()
  vi.useRealTimers()
})

it('is in the room as long as somebody looks at the chat, and up to date after every entrance', async () => {
  const chat = openChat('a')
  chat.messages.put(message('7', 1))
  await admit()
  expect(line.sent.at(-1)).toEqual({
    event: 'chat:getMissedMessages',
    payload: { chatId: 'a', lastMessageId: '7' },
  })
  await look(false)
  await vi.advanceTimersByTimeAsync(60_000)
  await look(true)
  await admit()
  expect(told().filter(event => !event.includes('Missed'))).toEqual([
    'chat:join a',
    'chat:leave a',
    'chat:join a',
  ])
  expect(chat.reload).toHaveBeenCalledTimes(2)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(entrances()).toHaveLength(2)
})

it('tries again every ten seconds until it is in and has the newest page', async () => {
  const chat = openChat(
    'a',
    vi.fn(async () => entrances().length > 2),
  )
  await vi.advanceTimersByTimeAsync(4000) // no answer
  await vi.advanceTimersByTimeAsync(10_000)
  await admit() // but the page doesn't come
  await vi.advanceTimersByTimeAsync(10_000)
  await admit()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(told().filter(event => !event.includes('Missed'))).toEqual(Array(3).fill('chat:join a'))
  expect(chat.reload).toHaveBeenCalledTimes(3)

  line.lose()
  await nextTick()
  await vi.advanceTimersByTimeAsync(0)
  expect(chat.reload).toHaveBeenCalledTimes(4)
})

it('waits for the person where the service has refused', async () => {
  const chat = openChat('a')
  line.answer({ success: false, code: 'CHAT_ACCESS_DENIED' })
  await vi.advanceTimersByTimeAsync(60_000)
  expect(entrances()).toHaveLength(1)

  chat.isRefused.value = true
  await nextTick()
  chat.isRefused.value = false // the history has come on request
  await nextTick()
  expect(entrances()).toHaveLength(2)
})

it('leaves only a chat that is no longer in front, also when its entrance comes late', async () => {
  openChat('a').close()
  openChat('b')
  const back = openChat('a')
  const [first, , last] = entrances()
  await admit(first)
  await admit(last)
  expect(told().filter(event => event === 'chat:leave a')).toHaveLength(1)

  back.close()
  openChat('c').close()
  await admit()
  expect(told().slice(-2)).toEqual(['chat:leave c', 'chat:leave c'])
})

it('hands on what is told of its chat', async () => {
  const chat = openChat('talk')
  await admit()
  const fromIgor = message('1', 1, { sender_id: 'igor' })
  line.tell('chat:newMessage', { chatId: 'b', message: message('other', 1) })
  line.tell('chat:newMessage', { chatId: 'talk', message: fromIgor })
  line.tell('chat:newMessage', { chatId: 'talk', message: fromIgor })
  const { sender_id, ...rest } = message('2', 2)
  line.tell('chat:newMessage', { chatId: 'talk', sender_id, message: rest })
  line.tell('chat:newMessage', { chatId: 'talk', message: { content: 'nameless' } })
  expect(ids(chat.messages.list.value)).toEqual(['1', '2'])
  expect(line.sent.filter(({ event }) => event === 'chat:markDelivered')).toEqual([
    { event: 'chat:markDelivered', payload: { chatId: 'talk', messageIds: ['1'] } },
  ])

  line.tell('chat:typing', { chatId: 'talk', userId: 'igor' })
  expect(typing).toHaveBeenCalledOnce()
  line.tell('chat:missedMessages', { chatId: 'talk', messages: [fromIgor] })
  expect(chat.addMissed).toHaveBeenCalledWith([fromIgor])
  line.tell('chat:messageDeleted', { chatId: 'talk', messageId: '1' })
  expect(ids(chat.messages.list.value)).toEqual(['2'])
  line.tell('chat:removed', { chatId: 'talk' })
  expect(chat.messages.list.value).toEqual([])
  expect(replace).toHaveBeenCalledWith('/my-chats')
  expect(device.saveMessages).toHaveBeenLastCalledWith(chat.conversation.scope, [], { authoritative: true })
  expect(device.removeChat).toHaveBeenCalledWith('talk')
})

it.each([
  ['leaves a chat of two that was removed', 'direct', 404, 1],
  ['stays in one that is only refused', 'direct', 403, 0],
  ['stays in the chat of everybody, whose id may have changed', 'global', 404, 0],
] as const)('%s during an outage', async (_, kind, status, times) => {
  const { conversation } = openChat('talk', undefined, { kind })
  conversation.refusal.value = status
  await nextTick()
  expect(replace).toHaveBeenCalledTimes(times)
})

it.each<[string, Conversation['live'], string[]]>([
  [
    'a city only what names it',
    { prefix: 'city_chat', idField: 'cityChatId', typing: ['userTyping', 'userStoppedTyping'] },
    ['1'],
  ],
  [
    'everybody all there is',
    { prefix: 'global_chat', idField: 'globalChatId', typing: ['typing', 'stopTyping'], isOnlyRoom: true },
    ['1', '2', '3'],
  ],
])('tells the room of %s', async (_, live, expected) => {
  const chat = openChat('room', undefined, { live })
  for (const [id, room] of [['1', 'room'], ['2', 'other'], ['3']])
    line.tell(`${live.prefix}:newMessage`, { message: message(id!, 1, { [`${live.prefix}_id`]: room }) })
  expect(ids(chat.messages.list.value)).toEqual(expected)
})
