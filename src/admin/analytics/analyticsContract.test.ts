/*
 * Tests the reading of the analytics report: what is accepted, how gaps between days are filled,
 * which contradictions are refused and how the report's age is judged. All cases start from one
 * consistent report for seven days and replace single parts of it.
 */
import { expect, it } from 'vitest'
import { parseAdminAnalytics } from './analyticsContract'

const now = Date.parse('2026-12-24T10:00:00Z')
/**
 * The figures depend on each other: the days (1 + 3), statuses (2 + 2) and types (4) each add up
 * to the period's 4 requests, and registrations to its 2 new users. Change one and the others must
 * follow, or every test fails at the sums. The blanks around the first date are there to be
 * trimmed.
 */
const analytics = {
  schemaVersion: 1,
  periodDays: 7,
  generatedAt: '2026-12-24T10:00:00Z',
  totals: { users: 9, requests: 20, completedRequests: 12 },
  period: {
    activeUsers: 5,
    newUsers: 2,
    requests: 4,
    respondedRequests: 3,
    acceptedRequests: 4,
    completedRequests: 2,
    ratings: 30,
  },
  responseTime: {
    averageEventMinutes: 6,
    sampleSize: 3,
    sampleLimit: 100,
    scope: 'latest_response_events_in_period',
  },
  requestsByDay: [
    { date: ' 2026-12-20 ', count: 1 },
    { date: '2026-12-23', count: 3 },
  ],
  registrationsByDay: [{ date: '2026-12-24', count: 2 }],
  statusDistribution: [
    { status: 'completed', count: 2 },
    { status: 'active', count: 2 },
  ],
  requestsByType: [{ type: 'fuel', count: 4 }],
  topHelpers: [
    { id: 'a', fullName: null, acceptedResponses: 2 },
    { id: 'b', fullName: '  ', acceptedResponses: 2 },
    { id: 'c', fullName: 'Я'.repeat(200), acceptedResponses: 1 },
  ],
}
const parse = (change: object = {}, at = now) =>
  parseAdminAnalytics({ analytics: { ...analytics, ...change } }, 7, at)

it('takes what agrees with itself, whatever people call themselves', () => {
  const report = parse()
  expect(report).toMatchObject({ generatedAt: '2026-12-24T10:00:00.000Z', isStale: false })
  expect(report.topHelpers).toHaveLength(3)
})

// Seven days counted back from 24 December begin on the 18th, so the 20th is at index 2 and the
// 23rd at index 5.
it('shows the days without anything too, which the service leaves out', () => {
  const { requestsByDay, registrationsByDay } = parse()
  expect(requestsByDay.map(({ count }) => count)).toEqual([0, 0, 1, 0, 0, 3, 0])
  expect(requestsByDay[2]!.date).toBe('2026-12-20')
  expect(registrationsByDay.map(({ count }) => count)).toEqual([0, 0, 0, 0, 0, 0, 2])
})

const { totals, period, responseTime, topHelpers } = analytics
/**
 * Zero counts for 10 to 16 December keep both the order and the sum valid. Together with the
 * report's own two days they make nine, one more than the eight that seven days may touch, so the
 * length alone is at fault.
 */
const sevenDays = Array.from({ length: 7 }, (_, day) => ({ date: `2026-12-1${day}`, count: 0 }))

// Where one figure would break two rules, the case adjusts its neighbour too. Total requests of 3
// come with 3 completed, so what fails is the period's 4 requests against that total; the repeated
// status has 1 and 3, which still make 4.
it.each([
  ['another period', { periodDays: 30 }],
  ['more completed than requested', { totals: { ...totals, completedRequests: 21 } }],
  ['more new people than there are', { period: { ...period, newUsers: 10 } }],
  ['more requests than there have ever been', { totals: { ...totals, requests: 3, completedRequests: 3 } }],
  ['more accepted than requested', { period: { ...period, acceptedRequests: 5 } }],
  ['an average of nothing', { responseTime: { ...responseTime, sampleSize: 0 } }],
  ['another sample', { responseTime: { ...responseTime, sampleLimit: 50 } }],
  ['a day too many', { requestsByDay: [...sevenDays, ...analytics.requestsByDay] }],
  ['days out of order', { requestsByDay: [...analytics.requestsByDay].reverse() }],
  ['a day that there is none of', { registrationsByDay: [{ date: '2026-02-30', count: 2 }] }],
  ['registrations that don’t add up', { registrationsByDay: [{ date: '2026-12-24', count: 1 }] }],
  ['a status twice', { statusDistribution: [1, 3].map(count => ({ status: 'completed', count })) }],
  ['an unknown status', { statusDistribution: [{ status: 'lost', count: 4 }] }],
  ['types that don’t add up', { requestsByType: [{ type: 'fuel', count: 3 }] }],
  ['helpers out of order', { topHelpers: [...topHelpers].reverse() }],
  ['a helper twice', { topHelpers: [topHelpers[0], topHelpers[0]] }],
  ['an empty name', { topHelpers: [{ ...topHelpers[0], fullName: '' }] }],
])('refuses %s', (_, fault) => expect(() => parse(fault)).toThrow())

// Both limits are inclusive: exactly five minutes is still fresh, and a report exactly one minute
// ahead of the reader's clock is still taken. One millisecond more tips either.
it('says that figures are old after five minutes, and takes none from the future', () => {
  expect(parse({}, now + 300_000).isStale).toBe(false)
  expect(parse({}, now + 300_001).isStale).toBe(true)
  expect(parse({}, now - 60_000).isStale).toBe(false)
  expect(() => parse({}, now - 60_001)).toThrow()
})
