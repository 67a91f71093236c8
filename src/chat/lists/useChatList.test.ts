import { effectScope } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { stubSocketServer, type SocketServerStub } from '@/server/live/testLine'
import { wsService } from '@/server/live/wsService'
import type { ChatListKind } from './chatList'
import { useChatList } from './useChatList'

const api = vi.hoisted(() => ({
  getMyChats: vi.fn(),
  getDirectChats: vi.fn(),
  getMyCityChats: vi.fn(),
  getMyGlobalChats: vi.fn(),
}))
vi.mock('@/server/api/apiService', () => ({ apiService: api }))
const device = vi.hoisted(() => ({ getChats: vi.fn(), saveChats: vi.fn(), updateChat: vi.fn() }))
vi.mock('@/server/device/chatCache', () => device)
vi.mock('@/server/auth/authStore', () => ({ useAuthStore: () => ({ user: { id: 'anna' } }) }))
vi.mock('@/server/reports/errorReporter', () => ({}))
vi.mock('@/server/sounds/soundService', () => ({}))

const at = (minute: number) => `2026-05-05T12:0${minute}:00.000Z`
const message = (id: string, minute: number, sender_id = 'olga') => ({
  id,
  sender_id,
  created_at: at(minute),
})
const rows = [
  { id: 'old', unread_count: 1, last_message_at: at(1) },
  { id: 'new', unread_count: 2, otherUser: { id: 'olga', is_online: true }, last_message_at: at(2) },
]

let line: SocketServerStub
let close = () => {}
const wait = (ms = 0) => vi.advanceTimersByTimeAsync(ms)

beforeEach(async () => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockReturnValue()
  for (const fetch of Object.values(api)) fetch.mockReset().mockResolvedValue({ success: true, data: rows })
  device.getChats.mockResolvedValue([])
  device.saveChats.mockResolvedValue(undefined)
  device.updateChat.mockReset().mockResolvedValue(undefined)
  line = stubSocketServer()
  wsService.connect('token')
  await wait(100)
  line.accept()
})
afterEach(() => {
  close()
  wsService.disconnect()
  vi.useRealTimers()
})

async function open(kind: ChatListKind) {
  const screen = effectScope()
  close = () => screen.stop()
  const list = screen.run(() => useChatList(kind))!
  await wait()
  return {
    ...list,
    ids: () => list.rows.value.map(({ id }) => id),
    counts: () => Object.fromEntries(list.rows.value.map(({ id, unread_count }) => [id, unread_count])),
  }
}

it('follows what is written and read, without asking for the list again', async () => {
  const list = await open('direct')
  expect(list.ids()).toEqual(['new', 'old'])
  line.tell('chat:newMessage', { chatId: 'old', message: message('1', 3) })
  line.tell('chat:newMessage', { chatId: 'new', message: message('2', 4, 'anna') })
  expect(list.counts()).toEqual({ new: 2, old: 2 })
  line.tell('chat:newMessage', { chatId: 'old', message: message('3', 5) })
  expect([list.ids(), list.unread.value]).toEqual([['old', 'new'], 5])
  line.tell('chat:read', { chatId: 'old', readBy: 'anna', readAt: at(6), unreadMessageCount: 1 })
  line.tell('chat:readReceipt', { chatId: 'new', readBy: 'olga', readAt: at(6), unreadMessageCount: 0 })
  expect(list.counts()).toEqual({ old: 1, new: 2 })
  const kept = { id: 'old', unread_count: 1, lastMessage: expect.objectContaining({ id: '3' }) }
  expect(device.updateChat).toHaveBeenLastCalledWith(kept)
  await wait(1000)
  expect(api.getDirectChats).toHaveBeenCalledOnce()
})

it.each<[ChatListKind, string, object, number]>([
  ['direct', 'a direct chat', {}, 2],
  ['direct', 'the chat of a request', { help_request_id: 'r' }, 1],
  ['request', 'a direct chat', {}, 1],
  ['request', 'the chat of a request', { help_request_id: 'r' }, 2],
])('the list of %s chats hears of %s that it hasn’t got', async (kind, _, about, loads) => {
  await open(kind)
  line.tell('chat:newMessage', { chatId: 'unknown', message: message('1', 3), ...about })
  await wait(1000)
  expect(api[kind === 'direct' ? 'getDirectChats' : 'getMyChats']).toHaveBeenCalledTimes(loads)
})

it.each(['chat:messageDeleted', 'chat:cleared', 'chat:removed'])(
  'asks what is left after %s',
  async event => {
    await open('request')
    line.tell(event, { chatId: 'elsewhere' })
    await wait(1000)
    expect(api.getMyChats).toHaveBeenCalledOnce()
    line.tell(event, { chatId: 'old' })
    await wait(1000)
    expect(api.getMyChats).toHaveBeenCalledTimes(2)
  },
)

it.each<[ChatListKind, number]>([
  ['request', 2],
  ['direct', 1],
])('the list of %s chats hears of a chosen helper', async (kind, loads) => {
  await open(kind)
  line.tell('response_accepted', { helpRequest: { id: 'r' } })
  await wait(1000)
  expect(api[kind === 'direct' ? 'getDirectChats' : 'getMyChats']).toHaveBeenCalledTimes(loads)
})

it('follows the rooms of its kind', async () => {
  const list = await open('city')
  const tell = (event: string, more: object) => line.tell(event, { cityChatId: 'old', ...more })
  tell('city_chat:listChanged', { change: 'message_created', message: message('1', 3) })
  tell('city_chat:listChanged', { change: 'message_created', message: message('1', 3) })
  tell('city_chat:listChanged', { change: 'renamed' })
  tell('global_chat:listChanged', { change: 'message_deleted', message: null })
  expect([list.ids(), list.counts()]).toEqual([['old', 'new'], { old: 2, new: 2 }])
  tell('city_chat:read', { readBy: 'anna', readAt: at(3) })
  expect(list.counts()).toEqual({ old: 0, new: 2 })
  await wait(1000)
  expect(api.getMyCityChats).toHaveBeenCalledOnce()
  tell('city_chat:listChanged', { change: 'message_deleted', message: null })
  await wait(1000)
  expect(api.getMyCityChats).toHaveBeenCalledTimes(2)
})

it('knows where somebody is writing, until they stop, send it or fall silent', async () => {
  const { typing } = await open('direct')
  const tell = (event: string, userId = 'olga') => line.tell(event, { chatId: 'new', userId })
  tell('chat:typing', 'anna')
  expect(typing.value.size).toBe(0)
  for (const end of [
    () => tell('chat:stopTyping'),
    () => line.tell('chat:newMessage', { chatId: 'new', message: message('1', 3) }),
    () => wait(3000),
  ]) {
    tell('chat:typing')
    await wait(2000)
    tell('chat:typing')
    line.tell('friend_offline', { userId: 'olga' })
    await wait(2000)
    expect([...typing.value]).toEqual(['new'])
    await end()
    expect(typing.value.size).toBe(0)
  }
})

it('opens with what the device keeps, and doesn’t claim that anybody is still here', async () => {
  device.getChats.mockResolvedValue(rows)
  api.getDirectChats.mockResolvedValue({ success: false, error: 'Закрыто на ночь' })
  const list = await open('direct')
  const isOnline = () => list.find('new')!.otherUser!.is_online
  expect([list.ids(), list.state.value, list.errorText.value, isOnline()]).toEqual([
    ['new', 'old'],
    'error',
    'Закрыто на ночь',
    false,
  ])
  line.tell('chat:partnerStatus', { partnerId: 'olga', is_online: true })
  expect(isOnline()).toBe(true)

  api.getDirectChats.mockResolvedValue({ success: true, data: { rows } })
  await list.retry()
  expect(list.errorText.value).toBe('Не удалось обновить личные чаты')
  api.getDirectChats.mockResolvedValue([rows[0]])
  line.tell('chat:newMessage', { chatId: 'unknown', message: message('1', 3) })
  await wait(1000)
  expect([list.ids(), list.state.value]).toEqual([['old'], 'ready'])
})

it('catches up after an outage', async () => {
  const list = await open('global')
  api.getMyGlobalChats.mockResolvedValue({ success: true, data: [] })
  line.lose()
  await wait(2000)
  line.accept()
  await wait(1000)
  expect(list.ids()).toEqual([])
})
