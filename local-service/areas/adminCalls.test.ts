import { expect, it } from 'vitest'
import { parseAdminCallHistory } from '../../src/admin/people/calls/callHistory'
import { plantCrowd } from '../crowd'
import { serviceForTest } from '../testing'

it('operators page through the calls of everybody, the newest first', async () => {
  const { administrate, state } = await serviceForTest()
  plantCrowd(state, 10)
  const ask = await administrate('kirill')
  const pageAt = async (offset: number) =>
    (await ask('GET', `/admin/calls/history?limit=50&offset=${offset}`)).body

  const pages = [parseAdminCallHistory(await pageAt(0), 1), parseAdminCallHistory(await pageAt(100), 3)]
  const starts = pages.flatMap(({ rows }) => rows.map(({ started_at }) => started_at))
  expect(starts).toEqual([...starts].sort().reverse())
  expect(pages[1]).toMatchObject({ total: state.calls.size, pages: 3 })
  expect(pages[1]!.rows).toHaveLength(state.calls.size - 100)
  expect(await pageAt(150)).toMatchObject({ calls: [], total: state.calls.size })
})
