import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { backgroundLocation } from '@/location/backgroundLocation'
import { plugins } from '@/phone/nativePlugins'
import { apiService } from '@/server/api/apiService'
import { claimAuthToken, writeAuthStorage } from '@/server/auth/authStorage'
import { useAuthStore } from '@/server/auth/authStore'
import { testToken } from '@/server/auth/testToken'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { useToast } from '@/shell/toasts/useToast'
import { resumeInterruptedPositions } from './interruptedDrive'

const id = (end: string) => `6f1d2a52-8d5c-4b1e-9f3a-0a1b2c3d4e${end}`
const [drive, igor, anna] = [id('01'), id('02'), id('03')]

/** Has ended the application during a drive, and confirms whatever it is asked. */
const phone = vi.hoisted(() => ({ kept: null as string | null, calls: [] as string[] }))
vi.mock('@/lib/nativeShell', () => ({
  isNativeShell: () => true,
  hasNativePlugin: () => true,
  devicePlatform: () => 'android',
  nativePlugin: (name: string) =>
    new Proxy(
      {},
      {
        get: (_, operation: string) => async (options: { value?: string; interval?: number }) => {
          if (operation === 'set') phone.kept = options.value!
          if (operation === 'remove') phone.kept = null
          if (name === 'SmartLocation')
            phone.calls.push([operation, options?.interval ?? ''].join(' ').trim())
          return { success: true, trackingStopped: true, authTokenCleared: true, value: phone.kept }
        },
      },
    ),
}))

const getHelpRequest = vi.fn()
const underWay = { id: drive, status: 'in_progress', helper_id: igor, en_route: true }

async function restart({ isReady = false } = {}) {
  const [token, user] = [testToken(), { id: igor, is_available_to_help: isReady }]
  claimAuthToken(token)
  writeAuthStorage('persistent', { token, user: JSON.stringify(user) })
  useAuthStore().$patch({ token, user: user as never })
  await plugins.updateAuthToken(token)
  phone.calls.length = 0
}

beforeEach(async () => {
  setActivePinia(createPinia())
  await backgroundLocation.stop()
  phone.kept = drive
  useToast().clearAll()
  vi.spyOn(apiService, 'getHelpRequest').mockImplementation(getHelpRequest)
  getHelpRequest.mockReset().mockResolvedValue({ success: true, data: underWay })
})

it('takes the drive up again, once', async () => {
  await restart()
  expect(await Promise.all([resumeInterruptedPositions(), resumeInterruptedPositions()])).toContain(true)
  expect(await resumeInterruptedPositions()).toBe(true)
  expect(backgroundLocation.getActiveRequestId()).toBe(drive)
  expect(phone.calls.filter(call => call === 'startSmartTracking 1000')).toHaveLength(1)
})

it.each([
  ['that has ended', { status: 'completed' }, ['По этой заявке ехать больше не нужно']],
  ['that was cancelled', { status: 'cancelled' }, ['Заявку отменили, ехать больше не нужно']],
  ['whose helper has told that they are there', { notified_helper_arrived: true }, []],
  ['that never began', { status: 'accepted', en_route: false }, []],
  ['that nobody has ended for a day', { en_route_started_at: '2026-01-01T10:00:00Z' }, []],
  ['of somebody else who has used the phone', { helper_id: anna }, []],
  ['that the service no longer knows', 404, ['По этой заявке ехать больше не нужно']],
])('sends nothing for a drive %s, and ends what the phone has gone on with', async (_, found, said) => {
  if (typeof found === 'number') getHelpRequest.mockRejectedValue(createHttpError(found))
  else getHelpRequest.mockResolvedValue({ success: true, data: { ...underWay, ...found } })
  await restart()
  expect(await resumeInterruptedPositions()).toBe(true)
  expect(phone).toEqual({ kept: null, calls: ['stopSmartTracking'] })
  expect(useToast().toasts.value.map(({ message }) => message)).toEqual(said)

  phone.kept = drive
  await restart({ isReady: true })
  expect(await resumeInterruptedPositions()).toBe(true)
  expect(phone, 'who is ready to help stays found').toEqual({ kept: null, calls: [] })
})

it('waits for the service to answer, unless another drive has begun', async () => {
  getHelpRequest.mockRejectedValue(createHttpError(503))
  await restart()
  expect(await resumeInterruptedPositions()).toBe(false)
  expect(phone).toEqual({ kept: drive, calls: [] })

  backgroundLocation.reserveActiveRequestIntent(id('04'))
  expect(await resumeInterruptedPositions()).toBe(true)
  expect(getHelpRequest).toHaveBeenCalledOnce()
})
