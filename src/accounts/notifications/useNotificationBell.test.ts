import { createApp, type App } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import { beforeEach, expect, it, vi } from 'vitest'
import { apiService } from '@/server/api/apiService'
import { stubSocketServer } from '@/server/live/testLine'
import { wsService } from '@/server/live/wsService'
import { useToast } from '@/shell/toasts/useToast'
import { useNotificationBell } from './useNotificationBell'

const auth = { isAuthenticated: true, user: { id: 'anna' } }
vi.mock('@/server/auth/authStore', () => ({ useAuthStore: () => auth }))

/** What the service holds. */
let unread: string[]
let bells: ReturnType<typeof useNotificationBell>[]
let app: App

beforeEach(async () => {
  vi.useFakeTimers()
  useToast().clearAll()
  unread = ['a', 'b']
  vi.spyOn(apiService, 'getNotifications').mockImplementation(async () => ({
    success: true,
    data: ['a', 'b', 'c'].map(id => ({ id, type: 'friend_request', is_read: !unread.includes(id) })),
    count: 3,
    unread_count: unread.length,
  }))
  vi.spyOn(apiService, 'markNotificationRead').mockImplementation(async id => {
    unread = unread.filter(other => other !== id)
  })
  vi.spyOn(apiService, 'markAllNotificationsRead').mockImplementation(async () => void (unread = []))

  const router = createRouter({
    history: createMemoryHistory(),
    routes: [{ path: '/:path(.*)*', component: { template: '' } }],
  })
  bells = []
  app = createApp({
    setup: () => void bells.push(useNotificationBell(), useNotificationBell()),
    render: () => null,
  }).use(router)
  app.mount(document.createElement('div'))
  await vi.advanceTimersByTimeAsync(1000)
  return () => {
    app.unmount()
    vi.useRealTimers()
  }
})

const counts = () => bells.map(({ list }) => list.value.unreadCount)

it('keeps every place in step with what is read in another', async () => {
  expect(counts()).toEqual([2, 2])
  const [one, other] = bells
  await one!.open(one!.list.value.items[0]!)
  await vi.advanceTimersByTimeAsync(1000)
  expect(counts()).toEqual([1, 1])
  await one!.open(one!.list.value.items[2]!)
  expect(apiService.markNotificationRead, 'what was read before').toHaveBeenCalledOnce()
  await other!.markAll()
  await vi.advanceTimersByTimeAsync(1000)
  expect(counts()).toEqual([0, 0])
})

it('forgets the news of messages as soon as they are read in their chat', async () => {
  const line = stubSocketServer()
  wsService.connect('token')
  await vi.advanceTimersByTimeAsync(100)
  line.accept()
  await vi.advanceTimersByTimeAsync(1000)
  const loads = vi.mocked(apiService.getNotifications).mock.calls.length
  line.tell('chat:read', {})
  await vi.advanceTimersByTimeAsync(1000)
  expect(apiService.getNotifications, 'other news').toHaveBeenCalledTimes(loads)

  const [bell] = bells
  bell!.list.value = { ...bell!.list.value, items: [{ id: 'a', type: 'new_message' }] }
  unread = []
  line.tell('chat:read', {})
  await vi.advanceTimersByTimeAsync(1000)
  expect(counts()).toEqual([0, 0])
  wsService.disconnect()
})

it('never shows a failure as nothing unread', async () => {
  vi.mocked(apiService.getNotifications).mockResolvedValue({
    success: true,
    data: [{}],
    count: 1,
    unread_count: 0,
  })
  vi.mocked(apiService.markNotificationRead).mockRejectedValue(new Error())
  const bell = bells[0]!
  void bell.reload()
  await vi.advanceTimersByTimeAsync(1000)
  expect(bell.state.value).toBe('error')
  await bell.open(bell.list.value.items[0]!)
  expect(counts()).toEqual([2, 2])
  expect(useToast().toasts.value).toMatchObject([{ type: 'error' }])
})

it('tells whoever has left the screen of no failure', async () => {
  let fail = () => {}
  vi.mocked(apiService.markNotificationRead).mockReturnValueOnce(new Promise((_, reject) => (fail = reject)))
  const opening = bells[0]!.open(bells[0]!.list.value.items[0]!)
  app.unmount()
  fail()
  await opening
  expect(useToast().toasts.value).toEqual([])
})

it('lets no list that was on its way bring back what was before a change', async () => {
  const before = await apiService.getNotifications()
  let arrive = (_: typeof before) => {}
  vi.mocked(apiService.getNotifications).mockReturnValueOnce(new Promise(resolve => (arrive = resolve)))
  const bell = bells[0]!
  void bell.retry()
  await bell.markAll()
  await vi.advanceTimersByTimeAsync(1000)
  arrive(before)
  await vi.advanceTimersByTimeAsync(1000)
  expect(counts()).toEqual([0, 0])
})
