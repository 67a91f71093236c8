import { expect, it, vi } from 'vitest'
import {
  announceConnectivity,
  API_CONNECTIVITY_SUCCESS_EVENT,
  classifyConnectivity,
  connectivityBackoffDelay,
  connectivityProbeDelay,
  isApiRecentlyConfirmed,
  isNetworkUsable,
  normalizeNetworkStatus,
  shouldReportOffline,
} from './connectivity'

it.each([
  [
    'nothing',
    {},
    { connected: false, hasInternetCapability: null, connectionType: 'unknown', isMetered: true },
  ],
  ['a network without the internet', { connected: true, hasInternetCapability: false }, { connected: false }],
  [
    'the internet behind an unclear network',
    { connected: false, hasInternetCapability: true },
    { connected: true },
  ],
  ["a hotel's sign-in page", { connected: true, captivePortal: true }, { connected: false, validated: true }],
  ['a tunnel', { connected: true, connectionType: 'VPN' }, { connected: true, isVpn: true }],
])('reads a report of %s', (_, reported, status) => {
  expect(normalizeNetworkStatus(reported)).toMatchObject(status)
})

it.each([
  [{ connected: true }, true, 'online'],
  [{ connected: true, captivePortal: true }, true, 'offline'],
  [{ connected: true }, false, 'server-unreachable'],
  [{ connected: true, isVpn: true }, false, 'vpn-blocked'],
])('finds for %j with the service answering %s: %s', (networkStatus, apiReachable, status) => {
  expect(classifyConnectivity({ networkStatus, apiReachable })).toBe(status)
})

it('trusts a good network for one failure', () => {
  const networkStatus = { connected: true }
  expect([1, 2].map(failureCount => shouldReportOffline({ networkStatus, failureCount }))).toEqual([
    false,
    true,
  ])
  expect(isNetworkUsable({ browserOnline: false, networkStatus })).toBe(false)
  expect(isNetworkUsable({ browserOnline: false, networkStatus: { hasInternetCapability: true } })).toBe(true)
  expect([29_999, 30_000].map(now => isApiRecentlyConfirmed({ lastConfirmedAt: 1, now: now + 1 }))).toEqual([
    true,
    false,
  ])
})

it('asks ever more seldom, and never in a hurry', () => {
  expect([0, 1, 2, 5, 6, 60].map(connectivityBackoffDelay)).toEqual([
    2000, 2000, 4000, 32_000, 60_000, 60_000,
  ])
  expect([1000, 5000].map(now => connectivityProbeDelay({ lastProbeAt: 0, now }))).toEqual([2000, 350])
})

it('announces an answering service at most every five seconds', () => {
  vi.useFakeTimers({ now: 1_000_000 })
  const heard = vi.fn()
  addEventListener(API_CONNECTIVITY_SUCCESS_EVENT, heard)
  for (const ms of [0, 4999, 1]) {
    vi.advanceTimersByTime(ms)
    announceConnectivity(API_CONNECTIVITY_SUCCESS_EVENT, { status: 200 })
  }
  expect(heard).toHaveBeenCalledTimes(2)
  vi.useRealTimers()
})
