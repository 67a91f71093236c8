import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { keepUpToDate } from './keepUpToDate'

const live = vi.hoisted(() => ({ isConnected: false }))
vi.mock('@/server/live/wsService', () => ({ wsService: live }))

beforeEach(() => {
  vi.useFakeTimers()
  live.isConnected = false
})
afterEach(() => void vi.useRealTimers())

function look(isHidden: boolean) {
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(isHidden)
  document.dispatchEvent(new Event('visibilitychange'))
}

it('asks in any case for what nobody tells', () => {
  live.isConnected = true
  const reload = vi.fn()
  const scope = effectScope()
  scope.run(() => keepUpToDate(reload, { isUnsure: () => true }))
  vi.advanceTimersByTime(30_000)
  expect(reload).toHaveBeenCalledTimes(3)
  scope.stop()
})

it('asks only where nobody tells, or a reply is late, and somebody looks', () => {
  const reload = vi.fn()
  const scope = effectScope()
  let isUnsure = false
  scope.run(() => keepUpToDate(reload, { isUnsure: () => isUnsure }))
  const asksIn = (seconds: number) => {
    reload.mockClear()
    vi.advanceTimersByTime(seconds * 1000)
    return reload.mock.calls.length
  }
  expect(asksIn(30)).toBe(3)
  live.isConnected = true
  expect(asksIn(30)).toBe(0)
  isUnsure = true
  expect(asksIn(30)).toBe(3)
  isUnsure = false

  live.isConnected = false
  look(true)
  expect(asksIn(30)).toBe(0)
  look(false)
  expect(reload, 'as soon as somebody looks').toHaveBeenCalledOnce()

  scope.stop()
  look(false)
  expect(asksIn(30)).toBe(0)
})
