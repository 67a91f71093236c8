import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { networkStatusMonitor } from './networkStatusMonitor'

const plugin = vi.hoisted(() => ({
  getStatus: vi.fn(),
  addListener: vi.fn(),
  startMonitoring: vi.fn(async () => ({ success: true })),
  stopMonitoring: vi.fn(async () => ({ success: true })),
}))
vi.mock('@/lib/nativeShell', () => ({ hasNativePlugin: () => true, nativePlugin: () => plugin }))

it.each([
  [
    'what the phone says',
    async () => ({ connected: false, hasInternetCapability: true }),
    { hasInternetCapability: true },
  ],
  [
    'what the browser says when the phone fails',
    () => Promise.reject(new Error()),
    { hasInternetCapability: null },
  ],
  [
    'what the browser says when the phone is silent',
    () => new Promise(() => {}),
    { hasInternetCapability: null },
  ],
])('takes %s', async (_, getStatus, expected) => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockReturnValue()
  plugin.getStatus.mockImplementation(getStatus)
  const status = networkStatusMonitor.getStatus()
  await vi.advanceTimersByTimeAsync(1000)
  expect(await status).toMatchObject({ connected: true, ...expected })
})

it('hands on what the phone notices until nobody listens', async () => {
  const remove = vi.fn(async () => {})
  plugin.addListener.mockResolvedValue({ remove })
  const told = vi.fn()
  const scope = effectScope()
  scope.run(() => networkStatusMonitor.onNetworkChange(told))
  plugin.addListener.mock.lastCall![1]({ connected: true, connectionType: 'VPN' })
  expect(told).toHaveBeenCalledWith(expect.objectContaining({ isVpn: true }))
  scope.stop()
  await vi.waitFor(() => expect(plugin.stopMonitoring).toHaveBeenCalled())
  expect(remove).toHaveBeenCalled()
})
