/*
 * Checks parseAdminDashboard by giving it a complete valid reply with a few fields replaced and a
 * fixed moment as the present. One group of cases covers what the parser drops or softens, one
 * what makes it throw, and one how the age of a snapshot decides between refused, fresh and stale.
 * A case has to differ from the valid reply in one respect only, or a refusal would not show which
 * rule was at work.
 */
import { expect, it } from 'vitest'
import { parseAdminDashboard } from './dashboardContract'

/**
 * The same moment as lastUpdated below, so a snapshot has age 0 unless a case moves it, whatever
 * the clock of the machine says.
 */
const now = Date.parse('2026-12-24T12:00:00Z')
/**
 * Written as the parser gives it back, with critical and note present as null, since the first
 * test compares the whole object.
 */
const check = { key: 'memory', level: 'ok', value: 0.6, warning: 0.8, critical: null, note: null }
const health = { level: 'ok', windowSeconds: 300, checks: [check] }
/**
 * The totals leave room to go wrong by one: 21 active requests against 20 in all, or 11 new people
 * against 10.
 */
const counted = {
  totalUsers: 10,
  totalRequests: 20,
  activeRequests: 3,
  recentUsers: 1,
  recentRequests: 2,
  lastUpdated: '2026-12-24T12:00:00Z',
  systemStatus: 'ok',
  systemHealth: health,
}
/**
 * The spread is shallow: a case that touches systemHealth has to bring the whole object, which
 * withChecks does.
 */
const read = (fields: object) =>
  parseAdminDashboard({ success: true, dashboard: { ...counted, ...fields } }, now)
const withChecks = (...checks: object[]) => ({ systemHealth: { ...health, checks } })

it('leaves out what this version has no words for', () => {
  // The disk check goes because of its key, before its level "full" is looked at. The memory check
  // stays, and its unknown note becomes null.
  const newer = withChecks({ key: 'disk', level: 'full' }, { ...check, note: 'from_tomorrow' })
  expect(read(newer).systemHealth.checks).toEqual([check])
})

// An unknown level under a known key is refused, not left out: only the key decides what is
// filtered. The time of one space is trimmed to nothing before it is read as a time.
it.each([
  ['more active requests than there are', { activeRequests: 21 }],
  ['more new people than there are', { recentUsers: 11 }],
  ['more new requests than there are', { recentRequests: 21 }],
  ['half a person', { totalUsers: 10.5 }],
  ['two different states', { systemStatus: 'warning' }],
  ['an unknown level', withChecks({ ...check, level: 'degraded' })],
  ['a threshold in words', withChecks({ ...check, warning: 'high' })],
  ['no time', { lastUpdated: ' ' }],
])('refuses %s', (_, broken) => expect(() => read(broken)).toThrow())

// The limits themselves are still accepted: 120 s gives an age of 120,000 ms, which is not more
// than FRESH_MS, while 121 s is. A clock up to 60 s ahead is put up with, so -59 is fresh and -61
// throws.
it.each([
  [-61, 'refused'],
  [-59, 'fresh'],
  [120, 'fresh'],
  [121, 'stale'],
])('a snapshot that was made %i s ago is %s', (seconds, verdict) => {
  // Kept as a function, so that the throw happens inside expect and not while the case is being
  // set up.
  const made = () => read({ lastUpdated: new Date(now - seconds * 1000).toISOString() })
  if (verdict === 'refused') expect(made).toThrow()
  else expect(made().isStale).toBe(verdict === 'stale')
})
