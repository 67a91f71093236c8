import { expect, it } from 'vitest'
import { emptyState } from '../../state'
import { serviceForTest } from '../../testing'
import { cleanLog, plantServerLog, readLog, writeLog } from './serverLog'

it('notes who has signed in to the administration, without a secret, and nothing of who reads', async () => {
  const { state, administrate } = await serviceForTest()
  const before = state.serverLog.length
  const kirill = await administrate('kirill')
  await kirill('GET', '/admin/profile')
  const [line, ...more] = state.serverLog.slice(before)
  expect([line, more]).toEqual([
    expect.objectContaining({
      category: 'auth',
      data: { adminId: '3', username: 'kirill', recovered: false },
    }),
    [],
  ])
})

it('notes what has broken down, but nothing of what was sent', async () => {
  const { state, administrate } = await serviceForTest()
  const nina = await administrate('nina')
  state.reports.set('broken', null!)
  expect((await nina('GET', '/reports/admin?status=all&token=top-secret')).status).toBe(500)
  const line = state.serverLog.at(-1)!
  expect([line.level, line.message]).toEqual(['ERROR', 'GET /api/v1/reports/admin: внутренняя ошибка'])
  expect(JSON.stringify(line)).toContain('TypeError')
  expect(JSON.stringify(line)).not.toContain('top-secret')
})

it('removes only what is older than asked for, of the category asked for', () => {
  const state = emptyState()
  const daysAgo = (days: number) => new Date(Date.now() - days * 86_400_000).toISOString()
  const write = (category: 'auth' | 'system', days: number) =>
    writeLog(state, { level: 'INFO', category, message: `${category} ${days}` }, daysAgo(days))
  for (const days of [40, 31, 29]) write('auth', days)
  write('system', 50)

  expect(cleanLog(state, 30, 'auth')).toEqual({
    removed: 2,
    kept: 1,
    files: [{ category: 'auth', removed: 2, kept: 1 }],
  })
  expect(readLog(state, 'all').map(({ message }) => message)).toEqual(['system 50', 'auth 29'])
})

it('begins with a month of lines in their order', () => {
  const state = emptyState()
  plantServerLog(state)
  const times = state.serverLog.map(({ timestamp }) => timestamp)
  expect([times.length, times]).toEqual([60, times.toSorted()])
  expect(new Set(state.serverLog.map(({ category }) => category)).size).toBe(7)
})
