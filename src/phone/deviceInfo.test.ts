import { expect, it, vi } from 'vitest'
import { deviceInfo } from './deviceInfo'

const plugin = vi.hoisted(() => ({
  getInfo: vi.fn().mockRejectedValue(new Error('not there')),
  getBatteryInfo: vi.fn(),
  getNetworkInfo: vi.fn(),
}))
vi.mock('@/lib/nativeShell', () => ({ isNativeShell: () => true, nativePlugin: () => plugin }))

it('tells what the browser knows where the phone keeps silent, and asks only once what the device is', async () => {
  expect(await deviceInfo.getInfo()).toMatchObject({
    platform: 'web',
    model: navigator.userAgent,
    appBuild: 190,
  })
  await deviceInfo.getInfo()
  expect(plugin.getInfo).toHaveBeenCalledTimes(1)

  plugin.getBatteryInfo
    .mockResolvedValueOnce({ level: 80, isCharging: true })
    .mockRejectedValue(new Error('not there'))
  expect(await deviceInfo.getBatteryInfo()).toEqual({ level: 80, isCharging: true })
  expect(await deviceInfo.getBatteryInfo()).toEqual({ level: -1, isCharging: false })
  Object.assign(navigator, { getBattery: async () => ({ level: 0.29, charging: true }) })
  expect(await deviceInfo.getBatteryInfo()).toEqual({ level: 29, isCharging: true })

  plugin.getNetworkInfo.mockRejectedValue(new Error('not there'))
  Object.assign(navigator, { connection: { type: 'cellular' } })
  expect(await deviceInfo.getNetworkInfo()).toEqual({ connected: true, wifi: false, cellular: true })
})
