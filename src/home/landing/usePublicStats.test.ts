import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { apiService } from '@/server/api/apiService'
import { usePublicStats } from './usePublicStats'

it('shows the newest figures, and none that nobody knows any more', async () => {
  vi.useFakeTimers()
  const figures = { success: true, totalUsers: 6, helpersOnline: 1, activeRequests: 0, completedHelps: 43 }
  const reply = vi.spyOn(apiService, 'getPublicStats').mockResolvedValue(figures)
  const scope = effectScope()
  const { stats } = scope.run(usePublicStats)!
  const helpersIn = async (seconds: number) => {
    await vi.advanceTimersByTimeAsync(seconds * 1000)
    return stats.value?.helpersOnline
  }
  expect(await helpersIn(0)).toBe(1)
  reply.mockResolvedValue({ ...figures, helpersOnline: 2 })
  expect(await helpersIn(30)).toBe(2)
  reply.mockRejectedValue(new Error())
  expect(await helpersIn(30)).toBeUndefined()
  reply.mockResolvedValue(figures)
  expect(await helpersIn(30)).toBe(1)
  scope.stop()
})
