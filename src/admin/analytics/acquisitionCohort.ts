/*
 * Guards the question about a campaign's accounts and the answer to it. parseCohortFilters checks
 * and normalizes what is to be asked; parseAcquisitionCohort first checks the shape and the counts
 * of a reply, then compares it with the filters and period that were asked for. Both bring moments
 * to one spelling, which lets them be compared as plain strings.
 */
import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import { defineContract, object, wholeNumber } from '@/lib/defineContract'
import {
  ANALYTICS_PERIOD_DAYS,
  isFromFuture,
  isStale,
  utcMoment,
  type AnalyticsPeriod,
} from './analyticsContract'

const YEAR_MS = 365 * 24 * 60 * 60_000

export const ADMIN_COHORT_UNAVAILABLE = 'ADMIN_COHORT_UNAVAILABLE'

/** Compared and sent exactly as it is, so blanks at its ends are a mistake. */
const exactly = (length: number) =>
  v.pipe(
    v.string(),
    v.regex(/^\P{Cc}+$/u),
    v.maxLength(length),
    v.check(text => text === text.trim()),
  )

/**
 * Built anew for each reading, because the allowed range of `sinceUtc` depends on `now`: strictly
 * before it, and at most 365 days back.
 */
const filtersAt = (now: number) =>
  defineContract(
    'COHORT_FILTERS_INVALID',
    object({
      source: exactly(100),
      medium: exactly(100),
      campaign: exactly(255),
      sinceUtc: v.pipe(
        utcMoment,
        v.check(since => Date.parse(since) < now && now - Date.parse(since) <= YEAR_MS),
      ),
    }),
  )

/** Which accounts are meant: those that have registered since then with exactly these values. */
export const parseCohortFilters = (filters: unknown, now = Date.now()) => filtersAt(now).read(filters)
export type CohortFilters = ReturnType<typeof parseCohortFilters>

export const CAMPAIGN_FIELDS = ['source', 'medium', 'campaign'] as const
/**
 * Each of these is checked against `registeredAccounts`, as all are parts of that group. A count
 * added to the contract but not here would escape the check.
 */
export const COHORT_COUNTS = [
  'registeredAccounts',
  'emailVerifiedNow',
  'markedAvailableToHelpNow',
  'accountsWithCreatedRequest',
  'accountsWithCreatedResponse',
  'accountsWithResponseCurrentlyAccepted',
] as const

const Cohort = v.pipe(
  object({
    definition: v.literal('retained_registration_utm_v1'),
    attribution: v.literal('stored_utm_at_registration'),
    filters: object({ source: v.string(), medium: v.string(), campaign: v.string() }),
    sinceUtc: utcMoment,
    untilUtc: utcMoment,
    registeredAccounts: wholeNumber,
    emailVerifiedNow: wholeNumber,
    markedAvailableToHelpNow: wholeNumber,
    accountsWithCreatedRequest: wholeNumber,
    accountsWithCreatedResponse: wholeNumber,
    accountsWithResponseCurrentlyAccepted: wholeNumber,
  }),
  v.check(cohort => COHORT_COUNTS.every(count => cohort[count] <= cohort.registeredAccounts)),
  v.check(cohort => cohort.accountsWithResponseCurrentlyAccepted <= cohort.accountsWithCreatedResponse),
)

/**
 * A missing or null cohort passes on purpose, so that parseAcquisitionCohort can report it under a
 * code of its own instead of as a broken reply.
 */
const Reply = defineContract(
  'ADMIN_COHORT_CONTRACT_INVALID',
  object({
    analytics: object({
      schemaVersion: v.literal(1),
      periodDays: v.picklist(ANALYTICS_PERIOD_DAYS),
      generatedAt: utcMoment,
      acquisitionCohort: v.nullish(Cohort),
    }),
  }),
)

/** What became of these accounts, or an error unless the answer is provably about them. */
export function parseAcquisitionCohort(
  reply: unknown,
  { days, filters }: { days: AnalyticsPeriod; filters: CohortFilters },
  now = Date.now(),
) {
  const { periodDays, generatedAt, acquisitionCohort: cohort } = Reply.read(reply).analytics
  // Read again as of the snapshot, not the present: this refuses a beginning that isn't earlier
  // than `generatedAt`, and turns `21:00:00Z` into `21:00:00.000Z` as in the cohort.
  const asked = parseCohortFilters(filters, Date.parse(generatedAt))
  if (!cohort) throw codedError(ADMIN_COHORT_UNAVAILABLE)
  // The cohort has to end exactly when the snapshot was made, and campaign names must match to the
  // letter, so `Winter` is no answer to `winter`.
  const isAboutThem =
    periodDays === days &&
    !isFromFuture(generatedAt, now) &&
    CAMPAIGN_FIELDS.every(name => cohort.filters[name] === asked[name]) &&
    cohort.sinceUtc === asked.sinceUtc &&
    cohort.untilUtc === generatedAt
  if (!isAboutThem) throw new TypeError('The cohort is not the one that was asked for')
  // Age alone is no error: an old answer is returned with `isStale` set, as judged at `now` and
  // not updated later.
  return { ...cohort, isStale: isStale(generatedAt, now) }
}
export type AcquisitionCohort = ReturnType<typeof parseAcquisitionCohort>
