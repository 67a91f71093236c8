import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { testToken } from '@/server/auth/testToken'
import { logger } from '@/server/logger'
import { revokeCurrentPushRegistration } from '../revokeCurrentPushRegistration'
import { signInOn } from '../testSignIn'
import { endCredentialRetries, registerPhone } from './registerPhone'

const phone = vi.hoisted(() => ({
  unregister: vi.fn(),
  removeAllDeliveredNotifications: vi.fn(),
}))
const bridge = vi.hoisted(() => ({
  isAvailable: vi.fn(),
  getInstallation: async () => ({}),
  deactivateInstallation: vi.fn(),
  unregisterInstallation: vi.fn(),
}))
vi.mock('@/lib/nativeShell', () => ({ isNativeShell: () => true, devicePlatform: () => 'android' }))
vi.mock('@/phone/pushPlugin', () => ({ pushPlugin: phone }))
vi.mock('@/server/push/nativePushTokenBridge', () => ({ nativePushTokenBridge: bridge }))

const installation = {
  deactivated: true,
  installationId: 'phone',
  credential: 'secret',
  generation: 3,
  applicationId: 'example.kivrel.app',
}
const service = vi.fn<typeof fetch>()
const asked = () =>
  service.mock.calls.map(([, request]) => [request?.method, JSON.parse(String(request?.body))] as const)

beforeEach(() => {
  vi.resetAllMocks()
  signInOn('phone')
  vi.stubGlobal('fetch', service)
  service.mockImplementation(async () => Response.json({}))
  vi.spyOn(logger, 'warn').mockImplementation(() => {})
  phone.unregister.mockResolvedValue(undefined)
  phone.removeAllDeliveredNotifications.mockResolvedValue(undefined)
  bridge.isAvailable.mockReturnValue(true)
  bridge.deactivateInstallation.mockResolvedValue(installation)
  bridge.unregisterInstallation.mockResolvedValue({ retryScheduled: true })
})
afterEach(() => {
  endCredentialRetries()
  vi.unstubAllGlobals()
})

it('ends push messages to the phone, and has the service end them too', async () => {
  expect(await revokeCurrentPushRegistration()).toBe(true)
  expect(bridge.unregisterInstallation).toHaveBeenCalledWith({ expectedAuthToken: testToken() })
  expect(phone.removeAllDeliveredNotifications).toHaveBeenCalled()
  expect(asked()).toEqual([
    [
      'DELETE',
      {
        installation_id: 'phone',
        platform: 'android',
        application_id: 'example.kivrel.app',
        lifecycle_generation: 3,
        push_credential: 'secret',
      },
    ],
  ])
})

it.each([
  ['an older application', () => bridge.isAvailable.mockReturnValue(false), true],
  ['a silent bridge', () => bridge.unregisterInstallation.mockRejectedValue(new Error('silent')), true],
  [
    'a phone that refuses',
    () => {
      bridge.isAvailable.mockReturnValue(false)
      phone.unregister.mockRejectedValue(new Error('no'))
    },
    false,
  ],
])('ends them by the common plugin with %s', async (_, prepare, ended) => {
  prepare()
  expect(await revokeCurrentPushRegistration()).toBe(ended)
  expect(phone.unregister).toHaveBeenCalledOnce()
})

it('tells the service later what it could not hear at a sign-out without a network', async () => {
  service.mockRejectedValue(new TypeError('offline'))
  const options = { alreadySuspended: true, localFenceStarted: true, lifecycleGeneration: 3 }
  expect(await revokeCurrentPushRegistration(options)).toBe(false)
  expect(bridge.deactivateInstallation).not.toHaveBeenCalled()

  service.mockReset().mockImplementation(async () => Response.json({}))
  expect(await registerPhone('token')).toBe(true)
  expect(asked()).toMatchObject([
    ['DELETE', { installation_id: 'phone', lifecycle_generation: 3 }],
    ['POST', { fcm_token: 'token' }],
  ])
})
