import { effectScope, nextTick, ref } from 'vue'
import { expect, it, vi } from 'vitest'
import { apiService } from '@/server/api/apiService'
import { showUnreadInHeader, useUnreadMessageCount } from './useUnreadMessageCount'

vi.mock('@/server/auth/authStore', () => ({
  useAuthStore: () => ({ user: { id: 'anna' }, isAuthenticated: true }),
}))
vi.mock('@/server/reports/errorReporter', () => ({}))
vi.mock('@/server/sounds/soundService', () => ({}))

it('says what the lists of all chats say while they are in sight, and else asks', async () => {
  vi.useFakeTimers()
  const ask = vi.spyOn(apiService, 'getUnreadCount').mockResolvedValue({ data: { unread_count: 5 } })
  const news = async () => {
    document.dispatchEvent(new Event('visibilitychange'))
    await vi.advanceTimersByTimeAsync(1000)
    return unread.value
  }
  const unread = effectScope().run(useUnreadMessageCount)!
  expect(await news()).toBe(5)

  const inLists = ref<number | null>(null)
  const screen = effectScope()
  screen.run(() => showUnreadInHeader(() => inLists.value))
  expect(unread.value).toBe(5)
  inLists.value = 3
  await nextTick()
  expect(unread.value).toBe(3)
  expect(await news()).toBe(3)
  expect(ask).toHaveBeenCalledOnce()

  screen.stop()
  ask.mockRejectedValue(new Error('Network Error'))
  expect(await news(), 'nobody knows better').toBe(3)
  ask.mockResolvedValue({ unread_count: 4 })
  expect(await news()).toBe(4)
  vi.useRealTimers()
})
