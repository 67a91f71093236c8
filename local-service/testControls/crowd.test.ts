import { expect, it } from 'vitest'
import { serviceForTest } from '../testing'
import { plantCrowd } from './crowd'

it('operators find somebody among thousands at once, and each list tells how much there is', async () => {
  const { administrate, state } = await serviceForTest()
  plantCrowd(state, 20_000)
  const ask = await administrate('nina')
  const began = performance.now()
  const people = (await ask('GET', '/admin/users?search=person19999@&limit=50')).body
  const requests = (await ask('GET', '/admin/requests?page=3&status=cancelled')).body
  expect(performance.now() - began).toBeLessThan(1000)

  expect(people.users).toMatchObject([{ email: 'person19999@kivrel.example', premium_status: null }])
  expect(people).toMatchObject({ pagination: { total: 1, pages: 1 }, summary: { total: 1, active: 1 } })
  expect(requests.requests).toHaveLength(50)
  expect(requests.requests[0].user.full_name).toBeTruthy()
  expect(requests.summary.total).toBe(state.requests.size)
})
