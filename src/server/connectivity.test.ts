import { afterEach, beforeEach, expect, it, vi } from 'vitest'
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

beforeEach(() => void vi.useFakeTimers({ now: 100_000 }))
afterEach(() => void vi.useRealTimers())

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
  [{ connected: true, isVpn: true }, true, 'online'],
  [{ connected: true, captivePortal: true }, true, 'offline'],
  [{ connected: true }, false, 'server-unreachable'],
  [{ connected: true, isVpn: true }, false, 'vpn-blocked'],
])('finds for %j with the service answering %s: %s', (networkStatus, apiReachable, status) => {
  expect(classifyConnectivity({ networkStatus, apiReachable })).toBe(status)
})

it.each([
  [{ connected: true }, 1, false],
  [{ connected: true }, 2, true],
  [{ connected: false }, 0, true],
])('takes %j after %s failures for offline: %s', (networkStatus, failureCount, offline) => {
  expect(shouldReportOffline({ networkStatus, failureCount })).toBe(offline)
})

it.each([
  [true, { connected: true }, true],
  [false, { connected: true }, false],
  [false, { hasInternetCapability: true }, true],
  [true, { connected: true, captivePortal: true }, false],
])('with the browser online: %s, can use %j: %s', (browserOnline, networkStatus, usable) => {
  expect(isNetworkUsable({ browserOnline, networkStatus })).toBe(usable)
})

it.each([
  ['never', 0, false],
  ['29.999 seconds ago', 70_001, true],
  ['30 seconds ago', 70_000, false],
])('an answer that came %s proves that the service can be reached: %s', (_, lastConfirmedAt, confirmed) => {
  expect(isApiRecentlyConfirmed({ lastConfirmedAt })).toBe(confirmed)
  expect(isApiRecentlyConfirmed({ lastConfirmedAt, apiReachable: true })).toBe(true)
})

it('asks ever more seldom, and never in a hurry', () => {
  expect([0, 1, 2, 5, 6, 60].map(connectivityBackoffDelay)).toEqual([
    2000, 2000, 4000, 32_000, 60_000, 60_000,
  ])
  expect([99_000, 95_000].map(lastProbeAt => connectivityProbeDelay({ lastProbeAt }))).toEqual([2000, 350])
})

it('announces an answering service at most every five seconds, also when the clock is set back', () => {
  const heard = vi.fn()
  addEventListener(API_CONNECTIVITY_SUCCESS_EVENT, heard)
  const announced = [100_000, 104_999, 105_000, 20_000].map(now => {
    vi.setSystemTime(now)
    announceConnectivity(API_CONNECTIVITY_SUCCESS_EVENT, { status: 200 })
    return heard.mock.calls.length
  })
  expect(announced).toEqual([1, 1, 2, 3])
})
