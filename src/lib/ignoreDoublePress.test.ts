import { expect, it, vi } from 'vitest'
import { ignoreDoublePress, ignorePressUntilSeen } from './ignoreDoublePress'

interface Press {
  /** Milliseconds after the press that has changed what stands there. */
  at: number
  x?: number
  detail?: number
}

/** Whether it reaches what stands there. */
function press({ at, x = 200, detail = 1 }: Press) {
  const click = new MouseEvent('click', { clientX: x, clientY: 200, detail, cancelable: true })
  Object.defineProperty(click, 'timeStamp', { value: at })
  return window.dispatchEvent(click)
}

it.each<[string, (Press & { counts: boolean })[], waitedFor?: number]>([
  ['a second half that the browser takes for a new press', [{ at: 450, x: 210, counts: false }]],
  ['more than two halves', [150, 300, 450].map(at => ({ at, counts: false }))],
  ['the next press', [{ at: 600, counts: true }]],
  ['two quick presses elsewhere', [100, 250].map(at => ({ at, x: 250, counts: true }))],
  ['a key or a screen reader', [{ at: 100, detail: 0, counts: true }]],
  ['a press on what has come for itself, later', [{ at: 2100, counts: true }]],
  ['a press on what has come while people waited for it', [{ at: 2100, counts: false }], 2000],
])('%s', (_, presses, waitedFor) => {
  press({ at: 0 })
  ignoreDoublePress(waitedFor)
  for (const { counts, ...next } of presses) expect(press(next)).toBe(counts)
})

it('a press where a key has changed something', () => {
  press({ at: 0 })
  window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }))
  ignoreDoublePress()
  expect(press({ at: 100 })).toBe(true)
})

it('a press on what a slow phone shows a second after it has changed', () => {
  vi.useFakeTimers()
  press({ at: performance.now() })
  ignorePressUntilSeen()
  const { now } = performance
  vi.spyOn(performance, 'now').mockImplementation(() => now.call(performance) + 1000)
  expect(press({ at: performance.now() })).toBe(false)
  vi.advanceTimersToNextFrame()
  vi.advanceTimersToNextTimer()
  expect(press({ at: performance.now() + 400 })).toBe(false)
  expect(press({ at: performance.now() + 600 })).toBe(true)
  vi.restoreAllMocks()
  vi.useRealTimers()
})
