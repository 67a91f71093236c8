import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { testToken } from '@/server/auth/testToken'
import { claimAuthToken } from '@/server/auth/authStorage'
import { setAccountDeletionCleanupMarker } from '@/server/auth/accountDeletion'
import { logger } from '@/server/logger'
import { pushRegistrationLifecycle } from '@/server/push/lifecycle'
import { captureWebPushCredential, storeWebPushCredential } from '@/server/push/webPushCredential'
import { readWebPushOwner, writeWebPushOwner } from '@/server/push/webPushOwner'
import { registerTokenWithBackend } from '../registerTokenWithBackend'
import { signInOn } from '../testSignIn'
import { unsubscribeFromPush } from './webPush'

vi.mock('./webSubscription', () => ({ getFCMToken: async () => 'fresh', onForegroundMessage: () => {} }))

const service = vi.fn<typeof fetch>()
const unsubscribe = vi.fn(async () => true)
const sent = () =>
  service.mock.calls.map(([address, request]) => [
    request?.method,
    String(address).replace(/.*api\/v1/, ''),
    JSON.parse(String(request?.body)),
  ])
const credential = () => captureWebPushCredential().snapshot?.push_credential

beforeEach(() => {
  signInOn('browser')
  localStorage.setItem('rememberMe', 'true')
  unsubscribe.mockClear()
  service.mockReset().mockImplementation(async () => Response.json({ push_credential: 'new' }))
  vi.stubGlobal('fetch', service)
  vi.stubGlobal('navigator', {
    locks: { request: (_name: string, _options: object, task: () => unknown) => task() },
    serviceWorker: {
      getRegistration: async () => ({ pushManager: { getSubscription: async () => ({ unsubscribe }) } }),
    },
  })
  vi.spyOn(logger, 'warn').mockImplementation(() => {})
})
afterEach(() => vi.unstubAllGlobals())

it('registers with a token of this moment, and keeps the credential for the next time', async () => {
  expect(await registerTokenWithBackend('old')).toBe(true)
  expect(credential()).toBe('new')
  expect(await registerTokenWithBackend('old')).toBe(true)
  const body = {
    fcm_token: 'fresh',
    installation_id: 'browser',
    platform: 'web',
    credential_capable: true,
    session_persistent: true,
    notification_locale: 'ru',
    notification_locale_revision: 0,
  }
  expect(sent()).toEqual([
    ['POST', '/users/fcm-token', body],
    ['POST', '/users/fcm-token', { ...body, push_credential: 'new' }],
  ])
})

it.each([
  ['keeps its worker on a full phone', 'Chrome/142.0', 1],
  ['asks the person nothing', 'Firefox/145.0', 0],
])('%s: %s', async (_, userAgent, times) => {
  const persist = vi.fn(async () => true)
  Object.assign(navigator, { userAgent, storage: { persist } })
  await registerTokenWithBackend('')
  expect(persist).toHaveBeenCalledTimes(times)
})

it('ends at the service what the person no longer wants, until they do again', async () => {
  await registerTokenWithBackend('')
  expect(await unsubscribeFromPush()).toBe(true)
  expect(sent()[1]).toEqual([
    'DELETE',
    '/users/fcm-token',
    { installation_id: 'browser', platform: 'web', push_credential: 'new' },
  ])
  expect([unsubscribe.mock.calls.length, credential()]).toEqual([1, undefined])
  expect(await registerTokenWithBackend('')).toBe(true)
})

it('takes back what the service has given to a sign-in that ended meanwhile', async () => {
  service.mockImplementationOnce(async () => {
    const reply = Response.json({ push_credential: 'late' })
    // The body has arrived when the sign-out comes.
    const read = reply.json.bind(reply)
    reply.json = async () => {
      const body = await read()
      claimAuthToken(null)
      return body
    }
    return reply
  })
  expect(await registerTokenWithBackend('')).toBe(false)
  expect(sent()[1]).toEqual([
    'POST',
    '/push/installations/revoke',
    { installation_id: 'browser', platform: 'web', push_credential: 'late' },
  ])
  expect([unsubscribe.mock.calls.length, credential()]).toEqual([1, undefined])
})

it('gives up when the sign-in ends while the service is asked', async () => {
  service.mockImplementationOnce((_, request) => {
    pushRegistrationLifecycle.suspend(testToken())
    return new Promise((_, reject) => request!.signal!.addEventListener('abort', () => reject(new Error())))
  })
  expect(await registerTokenWithBackend('')).toBe(false)
  expect([credential(), readWebPushOwner().userId]).toEqual([undefined, null])
  expect(logger.warn).not.toHaveBeenCalled()
})

it.each([
  ['nobody is signed in', () => claimAuthToken(null)],
  ['another tab has signed out', () => localStorage.removeItem('token')],
  ['an account is being deleted', () => setAccountDeletionCleanupMarker('anna')],
  ['the browser belongs to another account', () => writeWebPushOwner('boris')],
  ['tabs can’t take turns', () => vi.stubGlobal('navigator', {})],
])('registers nobody while %s', async (_, prepare) => {
  prepare()
  expect(await registerTokenWithBackend('')).toBe(false)
  expect(service).not.toHaveBeenCalled()
})

it('gives the browser back to whom it belonged when the service refuses', async () => {
  storeWebPushCredential('browser', 'held')
  writeWebPushOwner('anna')
  service.mockImplementation(async address =>
    String(address).endsWith('revoke') ? new Response() : new Response(null, { status: 500 }),
  )
  expect(await registerTokenWithBackend('')).toBe(false)
  expect(readWebPushOwner()).toMatchObject({ userId: 'anna', sessionId: null })
})
