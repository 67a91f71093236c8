import { beforeEach, expect, it } from 'vitest'
import { runStorageCleanup } from './storageCleanup'

const daysAgo = (days: number) => Date.now() - days * 86_400_000
const console = window.__storageCleanup as { stats(): object; clearAll(): object }

beforeEach(() => localStorage.clear())

it.each([
  ['geo_cache', { timestamp: daysAgo(1.1) }, 'expired_json'],
  ['geo_cache', { timestamp: daysAgo(0.9) }, 'json_fresh'],
  ['geo_cache', 'no JSON', 'invalid_json'],
  ['remote_config_time', daysAgo(8), 'expired_timestamp'],
  ['remote_config_time', daysAgo(6), 'fresh'],
  ['route_history', [{ date: new Date(daysAgo(31)) }], 'filtered_array'],
  ['kivrel:store:case', { id: null }, 'nobody_owns_it'],
])('%s %o: %s', (key, value, reason) => {
  localStorage[key] = typeof value === 'string' ? value : JSON.stringify(value)
  localStorage.remote_config = '{}'
  const cleaned = !reason.endsWith('fresh')
  expect(runStorageCleanup()).toMatchObject({ checked: 1, errors: 0, details: [{ key, reason, cleaned }] })
  expect(key in localStorage).toBe(!cleaned)
  expect('remote_config' in localStorage).toBe(reason !== 'expired_timestamp')
})

it('removes only the old entries of a list', () => {
  const [old, fresh, undated] = [{ created_at: daysAgo(31) }, { timestamp: daysAgo(29) }, { to: 'Гурьевск' }]
  localStorage.route_history = JSON.stringify([old, fresh, undated])
  expect(runStorageCleanup()).toMatchObject({ details: [{ removed: 1 }] })
  expect(JSON.parse(localStorage.route_history)).toEqual([fresh, undated])
})

it.each([
  ['a day ago', daysAgo(1.01), true],
  ['today', daysAgo(0.99), false],
  ['at no time that can be read', 'yesterday', true],
])('runs again when it last ran %s', (_, last, runs) => {
  localStorage.storage_last_cleanup = last
  localStorage.geo_cache = 'no JSON'
  expect('skipped' in runStorageCleanup()).toBe(!runs)
  expect('geo_cache' in localStorage).toBe(!runs)
  expect(Number(localStorage.storage_last_cleanup) > daysAgo(0.5)).toBe(runs)
  expect(runStorageCleanup(true)).not.toHaveProperty('skipped')
})

it('shows what takes up the space, and clears all but the sign-in', () => {
  localStorage.ab = 'cd'
  expect(console.stats()).toMatchObject({ totalItems: 1, topItems: [{ key: 'ab', size: 8, sizeKB: '0.01' }] })
  Object.assign(localStorage, { token: 't', user: 'u' })
  expect(console.clearAll()).toEqual({ success: true })
  expect({ ...localStorage }).toEqual({ token: 't', user: 'u' })
})
