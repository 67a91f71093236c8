import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { endEveryRun } from '@/lib/useLatest'
import { API_PROBE_SUCCESS_EVENT } from '@/server/connectivity'
import { logger } from '@/server/logger'
import { createHttpError } from '../errorTexts/apiErrorMessage'
import { useLoadFailure } from './useLoadFailure'

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(logger, 'warn').mockReturnValue()
})
afterEach(() => void vi.useRealTimers())

const lost = { code: 'ERR_NETWORK', request: {} }

function open() {
  const loadAgain = vi.fn()
  const failure = effectScope().run(() => useLoadFailure(loadAgain, () => 'Не загружено'))!
  /** Loads that follow within so many seconds after the service has answered. */
  const loadsIn = async (seconds: number) => {
    loadAgain.mockClear()
    dispatchEvent(new Event(API_PROBE_SUCCESS_EVENT))
    await vi.advanceTimersByTimeAsync(seconds * 1000)
    return loadAgain.mock.calls.length
  }
  return { ...failure, loadsIn }
}

it.each([
  ['a lost reply', lost, 1, /^Нет связи с сервером.*Загрузится само/],
  ['a proxy without a service', { response: { status: 502, data: '' } }, 1, /^Нет связи с сервером/],
  ['a refusal', createHttpError(403, { message: 'Доступ закрыт' }), 0, /^Доступ закрыт$/],
  ['a reply that makes no sense', new TypeError('data'), 0, /^Не загружено$/],
])('after %s it loads again by itself only if that helps', async (_, error, loads, words) => {
  const { explain, text, loadsIn } = open()
  explain(error)
  expect(text.value).toMatch(words)
  expect(await loadsIn(0)).toBe(loads)
  expect(await loadsIn(60), 'once').toBe(0)
})

it('leaves ever more time to what fails although the service answers', async () => {
  const { explain, forget, loadsIn } = open()
  for (const seconds of [0, 2, 4]) {
    explain(lost)
    if (seconds) expect(await loadsIn(seconds - 0.001)).toBe(0)
    expect(await loadsIn(0.001)).toBe(1)
  }
  forget()
  explain(lost)
  expect(await loadsIn(0)).toBe(1)
})

it('loads nothing again for an earlier sign-in', async () => {
  const { explain, loadsIn } = open()
  explain(lost)
  endEveryRun()
  expect(await loadsIn(60)).toBe(0)
})
