import { expect, it } from 'vitest'
import { listen } from '@/lib/listen'
import {
  captureAudioPermit,
  claimCriticalAudioSession as claim,
  CRITICAL_SESSION_EVENT,
  isAudioPermitCurrent,
  releaseCriticalAudioSession as release,
} from './criticalAudioSession'

it('belongs to one owner at a time and tells the page every change', () => {
  const told: unknown[] = []
  const stop = listen(window, CRITICAL_SESSION_EVENT, ({ detail }) =>
    told.push([...Object.values(detail), window.__kivrelCriticalSessionActive]),
  )
  const before = captureAudioPermit()
  expect(isAudioPermitCurrent(before)).toBe(true)

  const call = claim('call')
  expect(claim(' call ')).toBe(call)
  expect(captureAudioPermit()).toBeNull()
  const assistant = claim('assistant')
  expect([release(call), release(null), release({ ...assistant })]).toEqual([false, false, false])
  expect([release(assistant), release(assistant)]).toEqual([true, false])

  // Whoever wanted to play before the call must not begin after it.
  expect([before, captureAudioPermit()].map(isAudioPermitCurrent)).toEqual([false, true])
  expect(told).toEqual([
    [true, 'call', 1, true],
    [true, 'assistant', 2, true],
    [false, null, 3, false],
  ])
  expect(() => claim(' ')).toThrow(new TypeError('Critical audio session ownerId is required'))
  stop()
})
