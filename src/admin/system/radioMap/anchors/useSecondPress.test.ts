import { expect, it, vi } from 'vitest'
import { useSecondPress } from './useSecondPress'

it('takes no double click and no key held down for a second press', () => {
  vi.useFakeTimers()
  const { isArmed, press, disarm } = useSecondPress()
  const pressAfter = (ms: number) => {
    vi.advanceTimersByTime(ms)
    return press()
  }
  expect([pressAfter(0), pressAfter(200)]).toEqual([false, false])
  for (let held = 0; held < 3000; held += 40) expect(pressAfter(40)).toBe(false)
  expect(isArmed.value).toBe(true)
  expect([pressAfter(1000), isArmed.value]).toEqual([true, false])

  pressAfter(1000)
  disarm()
  expect(pressAfter(1000), 'after what it was about has changed').toBe(false)
})
