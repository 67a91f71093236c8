import { beforeEach, expect, it, vi } from 'vitest'
import { codedError } from '@/lib/codedError'
import { apiService } from '../api/apiService'
import { createSession } from './session'
import { createSignIn } from './signIn'
import { testToken } from './testToken'

const request = vi.fn()
const commit = vi.fn(async () => true)
const followUp = { afterLogin: vi.fn(), afterRegistration: vi.fn() }

const accepted = {
  success: true,
  data: {
    user: { id: 'anna', is_active: true, email: 'anna@kivrel.example' },
    accessToken: testToken({ jti: 1 }),
    refreshToken: testToken({ jti: 2 }),
  },
}
const strangers = { ...accepted, data: { ...accepted.data, accessToken: testToken({ sub: 'igor' }) } }
const refusal = (status: number) => codedError('ERR_BAD_RESPONSE', 'refused', { response: { status } })

let session: ReturnType<typeof createSession>
let login: ReturnType<typeof createSignIn>['login']
beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(apiService, 'login').mockImplementation(request)
  request.mockReset()
  commit.mockReset().mockResolvedValue(true)
  session = createSession()
  ;({ login } = createSignIn(session, commit, followUp))
})
const credentials = { login: 'anna@kivrel.example', password: 'x' }

it('tries again while the service has trouble', async () => {
  request
    .mockRejectedValueOnce(refusal(503))
    .mockRejectedValueOnce(refusal(503))
    .mockResolvedValueOnce(accepted)
  const reply = login(credentials, true)
  await vi.advanceTimersByTimeAsync(999)
  expect(request).toHaveBeenCalledTimes(1)
  await vi.advanceTimersByTimeAsync(1)
  expect(request).toHaveBeenCalledTimes(2)
  await vi.advanceTimersByTimeAsync(2000)
  expect(await reply).toBe(accepted)
  expect(commit).toHaveBeenCalledWith(expect.objectContaining({ rememberMe: true }), expect.any(Function))
  expect([session.authBootstrapState.value, session.isLoading.value]).toEqual(['verified', false])
})

it.each([
  ['a wrong password', () => Promise.reject(refusal(401)), true],
  ['a reply that names somebody else', async () => strangers, true],
  ['a device that can not be cleared', async () => accepted, codedError('LOCAL_DATA_CLEANUP_FAILED')],
])('gives up at once after %s', async (_, answer, cleared) => {
  request.mockImplementation(answer)
  commit.mockImplementation(async () => {
    if (cleared === true) return true
    throw cleared
  })
  await expect(login(credentials)).rejects.toThrow()
  expect(request).toHaveBeenCalledTimes(1)
  expect([session.error.value, session.isLoading.value]).toEqual(['Ошибка входа', false])
})

it('ends without a word when a sign-out overtakes it', async () => {
  request.mockResolvedValue(accepted)
  const reply = login(credentials)
  session.generation.advance()
  expect(await reply).toBeNull()
  expect(commit).not.toHaveBeenCalled()
})

it.each([
  ['during the pause before the next attempt', () => Promise.reject(refusal(503))],
  ['while the device is being cleared', async () => accepted],
])('can be given up %s', async (_, answer) => {
  const giveUp = new AbortController()
  request.mockImplementation(answer)
  commit.mockImplementation(async () => {
    giveUp.abort()
    return false
  })
  const outcome = expect(login(credentials, false, 2, giveUp)).rejects.toThrow('Login attempt was aborted')
  await vi.advanceTimersByTimeAsync(500)
  giveUp.abort()
  await outcome
  expect([session.error.value, session.isLoading.value]).toEqual([null, false])
})

it('asks to sign out first', async () => {
  session.token.value = testToken()
  await expect(login(credentials)).rejects.toMatchObject({ code: 'AUTH_SESSION_ACTIVE' })
  expect(request).not.toHaveBeenCalled()
})
