/*
 * Checks the resume gate and the token rule at their exact limits, on a faked clock.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { testToken } from '@/server/auth/testToken'
import { accessTokenNeedsRefresh, createResumeSweepGate } from './resumeSweepPolicy'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

it('opens every half a minute, and at once when the clock was set back', () => {
  const gate = createResumeSweepGate()
  const enterAfter = (ms: number) => {
    vi.setSystemTime(Date.now() + ms)
    return gate.tryEnter()
  }
  // The steps add up: 29,999 ms after the first entry it is still closed, one more makes 30,000
  // and opens it.
  expect([0, 29_999, 1, -60_000].map(enterAfter)).toEqual([true, false, true, true])
})

const expiringIn = (seconds: number) => testToken({ exp: Date.now() / 1000 + seconds })

it('renews a token that ends within five minutes or can’t be read', () => {
  // 301 seconds lie above the leeway of 300,000 ms; exactly 300 already count as soon.
  expect(accessTokenNeedsRefresh(expiringIn(301))).toBe(false)
  expect(accessTokenNeedsRefresh(expiringIn(300))).toBe(true)
  for (const token of ['head', 'head.%%.signature', 'head.e30.signature'])
    expect(accessTokenNeedsRefresh(token), token).toBe(true)
  expect(accessTokenNeedsRefresh('')).toBe(false)
})
