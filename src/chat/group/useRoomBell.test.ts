import { beforeEach, expect, it, vi } from 'vitest'
import { endEveryRun } from '@/lib/useLatest'
import { useToast } from '@/shell/toasts/useToast'
import { useRoomBell } from './useRoomBell'

const api = vi.hoisted(() => ({ setGlobalChatMuted: vi.fn(), setCityChatMuted: vi.fn() }))
vi.mock('@/server/api/apiService', () => ({ apiService: api }))
const updateChat = vi.hoisted(() => vi.fn(async () => {}))
vi.mock('@/server/device/chatCache', () => ({ updateChat }))

const room = { id: 'r1', participants_count: 2, messages_count: 1, isMuted: false }
const change = vi.fn()
const muted = { isMuted: true, notifications_muted: true }
const said = () => useToast().toasts.value.map(({ message }) => message)

beforeEach(() => {
  vi.clearAllMocks()
  useToast().clearAll()
})

it.each([
  ['confirms it', {}, { success: true, data: { isMuted: true } }, 'Уведомления общего чата отключены'],
  ['says only that all is well', { city_name: 'Гусев' }, {}, 'Уведомления этого чата отключены'],
])('is changed here and on the device when the service %s', async (_, more, reply, words) => {
  for (const call of Object.values(api)) call.mockResolvedValue(reply)
  const { toggle, isChanging } = useRoomBell(() => ({ ...room, ...more }), change)
  await Promise.all([toggle(), toggle()])
  expect(change.mock.calls).toEqual([['r1', muted]])
  expect(updateChat.mock.calls).toEqual([[{ id: 'r1', ...muted }]])
  expect([said(), isChanging.value]).toEqual([[words], false])
})

it.each([
  ['refuses', { success: false }, 'Не удалось изменить уведомления чата'],
  ['says the contrary', { isMuted: false }, 'Сервер не подтвердил новое состояние уведомлений'],
])('stays as it is when the service %s', async (_, reply, words) => {
  api.setGlobalChatMuted.mockResolvedValue(reply)
  await useRoomBell(() => room, change).toggle()
  expect([said(), change.mock.calls, updateChat.mock.calls]).toEqual([[words], [], []])
})

it('is nobody else’s: a reply for another sign-in is dropped', async () => {
  api.setGlobalChatMuted.mockImplementation(async () => endEveryRun() ?? {})
  await useRoomBell(() => room, change).toggle()
  expect([said(), change.mock.calls, updateChat.mock.calls]).toEqual([[], [], []])
})
