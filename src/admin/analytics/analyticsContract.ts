import * as v from 'valibot'
import { defineContract, object, time, wholeNumber } from '@/lib/defineContract'
import { PROBLEM_TYPES, REQUEST_STATUSES } from '@/requests/helpRequest'

export const ANALYTICS_PERIOD_DAYS = [7, 30, 90] as const
export type AnalyticsPeriod = (typeof ANALYTICS_PERIOD_DAYS)[number]

const STALE_MS = 5 * 60_000
const CLOCK_DIFFERENCE_MS = 60_000

/** Whoever decides by figures has to know how old they are. */
export const isStale = (generatedAt: string, now: number) => now - Date.parse(generatedAt) > STALE_MS
/** Clocks differ a little; figures from further ahead can't be right. */
export const isFromFuture = (generatedAt: string, now: number) =>
  Date.parse(generatedAt) - now > CLOCK_DIFFERENCE_MS

/** A moment in UTC, exactly as the service writes it but for its milliseconds; 30 February is none. */
export const utcMoment = v.pipe(
  v.string(),
  v.regex(/^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d(\.\d{3})?Z$/),
  v.transform(text => (text.includes('.') ? text : text.replace('Z', '.000Z'))),
  v.check(text => !isNaN(Date.parse(text)) && new Date(text).toISOString() === text),
)
const utcDate = v.pipe(
  v.string(),
  v.trim(),
  v.check(date => v.is(utcMoment, `${date}T00:00:00Z`)),
)

const days = v.pipe(
  v.array(object({ date: utcDate, count: wholeNumber })),
  v.check(days => days.every(({ date }, index) => !index || date > days[index - 1]!.date)),
)

const statuses = v.array(object({ status: v.picklist(REQUEST_STATUSES), count: wholeNumber }))
const types = v.array(object({ type: v.picklist(PROBLEM_TYPES), count: wholeNumber }))
const areUnique = (values: string[]) => new Set(values).size === values.length

const helpers = v.pipe(
  v.array(
    object({
      id: v.pipe(v.string(), v.trim(), v.nonEmpty()),
      /** People may call themselves anything; only no name at all comes as null. */
      fullName: v.nullish(v.pipe(v.string(), v.nonEmpty()), null),
      acceptedResponses: v.pipe(wholeNumber, v.minValue(1)),
    }),
  ),
  v.maxLength(5),
  v.check(helpers => areUnique(helpers.map(({ id }) => id))),
  v.check(helpers =>
    helpers.every(
      ({ acceptedResponses }, index) => !index || acceptedResponses <= helpers[index - 1]!.acceptedResponses,
    ),
  ),
)

const sumOf = (entries: { count: number }[]) => entries.reduce((sum, { count }) => sum + count, 0)

/** Every figure has to agree with the others: parts never exceed their whole, and series add up to their totals. */
const Analytics = defineContract(
  'ADMIN_ANALYTICS_CONTRACT_INVALID',
  object({
    analytics: v.pipe(
      object({
        schemaVersion: v.literal(1),
        periodDays: v.picklist(ANALYTICS_PERIOD_DAYS),
        generatedAt: v.pipe(
          time,
          v.transform(text => new Date(text).toISOString()),
        ),
        totals: v.pipe(
          object({ users: wholeNumber, requests: wholeNumber, completedRequests: wholeNumber }),
          v.check(totals => totals.completedRequests <= totals.requests),
        ),
        period: v.pipe(
          object({
            activeUsers: wholeNumber,
            newUsers: wholeNumber,
            requests: wholeNumber,
            respondedRequests: wholeNumber,
            acceptedRequests: wholeNumber,
            completedRequests: wholeNumber,
            ratings: wholeNumber,
          }),
          v.check(({ requests, respondedRequests, acceptedRequests, completedRequests }) =>
            [respondedRequests, acceptedRequests, completedRequests].every(part => part <= requests),
          ),
        ),
        responseTime: v.pipe(
          object({
            averageEventMinutes: wholeNumber,
            sampleSize: wholeNumber,
            sampleLimit: v.literal(100),
            scope: v.literal('latest_response_events_in_period'),
          }),
          v.check(({ sampleSize, sampleLimit }) => sampleSize <= sampleLimit),
          v.check(({ sampleSize, averageEventMinutes }) => sampleSize > 0 || averageEventMinutes === 0),
        ),
        requestsByDay: days,
        registrationsByDay: days,
        statusDistribution: v.pipe(
          statuses,
          v.check(entries => areUnique(entries.map(({ status }) => status))),
        ),
        requestsByType: v.pipe(
          types,
          v.check(entries => areUnique(entries.map(({ type }) => type))),
        ),
        topHelpers: helpers,
      }),
      v.check(
        ({ totals, period }) =>
          Math.max(period.activeUsers, period.newUsers) <= totals.users && period.requests <= totals.requests,
      ),
      v.check(({ periodDays, requestsByDay, registrationsByDay }) =>
        [requestsByDay, registrationsByDay].every(({ length }) => length <= periodDays + 1),
      ),
      v.check(({ period, registrationsByDay }) => sumOf(registrationsByDay) === period.newUsers),
      v.check(({ period, requestsByDay, statusDistribution, requestsByType }) =>
        [requestsByDay, statusDistribution, requestsByType].every(part => sumOf(part) === period.requests),
      ),
    ),
  }),
)
type Analytics = ReturnType<typeof Analytics.read>['analytics']

const DAY_MS = 24 * 60 * 60_000
/** The service may leave out days without anything, which are the ones to be seen: something may have been broken then. */
function withEmptyDays(days: Analytics['requestsByDay'], { periodDays, generatedAt }: Analytics) {
  const counts = new Map(days.map(({ date, count }) => [date, count]))
  for (let day = 0; day < periodDays; day++) {
    const date = new Date(Date.parse(generatedAt) - day * DAY_MS).toISOString().slice(0, 10)
    counts.set(date, counts.get(date) ?? 0)
  }
  return [...counts].sort().map(([date, count]) => ({ date, count }))
}

/** `isStale` is as it was when the report came. */
export type AdminAnalyticsReport = Analytics & { isStale: boolean }

/** The figures of the period that was asked for, or an error when there is anything wrong with them. */
export function parseAdminAnalytics(
  reply: unknown,
  expected: AnalyticsPeriod,
  now = Date.now(),
): AdminAnalyticsReport {
  const { analytics } = Analytics.read(reply)
  const { periodDays, generatedAt } = analytics
  if (periodDays !== expected) throw new TypeError('The analytics are of another period')
  if (isFromFuture(generatedAt, now)) throw new TypeError('The analytics come from the future')
  return {
    ...analytics,
    requestsByDay: withEmptyDays(analytics.requestsByDay, analytics),
    registrationsByDay: withEmptyDays(analytics.registrationsByDay, analytics),
    isStale: isStale(generatedAt, now),
  }
}
