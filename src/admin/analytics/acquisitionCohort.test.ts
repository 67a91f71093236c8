/*
 * Checks both directions of the cohort contract: the filters before they are sent, and the reply
 * that must be about those same filters. A fixed clock, one valid question and one valid reply
 * serve as the base, and the tables of cases change one thing in them at a time.
 */
import { expect, it } from 'vitest'
import { ADMIN_COHORT_UNAVAILABLE, parseAcquisitionCohort, parseCohortFilters } from './acquisitionCohort'

const now = Date.parse('2026-12-24T10:00:00Z')
const asked = { source: 'yandex', medium: 'cpc', campaign: 'winter', sinceUtc: '2026-10-03T21:00:00Z' }
const filters = parseCohortFilters(asked, now)

// The year is 365 days, and its far end still counts: the same moment a year ago passes here,
// while a millisecond earlier is refused in the table below.
it('takes the beginning with or without milliseconds, up to a year ago', () => {
  expect(filters.sinceUtc).toBe('2026-10-03T21:00:00.000Z')
  const yearAgo = '2025-12-24T10:00:00.000Z'
  expect(parseCohortFilters({ ...asked, sinceUtc: yearAgo }, now).sinceUtc).toBe(yearAgo)
})

// Several cases sit right beside a limit: 256 characters are one more than a campaign may have,
// and a beginning equal to `now` fails because it must lie strictly earlier.
it.each([
  ['source', ' yandex'],
  ['medium', ''],
  ['medium', 'c\u0000pc'],
  ['campaign', 'x'.repeat(256)],
  ['sinceUtc', '2026-10-03T21:00:00+03:00'],
  ['sinceUtc', '2026-10-03T21:00:00.00Z'],
  ['sinceUtc', '2026-02-30T21:00:00Z'],
  ['sinceUtc', '2026-12-24T10:00:00Z'],
  ['sinceUtc', '2025-12-24T09:59:59.999Z'],
])('names %s as the field that isn’t fit to be sent: %j', (field, value) => {
  const mistaken = { ...asked, [field]: value }
  expect(() => parseCohortFilters(mistaken, now)).toThrow(expect.objectContaining({ field }))
})

const cohort = {
  definition: 'retained_registration_utm_v1',
  attribution: 'stored_utm_at_registration',
  filters: { source: 'yandex', medium: 'cpc', campaign: 'winter' },
  sinceUtc: '2026-10-03T21:00:00Z',
  untilUtc: '2026-12-24T10:00:00Z',
  registeredAccounts: 3,
  emailVerifiedNow: 3,
  markedAvailableToHelpNow: 0,
  accountsWithCreatedRequest: 1,
  accountsWithCreatedResponse: 2,
  accountsWithResponseCurrentlyAccepted: 2,
}
/**
 * Written with milliseconds, unlike the cohort's `untilUtc`; the two still match because parsing
 * brings both to the form with `.000Z`.
 */
const scope = { schemaVersion: 1, periodDays: 30, generatedAt: '2026-12-24T10:00:00.000Z' }
/**
 * Changes are merged one level deep, so a case that alters `filters` has to give the whole object.
 * `at` moves the reader's clock and leaves the reply's own times alone.
 */
const parse = (change: object = {}, changedScope: object = {}, at = now) => {
  const analytics = { ...scope, ...changedScope, acquisitionCohort: { ...cohort, ...change } }
  return parseAcquisitionCohort({ analytics }, { days: 30, filters }, at)
}

it('takes an answer to exactly this question', () => {
  expect(parse()).toMatchObject({ registeredAccounts: 3, isStale: false })
  expect(parse({}, {}, now + 6 * 60_000).isStale).toBe(true)
})

// A beginning after the snapshot is caught when the filters are read again as of `generatedAt`:
// 21:00 isn't before 20:00 on the same day.
it.each([
  ['another campaign', { filters: { ...cohort.filters, campaign: 'Winter' } }],
  ['another beginning', { sinceUtc: '2026-10-03T21:00:01Z' }],
  ['another end', { untilUtc: '2026-12-24T09:59:59Z' }],
  ['other accounts', { definition: 'all' }],
  ['more verified than registered', { emailVerifiedNow: 4 }],
  ['more accepted than responded', { accountsWithCreatedResponse: 1 }],
  ['another period', {}, { periodDays: 7 }],
  ['a snapshot from before the beginning', {}, { generatedAt: '2026-10-03T20:00:00Z' }],
])('refuses an answer with %s', (_, change, changedScope: object = {}) =>
  expect(() => parse(change, changedScope)).toThrow(),
)

it('tells a service that gives no cohort from one whose answer is wrong', () => {
  const reply = { analytics: { ...scope, acquisitionCohort: null } }
  expect(() => parseAcquisitionCohort(reply, { days: 30, filters }, now)).toThrow(ADMIN_COHORT_UNAVAILABLE)
})
