/*
 * Asks the analytics route as an administrator and compares its figures with the demo data. The
 * helper openPanel turns a plain object into the query string, so each test states just its
 * parameters. The winter filters are shared between the cohort test and the refusals.
 */
import { expect, it } from 'vitest'
import { ago, days } from '../demo'
import { serviceForTest } from '../testing'

async function openPanel(username = 'kirill') {
  const { call, administrate } = await serviceForTest()
  const operate = await administrate(username)
  const ask = (query: Record<string, string>) =>
    operate('GET', `/admin/analytics?${new URLSearchParams(query)}`)
  return { call, ask }
}

const winter = {
  cohort_source: 'yandex',
  cohort_medium: 'cpc',
  cohort_campaign: 'winter-help',
  cohort_since: ago(300 * days),
}

it('counts what has happened in a period, on each of its dates', async () => {
  const { ask } = await openPanel()
  const { analytics } = (await ask({ days: '7' })).body
  expect(analytics).toMatchObject({
    periodDays: 7,
    totals: { users: 6, requests: 2, completedRequests: 1 },
    period: { newUsers: 0, requests: 2 },
    responseTime: { sampleLimit: 100 },
  })
  // Seven days back from any moment touch eight UTC dates: from 3 March 15:00 to 10 March 15:00
  // runs over the 3rd to the 10th, both included.
  expect(analytics.requestsByDay).toHaveLength(8)
  expect(analytics).not.toHaveProperty('acquisitionCohort')
})

it('tells what became of those whom a campaign has brought', async () => {
  const { call, ask } = await openPanel()
  const person = { full_name: 'Лев Ким', phone: '+79001112233', email: 'lev@kivrel.example' }
  const campaign = { utm_source: 'yandex', utm_medium: 'cpc', utm_campaign: 'winter-help' }
  // Registers before asking, since the cohort is counted from the users stored at that moment.
  await call('POST', '/auth/register', { body: { ...person, ...campaign, password: 'Kivrel2026' } })

  const { analytics } = (await ask({ days: '30', ...winter })).body
  expect(analytics.acquisitionCohort).toMatchObject({
    sinceUtc: winter.cohort_since,
    untilUtc: analytics.generatedAt,
    registeredAccounts: 3,
    emailVerifiedNow: 1,
    accountsWithCreatedResponse: 1,
  })
  // Campaign names are compared exactly, so a capital letter alone makes it another campaign, with
  // nobody in it.
  const other = (await ask({ days: '30', ...winter, cohort_campaign: 'Winter-help' })).body
  expect(other.analytics.acquisitionCohort.registeredAccounts).toBe(0)
})

// The schema itself turns down the first two: 14 is not among the periods on offer, and cohort
// fields are accepted only all together.
it.each([
  ['another period', { days: '14' }],
  ['half a campaign', { days: '7', cohort_source: 'yandex' }],
  ['a campaign of the future', { days: '7', ...winter, cohort_since: ago(-1) }],
])('refuses %s', async (_, query) => {
  const { ask } = await openPanel()
  expect((await ask(query)).status).toBe(400)
})
