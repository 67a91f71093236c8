import { afterEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { mergedReload } from './mergedReload'

afterEach(() => void vi.useRealTimers())

it('loads once for what comes together, and again for what comes meanwhile', async () => {
  vi.useFakeTimers()
  const ends: (() => void)[] = []
  const load = vi.fn(() => new Promise<void>(resolve => ends.push(resolve)))
  const reload = mergedReload(load)
  void reload()
  void reload()
  await vi.advanceTimersByTimeAsync(300)
  expect(load).toHaveBeenCalledOnce()

  const hasNewest = vi.fn()
  void reload().then(hasNewest)
  await vi.advanceTimersByTimeAsync(1000)
  expect(load, 'two at once would share the older reply').toHaveBeenCalledOnce()
  ends.pop()!()
  await vi.advanceTimersByTimeAsync(300)
  expect(load).toHaveBeenCalledTimes(2)
  expect(hasNewest).not.toHaveBeenCalled()
  ends.pop()!()
  await vi.advanceTimersByTimeAsync(1000)
  expect(hasNewest).toHaveBeenCalled()
  expect(load).toHaveBeenCalledTimes(2)
})

it('rests longer and longer while news keep coming, if it may', async () => {
  vi.useFakeTimers()
  const load = vi.fn(async () => {})
  const reload = mergedReload(load, 3000)
  const news = setInterval(reload, 30)
  await vi.advanceTimersByTimeAsync(20_000)
  clearInterval(news)
  expect(load.mock.calls.length).toBeLessThan(10)
  await vi.advanceTimersByTimeAsync(6000)
  load.mockClear()
  void reload()
  await vi.advanceTimersByTimeAsync(300)
  expect(load).toHaveBeenCalledOnce()
})

it('loads nothing more for a screen that has been left', async () => {
  vi.useFakeTimers()
  const load = vi.fn(async () => {})
  const screen = effectScope()
  void screen.run(() => mergedReload(load))!()
  screen.stop()
  await vi.advanceTimersByTimeAsync(1000)
  expect(load).not.toHaveBeenCalled()
})
