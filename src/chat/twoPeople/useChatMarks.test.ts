import { beforeEach, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { useToast } from '@/shell/toasts/useToast'
import { useChatMarks } from './useChatMarks'

const api = vi.hoisted(() => ({ pinChat: vi.fn(), muteChat: vi.fn(), getDirectChat: vi.fn() }))
vi.mock('@/server/api/apiService', () => ({ apiService: api }))
const isPinned = ref(false)
const isMuted = ref(false)
const learn = (record: { isPinned?: boolean; isMuted?: boolean }) => {
  isPinned.value = record.isPinned ?? isPinned.value
  isMuted.value = record.isMuted ?? isMuted.value
}
vi.mock('./provideChatOfTwo', () => ({
  useChatOfTwo: () => ({ conversation: ref({ id: 'c1' }), isPinned, isMuted, learn }),
}))

beforeEach(() => {
  for (const call of Object.values(api)) call.mockReset()
  learn({ isPinned: false, isMuted: false })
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
  expect([isPinned.value, said(), changing.value]).toEqual([true, ['Чат закреплён'], null])
})

it.each([
  ['is lost', true, 'Уведомления чата выключены', () => Promise.reject(new Error('Network Error'))],
  ['says nothing of it', false, 'Не удалось изменить уведомления чата', async () => ({ success: true })],
])('asks what holds when the reply %s', async (_, hasChanged, words, reply) => {
  api.muteChat.mockImplementation(reply)
  api.getDirectChat.mockResolvedValue({ success: true, chat: { isMuted: hasChanged } })
  await useChatMarks().toggleMuted()
  expect([isMuted.value, said()]).toEqual([hasChanged, [words]])
})

it('says that it has failed when nobody can be asked', async () => {
  api.pinChat.mockRejectedValue(new Error('Network Error'))
  api.getDirectChat.mockRejectedValue(new Error('Network Error'))
  await useChatMarks().togglePinned()
  expect([isPinned.value, said()]).toEqual([false, ['Не удалось изменить закрепление чата']])
})
