import { effectScope, type EffectScope } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { canReachApi } from '@/server/api/reachability'
import { API_CONNECTIVITY_FAILURE_EVENT, API_CONNECTIVITY_SUCCESS_EVENT } from '@/server/connectivity'
import { networkStatusMonitor } from './networkStatusMonitor'
import { useConnectivity } from './useConnectivity'

vi.mock('@/server/api/reachability', () => ({ canReachApi: vi.fn() }))

const reach = vi.mocked(canReachApi)
const happens = (name: string) => window.dispatchEvent(new Event(name))
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)

function network(isOnline: boolean) {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnline)
  happens(isOnline ? 'online' : 'offline')
  return pass(0)
}

let scope: EffectScope
async function open() {
  const connectivity = scope.run(useConnectivity)!
  await pass(0)
  return connectivity
}

beforeEach(() => {
  vi.useFakeTimers()
  scope = effectScope()
  reach.mockReset().mockResolvedValue(true)
})
afterEach(async () => {
  scope.stop()
  await pass(3600)
  expect(vi.getTimerCount()).toBe(0)
})

it('tells of a missing network at once, and asks ever more rarely whether it is back', async () => {
  const getStatus = vi.spyOn(networkStatusMonitor, 'getStatus')
  await network(false)
  const { trouble } = await open()
  expect(trouble.value).toBe('offline')
  for (const seconds of [2, 4, 8, 16, 32, 60, 60]) {
    getStatus.mockClear()
    await pass(seconds - 0.001)
    expect(getStatus).not.toHaveBeenCalled()
    await pass(0.001)
    expect(getStatus).toHaveBeenCalledOnce()
  }
  expect(reach).not.toHaveBeenCalled()

  await network(true)
  await pass(3)
  expect(trouble.value).toBeNull()
})

const phoneTells = async (status: object) => {
  const online = await networkStatusMonitor.getStatus()
  vi.spyOn(networkStatusMonitor, 'getStatus').mockResolvedValue({ ...online, ...status })
}

it.each([
  ['server-unreachable', {}],
  ['vpn-blocked', { isVpn: true }],
])('says %s only when a second probe has failed', async (expected, status) => {
  await phoneTells(status)
  reach.mockResolvedValue(false)
  const { trouble } = await open()
  expect(trouble.value).toBeNull()
  await pass(2)
  expect(trouble.value).toBe(expected)
})

it('believes for 30 seconds what the service has answered to others', async () => {
  reach.mockResolvedValue(false)
  const { trouble } = await open()
  await pass(2)
  happens(API_CONNECTIVITY_SUCCESS_EVENT)
  expect(trouble.value).toBeNull()
  happens(API_CONNECTIVITY_FAILURE_EVENT)
  await pass(29)
  expect(trouble.value).toBeNull()
  await pass(4)
  expect(trouble.value).toBe('server-unreachable')
})

it('blames the network when that goes while the service is asked', async () => {
  let answer = (_: boolean) => {}
  reach.mockReturnValue(new Promise(resolve => (answer = resolve)))
  const { trouble } = await open()
  await network(false)
  answer(false)
  await pass(0)
  expect(trouble.value).toBe('offline')
})

it('trusts the phone more than its browser', async () => {
  await phoneTells({ hasInternetCapability: true })
  const { trouble } = await open()
  await network(false)
  await pass(3)
  expect(trouble.value).toBeNull()
  expect(reach).toHaveBeenCalledTimes(2)
})

it('keeps quiet for ten minutes about what was dismissed, but not about anything else', async () => {
  reach.mockResolvedValue(false)
  const { trouble, dismiss } = await open()
  await pass(2)
  dismiss()
  expect(trouble.value).toBeNull()
  await network(false)
  expect(trouble.value).toBe('offline')
  dismiss()
  await network(true)
  await pass(590)
  expect(trouble.value).toBeNull()
  await pass(10)
  expect(trouble.value).toBe('server-unreachable')
})
