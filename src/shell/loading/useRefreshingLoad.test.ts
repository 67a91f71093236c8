import { expect, it, vi } from 'vitest'
import { effectScope, watch } from 'vue'
import { createHttpError } from '../errorTexts/apiErrorMessage'
import { useRefreshingLoad } from './useRefreshingLoad'

it('comes anew by itself, but never while it is still on its way, and ends with its screen', async () => {
  vi.useFakeTimers()
  const replies: ((news: string) => void)[] = []
  const scope = effectScope()
  const fetch = () => new Promise<string>(resolve => replies.push(resolve))
  const { content, state } = scope.run(() => useRefreshingLoad(fetch, () => '', 15_000))!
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

it('says what is missing, and shows only to whoever asks that it is tried again', async () => {
  vi.useFakeTimers()
  const fetch = vi.fn().mockRejectedValue(createHttpError(503, {}))
  const scope = effectScope()
  const { content, state, errorTitle, load } = scope.run(() =>
    useRefreshingLoad(fetch, () => 'Нет новостей', 15_000),
  )!
  await vi.advanceTimersByTimeAsync(0)
  expect([state.value, errorTitle.value]).toEqual(['error', 'Нет новостей'])

  const shown = vi.fn()
  scope.run(() => watch(state, shown, { flush: 'sync' }))
  await vi.advanceTimersByTimeAsync(15_000)
  expect(fetch).toHaveBeenCalledTimes(2)
  expect(shown).not.toHaveBeenCalled()

  fetch.mockResolvedValue('news')
  const loading = load()
  expect(state.value).toBe('loading')
  await loading
  expect([state.value, content.value, errorTitle.value]).toEqual(['ready', 'news', ''])
  scope.stop()
})
