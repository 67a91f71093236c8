import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { useFeed } from './useFeed'

it('comes anew by itself, but never while it is still on its way, and ends with its screen', async () => {
  vi.useFakeTimers()
  const replies: ((news: string) => void)[] = []
  const scope = effectScope()
  const fetch = () => new Promise<string>(resolve => replies.push(resolve))
  const { content, state } = scope.run(() => useFeed(fetch, () => '', 15_000))!
  await vi.advanceTimersByTimeAsync(60_000)
  expect(replies).toHaveLength(1)

  replies[0]!('first')
  await vi.advanceTimersByTimeAsync(15_000)
  expect([content.value, state.value, replies.length]).toEqual(['first', 'ready', 2])
  replies[1]!('second')
  await vi.advanceTimersByTimeAsync(0)
  window.dispatchEvent(new Event('online'))
  expect([content.value, replies.length]).toEqual(['second', 3])

  scope.stop()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(replies).toHaveLength(3)
})
