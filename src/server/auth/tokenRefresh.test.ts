import { expect, it, vi } from 'vitest'
import { createSession } from './session'
import { testToken } from './testToken'
import { createTokenRefresh } from './tokenRefresh'

it('has nothing to renew any more when the sign-in has ended', () => {
  vi.useFakeTimers()
  const session = createSession()
  const { scheduleTokenRefresh } = createTokenRefresh(session)
  session.holdToken(testToken())
  scheduleTokenRefresh()
  expect(vi.getTimerCount()).toBe(1)
  session.forget()
  expect(vi.getTimerCount()).toBe(0)
  vi.useRealTimers()
})

it('has the new token at once when a refusal is slower than the renewal', async () => {
  const session = createSession()
  const { replaceRefusedToken } = createTokenRefresh(session)
  session.holdToken('new')
  expect(await replaceRefusedToken('old')).toBe('new')
  expect(await replaceRefusedToken('new'), 'with nothing to renew it by').toBeNull()
})
