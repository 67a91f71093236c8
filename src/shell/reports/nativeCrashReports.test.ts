import { beforeEach, expect, it, vi } from 'vitest'
import type { errorReporter } from '@/server/reports/errorReporter'
import { deliverNativeCrashReports } from './nativeCrashReports'

const phone = vi.hoisted(() => ({
  platform: 'android',
  /** What the application has recorded and nobody has acknowledged yet. */
  crashes: [] as Record<string, unknown>[],
  takePending: async () => ({ crashes: phone.crashes }),
  acknowledge: async ({ ids }: { ids: string[] }) => {
    phone.crashes = phone.crashes.filter(({ id }) => !ids.includes(id as string))
  },
}))
vi.mock('@/lib/nativeShell', () => ({ devicePlatform: () => phone.platform, nativePlugin: () => phone }))

const { submit, flush } = vi.hoisted(() => ({
  submit: vi.fn<typeof errorReporter.submitReportBody>(),
  flush: vi.fn(),
}))
vi.mock('@/server/reports/errorReporter', () => ({
  errorReporter: { submitReportBody: submit, flushQueuedReports: flush },
}))

const sent = () => submit.mock.calls.map(([{ message }]) => message)

beforeEach(() => {
  localStorage.clear()
  phone.platform = 'android'
  submit.mockReset().mockResolvedValue({ delivered: true, queued: false })
  flush.mockReset().mockResolvedValue({})
  vi.spyOn(console, 'warn').mockReturnValue()
})

it('tells what the phone has recorded', async () => {
  localStorage.setItem('user', '{"id":"anna"}')
  phone.crashes = [{ id: ' 7 ', message: ' lost the map ', stack: 5, versionCode: 1.5, occurredAt: 0 }]
  await deliverNativeCrashReports()
  expect(submit.mock.calls).toEqual([
    [
      {
        level: 'error',
        message: 'lost the map',
        stack: null,
        source: 'android',
        category: 'AppCrash',
        url: null,
        user_agent: navigator.userAgent,
        extra_data: {
          crashId: '7',
          occurredAt: 'неизвестно',
          reportedAt: expect.stringMatching(/^\d{4}-.+Z$/),
          thread: 'unknown',
          appVersion: 'unknown',
          versionCode: 0,
          capturedBy: 'native-uncaught-handler',
        },
        user_id: 'anna',
      },
    ],
  ])
})

it('sends five at a time, and offers again what the service refuses', async () => {
  phone.crashes = [{ id: 'mute' }, ...[1, 2, 3, 4, 5, 6, 7].map(n => ({ id: `${n}`, message: `crash ${n}` }))]
  submit.mockResolvedValueOnce({ delivered: false, queued: false })
  submit.mockResolvedValueOnce({ delivered: false, queued: true })
  await deliverNativeCrashReports()
  expect(sent()).toEqual(['crash 1', 'crash 2', 'crash 3', 'crash 4', 'crash 5'])
  await deliverNativeCrashReports()
  expect(sent().slice(5)).toEqual(['crash 1', 'crash 6', 'crash 7'])
  expect(phone.crashes).toEqual([{ id: 'mute' }])
})

it.each(['web', 'ios', 'a broken phone'])(
  'delivers only the reports that have waited: %s',
  async platform => {
    phone.platform = platform === 'a broken phone' ? 'android' : platform
    const taken = vi.spyOn(phone, 'takePending').mockRejectedValue(new Error('no such plugin'))
    await deliverNativeCrashReports()
    expect(taken).toHaveBeenCalledTimes(platform === 'a broken phone' ? 1 : 0)
    expect(flush).toHaveBeenCalledOnce()
  },
)
