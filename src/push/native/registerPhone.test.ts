import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { testToken } from '@/server/auth/testToken'
import { logger } from '@/server/logger'
import { pushRegistrationLifecycle } from '@/server/push/lifecycle'
import { nativePushTokenBridge as bridge } from '@/server/push/nativePushTokenBridge'
import { signInOn } from '../testSignIn'
import { endCredentialRetries, registerPhone } from './registerPhone'

const phone = {
  configured: true,
  registrationDesired: true,
  installationId: 'phone',
  credential: 'held',
  generation: 3,
  applicationId: 'example.kivrel.app',
  notificationLocale: 'en',
  notificationLocaleRevision: 2,
}
const service = vi.fn<typeof fetch>()
const tokens = () => service.mock.calls.map(([, request]) => JSON.parse(String(request?.body)).fcm_token)

beforeEach(() => {
  vi.useFakeTimers()
  signInOn('phone')
  vi.stubGlobal(
    'fetch',
    service.mockReset().mockImplementation(async () => Response.json({})),
  )
  vi.spyOn(logger, 'warn').mockImplementation(() => {})
  vi.spyOn(bridge, 'isAvailable').mockReturnValue(true)
  vi.spyOn(bridge, 'getInstallation').mockResolvedValue(phone)
  vi.spyOn(bridge, 'configureInstallation').mockResolvedValue({ applied: true, generation: 4 })
  vi.spyOn(bridge, 'deactivateInstallationIfGeneration').mockResolvedValue({})
})
afterEach(() => {
  endCredentialRetries()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

it('registers the phone with what it says of itself, and keeps the credential there', async () => {
  service.mockResolvedValueOnce(Response.json({ push_credential: 'new' }))
  expect(await registerPhone('token')).toBe(true)
  expect(JSON.parse(String(service.mock.calls[0]?.[1]?.body))).toMatchObject({
    fcm_token: 'token',
    installation_id: 'phone',
    application_id: 'example.kivrel.app',
    credential_capable: true,
    lifecycle_generation: 3,
    notification_locale: 'en',
    notification_locale_revision: 2,
    push_credential: 'held',
  })
  expect(bridge.configureInstallation).toHaveBeenCalledExactlyOnceWith({
    installationId: 'phone',
    credential: 'new',
    expectedGeneration: 3,
  })
})

it('undoes what the phone has kept for a sign-in that ended meanwhile', async () => {
  vi.mocked(bridge.configureInstallation).mockImplementation(async () => {
    pushRegistrationLifecycle.suspend(testToken())
    return { applied: true, generation: 4 }
  })
  expect(await registerPhone('token')).toBe(false)
  expect(bridge.deactivateInstallationIfGeneration).toHaveBeenCalledExactlyOnceWith({ expectedGeneration: 4 })
})

it('asks four times more for a credential, with the newest token, then rests', async () => {
  vi.mocked(bridge.getInstallation).mockResolvedValue({ ...phone, credential: undefined })
  expect(await registerPhone('first')).toBe(true)
  await vi.advanceTimersByTimeAsync(2000)
  expect(await registerPhone('second')).toBe(true)
  await vi.advanceTimersByTimeAsync(600_000)
  expect(tokens()).toEqual(['first', 'first', 'second', 'second', 'second', 'second'])
  expect(await registerPhone('third')).toBe(true)
  await vi.advanceTimersByTimeAsync(600_000)
  expect(tokens()).toHaveLength(7)
})
