import { expect, it } from 'vitest'
import { serviceForTest } from '../../testing'
import { writeLog } from './serverLog'

it('finds the line of an incident by words of its text and its data', async () => {
  const { state, administrate } = await serviceForTest()
  const kirill = await administrate('kirill')
  const message = 'Оплата не подтверждена'
  writeLog(state, { level: 'ERROR', category: 'errors', message, data: { payment: 'P-1047' } })
  const find = async (query: string) => (await kirill('GET', `/admin/logs/${query}`)).body
  const { logs, pagination } = await find('all?limit=50&offset=0&level=ERROR&search=p-1047%20оплата')
  expect(logs).toEqual([expect.objectContaining({ category: 'errors', message })])
  expect(pagination).toEqual({
    limit: 50,
    offset: 0,
    total: 1,
    truncated: false,
    hasNext: false,
    hasPrevious: false,
  })
  expect((await find('auth?search=p-1047')).logs).toEqual([])
  expect((await find('nowhere')).code).toBe('NOT_FOUND')
})

it('lets only those clean who may change the system, and gives an account of every line', async () => {
  const { state, administrate } = await serviceForTest()
  const [kirill, admin] = [await administrate('kirill'), await administrate()]
  const clean = ['/admin/logs/cleanup', { category: 'all', days: 10 }] as const
  const cleanAll = ['/diagnostics/cleanup', { daysToKeep: 7 }] as const
  expect((await kirill('POST', ...clean)).status).toBe(403)
  expect((await kirill('POST', ...cleanAll)).status).toBe(403)

  const before = state.serverLog.length
  const { cleaned } = (await admin('POST', ...clean)).body
  expect(cleaned.removed).toBeGreaterThan(0)
  expect([cleaned.kept, cleaned.removed + cleaned.kept]).toEqual([state.serverLog.length, before])
  const { data } = (await admin('POST', ...cleanAll)).body
  expect([data.daysToKeep, data.kept]).toEqual([7, state.serverLog.length])
})

it('tells how each of its parts is', async () => {
  const { administrate } = await serviceForTest()
  const kirill = await administrate('kirill')
  const { checks } = (await kirill('GET', '/diagnostics/full')).body.data
  expect(checks).toHaveLength(7)
  const issues = checks.filter(({ status }: { status: string }) => status !== 'ok')
  const { status, issues: told } = (await kirill('GET', '/diagnostics/status')).body.data
  expect([status, told]).toEqual([
    issues.length ? 'warning' : 'healthy',
    issues.map(({ name }: { name: string }) => name),
  ])
})
