import { beforeEach, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { useToast } from '@/shell/toasts/useToast'
import { useChatMarks } from './useChatMarks'

const api = vi.hoisted(() => ({ pinChat: vi.fn(), muteChat: vi.fn(), getDirectChat: vi.fn() }))
vi.mock('@/server/api/apiService', () => ({ apiService: api }))
const learn = vi.hoisted(() => vi.fn())
vi.mock('../unified/useOpenChat', () => ({
  useChatOfTwo: () => ({ conversation: ref({ id: 'c1' }), learn }),
}))

beforeEach(() => {
  for (const call of [...Object.values(api), learn]) call.mockReset()
  useToast().clearAll()
})
const said = () => useToast().toasts.value.map(({ message }) => message)

it('changes one mark at a time', async () => {
  api.pinChat.mockResolvedValue({ isPinned: true })
  const { togglePinned, toggleMuted, changing } = useChatMarks()
  const pinning = togglePinned()
  expect(changing.value).toBe('pin')
  await Promise.all([toggleMuted(), pinning])
  expect(api.muteChat).not.toHaveBeenCalled()
  expect([learn.mock.calls, said(), changing.value]).toEqual([
    [[{ isPinned: true }]],
    ['Чат закреплён'],
    null,
  ])
})

it.each([
  ['was lost', () => Promise.reject(new Error('Network Error'))],
  ['says nothing of it', () => Promise.resolve({ success: true })],
])('reads the marks again when the reply %s: another press would take the change back', async (_, reply) => {
  const chat = { isPinned: false, isMuted: true }
  api.muteChat.mockImplementation(reply)
  api.getDirectChat.mockResolvedValue({ success: true, chat })
  await useChatMarks().toggleMuted()
  expect([learn.mock.calls, said()]).toEqual([[[chat]], ['Не удалось изменить уведомления чата']])
})
