import { expect, it } from 'vitest'
import { serviceForTest } from '../testing'

it('in a demonstration all counters and lists tell of the same people and requests', async () => {
  const { call, administrate, state } = await serviceForTest({ demonstration: true })
  const ask = await administrate()
  const { dashboard } = (await ask('GET', '/admin/dashboard')).body
  const { analytics } = (await ask('GET', '/admin/analytics?days=90')).body
  const people = (await ask('GET', '/admin/users')).body.summary
  const requests = (await ask('GET', '/admin/requests')).body.summary
  const { body: visitors } = await call('GET', '/stats/public')

  expect([dashboard.totalUsers, analytics.totals.users, visitors.totalUsers]).toEqual(
    Array(3).fill(people.total),
  )
  expect([dashboard.totalRequests, analytics.totals.requests]).toEqual([requests.total, requests.total])
  const { completed } = requests.byStatus
  expect([analytics.totals.completedRequests, visitors.completedHelps]).toEqual([completed, completed])
  expect(analytics.period.requests).toBeGreaterThan(20)

  for (const { id, full_name, total_helps_given } of state.users.values()) {
    const helps = [...state.requests.values()].filter(({ helper_id }) => helper_id === id)
    expect(helps, full_name).toHaveLength(total_helps_given)
  }
})
