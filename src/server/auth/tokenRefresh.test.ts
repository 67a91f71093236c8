import { expect, it, vi } from 'vitest'
import { stubTabLocks } from '@/lib/testTabLocks'
import { apiService } from '../api/apiService'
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

it('never goes on as somebody else, whose renewal has come by mistake', async () => {
  stubTabLocks()
  vi.spyOn(console, 'warn').mockReturnValue()
  const [token, refreshToken] = [testToken({ exp: 1 }), testToken()]
  localStorage.setItem('token', token)
  localStorage.setItem('refreshToken', refreshToken)
  const foreign = { accessToken: testToken({ id: 'igor' }), refreshToken: testToken({ id: 'igor' }) }
  vi.spyOn(apiService, 'refreshToken').mockResolvedValue(foreign)
  const session = createSession()
  const { replaceRefusedToken, stopTokenRefresh } = createTokenRefresh(session)
  session.holdToken(token)
  await expect(replaceRefusedToken(token)).rejects.toThrow('REPLY_TO_SOMEBODY_ELSE')
  stopTokenRefresh()
  expect([session.token.value, localStorage.getItem('refreshToken')]).toEqual([token, refreshToken])
})
