import { expect, it, vi } from 'vitest'
import { useToast } from '../toasts/useToast'
import { tellNobodyComes } from './lastingNotices'

it('tells of each request that has run out once, also when a list brings it minutes later', () => {
  vi.useFakeTimers()
  const { toasts, removeToast } = useToast()
  const tellAndClose = (requestId: string) => {
    tellNobodyComes('request_expired', requestId)
    const count = toasts.value.length
    toasts.value.forEach(({ id }) => removeToast(id))
    vi.advanceTimersByTime(60_000)
    return count
  }
  expect(['r1', 'r1', 'r2'].map(tellAndClose)).toEqual([1, 0, 1])
  vi.useRealTimers()
})
