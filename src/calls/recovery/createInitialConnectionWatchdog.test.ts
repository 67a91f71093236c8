import { afterEach, expect, it, vi } from 'vitest'
import type { Call } from '../call'
import { createInitialConnectionWatchdog } from './createInitialConnectionWatchdog'

afterEach(() => void vi.useRealTimers())

it.each([
  ['gives up a call that finds no way to the other device', { hasConnected: false }, false, 1],
  ['leaves a call that has found one', { hasConnected: true }, false, 0],
  ['ends with the call', { hasConnected: false }, true, 0],
])('%s', (_, state, isOver, times) => {
  vi.useFakeTimers()
  const undos: (() => void)[] = []
  const onTimeout = vi.fn()
  const whenOver = (undo: () => void) => void undos.push(undo)
  createInitialConnectionWatchdog({ call: { state, whenOver } as unknown as Call, onTimeout })
  vi.advanceTimersByTime(39_999)
  expect(onTimeout).not.toHaveBeenCalled()
  if (isOver) for (const undo of undos) undo()
  vi.advanceTimersByTime(1)
  expect(onTimeout).toHaveBeenCalledTimes(times)
})
