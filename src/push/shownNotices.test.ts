import { beforeEach, expect, it, vi } from 'vitest'
import type { PushPlugin } from '@/phone/pushPlugin'
import { closeChatNotices, closeSettledCalls } from './shownNotices'

const nativeShell = vi.hoisted(() => ({ is: false }))
vi.mock('@/lib/nativeShell', async original => ({
  ...(await original<object>()),
  isNativeShell: () => nativeShell.is,
}))
vi.mock('@/phone/pushPlugin', () => ({
  get pushPlugin() {
    return pushPlugin
  },
}))
vi.mock('@/server/reports/errorReporter', () => ({}))
vi.mock('@/server/device/chatCache', () => ({
  getChats: async () => [{ id: 'of a request', helpRequest: { id: 'tire' } }, { id: 'unknown' }],
}))

const data = {
  Igor: { type: 'new_message', chat_id: 'igor' },
  Olga: { type: 'new_message', request_id: 'tire' },
  'Olga asks': { type: 'new_request', request_id: 'tire' },
  'Pavel asks': { type: 'help_request_new', request_id: 'FUEL' },
  'Rita asks only now': { type: 'help_request_new', request_id: 'key', shown_at: 6 },
  'request completed': { type: 'help_request_completed', request_id: 'tire' },
}
const notices = Object.entries(data).map(([title, data]) => ({ title, data, timestamp: 5 }))
let closed: string[]

const pushPlugin: Partial<PushPlugin> = {
  getDeliveredNotifications: async () => ({
    notifications: notices.map(({ title, data }) => ({ id: title, data: JSON.stringify(data) })),
  }),
  async removeDeliveredNotifications({ notifications }) {
    closed = notifications.map(({ id }) => id)
  },
}

beforeEach(() => {
  closed = []
  const shown = notices.map(notice => ({ ...notice, close: () => closed.push(notice.title) }))
  vi.stubGlobal('navigator', {
    serviceWorker: { getRegistration: async () => ({ getNotifications: async () => shown }) },
  })
})

it.each([
  ['a direct chat', ['igor'], ['Igor']],
  ['the chat of a request', ['of a request'], ['Olga']],
  ['chats without notices', ['sergey', 'unknown'], []],
  ['all chats', 'all' as const, ['Igor', 'Olga']],
])('takes back what told of messages in %s, in browsers and on phones', async (_, chatIds, expected) => {
  for (nativeShell.is of [false, true]) {
    closed = []
    await closeChatNotices(chatIds, 5)
    expect(closed).toEqual(expected)
  }
})

it('takes back the calls for help that are settled', async () => {
  nativeShell.is = false
  await closeSettledCalls(['fuel'], 5)
  expect(closed).toEqual(['Olga asks'])
})

it('leaves what has come since', async () => {
  nativeShell.is = false
  await closeChatNotices(['igor'], 4)
  expect(closed).toEqual([])
})

it('leaves the calls for help on a phone while nobody looks: one may just have come', async () => {
  nativeShell.is = true
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  await closeSettledCalls([], 5)
  hidden.mockRestore()
  expect(closed).toEqual([])
})
