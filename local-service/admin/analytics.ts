/*
 * Answers one route with figures computed afresh from the state on each request. The query is
 * validated first, then report counts the period, and cohort is added only when the campaign
 * fields were given. Both work from the same `now`, so their figures and time stamps agree.
 * Requests, responses and registrations come from the counting helpers in figures, while cohort
 * also reads the stored users and requests directly.
 */
import { isDeepStrictEqual } from 'node:util'
import * as v from 'valibot'
import { REQUEST_STATUSES } from '../../src/requests/helpRequest'
import { invalid } from '../refusal'
import type { Service } from '../service'
import type { Campaign, State } from '../state'
import { countedRegistrations, countedRequests, DAY, type CountedRequest } from './figures'

const text = v.pipe(v.string(), v.nonEmpty())
/**
 * Query values arrive as strings, so the choice is made among strings and only then turned into a
 * number.
 */
const Days = v.pipe(v.picklist(['7', '30', '90']), v.transform(Number))
/**
 * Strict objects refuse unknown keys, so a query with only some of the cohort fields fits neither
 * form and is refused instead of being answered without its cohort.
 */
const Question = v.union([
  v.strictObject({ days: Days }),
  v.strictObject({
    days: Days,
    cohort_source: text,
    cohort_medium: text,
    cohort_campaign: text,
    cohort_since: v.pipe(v.string(), v.isoTimestamp()),
  }),
])

/** How many of the latest responses tell how long people wait. */
const SAMPLE_LIMIT = 100

/** What has happened in a period, and what became of those whom a campaign has led here. */
export function adminAnalytics({ admin, state }: Service) {
  admin('system_diagnostics')('GET', '/admin/analytics', Question, ({ input }) => {
    const now = Date.now()
    const analytics = report(state, input.days, now)
    if (!('cohort_since' in input)) return { analytics }

    const since = Date.parse(input.cohort_since)
    // A start exactly 365 days back still passes; one at the present moment or later does not.
    if (since >= now || now - since > 365 * DAY) throw invalid('Начало отбора вне последних 365 дней')
    const { cohort_source: source, cohort_medium: medium, cohort_campaign: campaign } = input
    return {
      analytics: { ...analytics, acquisitionCohort: cohort(state, since, now, { source, medium, campaign }) },
    }
  })
}

function report(state: State, days: number, now: number) {
  const since = now - days * DAY
  // Both ends count. The upper bound also keeps later moments out of byDay, which has no entry for
  // dates after today.
  const isRecent = (at: number) => at >= since && at <= now
  const everyRequest = countedRequests(state)
  const everybody = countedRegistrations(state)
  const requests = everyRequest.filter(({ at }) => isRecent(at))
  const newcomers = everybody.filter(isRecent)
  // Responses are picked by their own time, so a fresh response to a request older than the period
  // counts here, though that request is missing from `requests`.
  const responses = everyRequest.flatMap(({ responses }) => responses).filter(({ at }) => isRecent(at))
  // The sort reorders `responses` itself, a fresh array, so the state is untouched. topHelpers
  // later receives them newest first.
  const latest = responses.sort((a, b) => b.at - a.at).slice(0, SAMPLE_LIMIT)
  const minutes = latest.reduce((sum, { minutes }) => sum + minutes, 0)

  // Totals ignore the period; the other request figures take requests dated within it, with the
  // status they have now. A completed request therefore counts by its own date, not by when it was
  // completed. Without responses the average is 0, as `&&` stops before dividing by zero. In
  // seenAgain a missing last_seen parses to NaN, which fails the comparison, so such a user counts
  // only while online.
  return {
    schemaVersion: 1,
    periodDays: days,
    generatedAt: new Date(now).toISOString(),
    totals: {
      users: everybody.length,
      requests: everyRequest.length,
      completedRequests: everyRequest.filter(isCompleted).length,
    },
    period: {
      activeUsers: newcomers.length + seenAgain(state, since),
      newUsers: newcomers.length,
      requests: requests.length,
      respondedRequests: requests.filter(({ responses }) => responses.length).length,
      acceptedRequests: requests.filter(({ responses }) => responses.some(({ isAccepted }) => isAccepted))
        .length,
      completedRequests: requests.filter(isCompleted).length,
      ratings: requests.flatMap(({ ratings }) => ratings).length,
    },
    responseTime: {
      averageEventMinutes: latest.length && Math.round(minutes / latest.length),
      sampleSize: latest.length,
      sampleLimit: SAMPLE_LIMIT,
      scope: 'latest_response_events_in_period',
    },
    requestsByDay: byDay(
      requests.map(({ at }) => at),
      since,
      now,
    ),
    registrationsByDay: byDay(newcomers, since, now),
    statusDistribution: REQUEST_STATUSES.map(status => ({
      status,
      count: requests.filter(request => request.status === status).length,
    })),
    requestsByType: state.config.problemTypes.map(({ value: type }) => ({
      type,
      count: requests.filter(request => request.type === type).length,
    })),
    topHelpers: topHelpers(
      state,
      responses.filter(({ isAccepted }) => isAccepted),
    ),
  }
}

const isCompleted = ({ status }: CountedRequest) => status === 'completed'

/** Who had registered before the period and was here in it. */
const seenAgain = (state: State, since: number) =>
  [...state.users.values()].filter(
    ({ created_at, is_online, last_seen }) =>
      Date.parse(created_at) < since && (is_online || Date.parse(last_seen ?? '') >= since),
  ).length

/** Every date of the period in UTC, those without anything too. */
function byDay(moments: number[], since: number, now: number) {
  const dateOf = (at: number) => new Date(at).toISOString().slice(0, 10)
  const counts = new Map<string, number>()
  // Starts at the UTC midnight at or before `since` and enters zeros in date order, which the Map
  // keeps for the result.
  for (let day = Math.floor(since / DAY) * DAY; day <= now; day += DAY) counts.set(dateOf(day), 0)
  // Each moment must lie between `since` and `now`: a date without an entry would give undefined +
  // 1, which is NaN. Both callers filter with isRecent first.
  for (const at of moments) counts.set(dateOf(at), counts.get(dateOf(at))! + 1)
  return [...counts].map(([date, count]) => ({ date, count }))
}

function topHelpers(state: State, accepted: { helperId: string }[]) {
  const counts = new Map<string, number>()
  for (const { helperId } of accepted) counts.set(helperId, (counts.get(helperId) ?? 0) + 1)
  // The name is null when the helper's account is no longer stored. Equal counts keep the order of
  // the Map, so whoever had the more recent accepted response comes first.
  return [...counts]
    .map(([id, acceptedResponses]) => ({
      id,
      fullName: state.users.get(id)?.full_name ?? null,
      acceptedResponses,
    }))
    .sort((a, b) => b.acceptedResponses - a.acceptedResponses)
    .slice(0, 5)
}

/** Of those who came by this campaign, how many are still there and how far they got. */
function cohort(state: State, since: number, now: number, filters: Campaign) {
  // All three campaign fields must match exactly. Accounts are taken from the users stored now, so
  // one that has been removed drops out of every cohort figure.
  const accounts = [...state.users.values()].filter(
    ({ created_at, hidden }) =>
      Date.parse(created_at) >= since && isDeepStrictEqual(hidden.campaign, filters),
  )
  // Sets make a person with five requests count once. Neither requests nor responses are limited
  // to the time since the cohort began.
  const authors = new Set([...state.requests.values()].map(({ user_id }) => user_id))
  const responses = countedRequests(state).flatMap(({ responses }) => responses)
  const helpers = new Set(responses.map(({ helperId }) => helperId))
  const accepted = new Set(responses.filter(({ isAccepted }) => isAccepted).map(({ helperId }) => helperId))
  // Counts accounts of the cohort, not members of the set: with accounts A and B and authors B and
  // C the result is 1.
  const countIn = (people: Set<string>) => accounts.filter(({ id }) => people.has(id)).length

  return {
    definition: 'retained_registration_utm_v1',
    attribution: 'stored_utm_at_registration',
    filters,
    sinceUtc: new Date(since).toISOString(),
    untilUtc: new Date(now).toISOString(),
    registeredAccounts: accounts.length,
    emailVerifiedNow: accounts.filter(({ email_verified }) => email_verified).length,
    markedAvailableToHelpNow: accounts.filter(({ is_available_to_help }) => is_available_to_help).length,
    accountsWithCreatedRequest: countIn(authors),
    accountsWithCreatedResponse: countIn(helpers),
    accountsWithResponseCurrentlyAccepted: countIn(accepted),
  }
}
