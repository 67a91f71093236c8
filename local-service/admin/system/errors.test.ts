import { expect, it, vi } from 'vitest'
import { serviceForTest } from '../../testing'

const LIST = '/admin/errors?limit=25&offset=0&orderBy=last_occurred&order=DESC'

async function openLog() {
  const { call, administrate } = await serviceForTest()
  const operator = await administrate('kirill')
  const report = (body: unknown) => call('POST', '/admin/errors/log', { body })
  const read = async (more = '') => (await operator('GET', LIST + more)).body
  return { administrate, operator, report, read }
}

it('makes one record of the same error, and takes whatever anybody sends', async () => {
  const { report, read } = await openLog()
  const { total } = await read()
  const error = { level: 'warn', message: ' Нет карты \u202e', source: 'frontend', category: 'map' }
  await report({ ...error, stack: 'token: 12345678' })
  await report({ ...error, repeat_count: 4 })
  await report({ level: { a: 1 }, message: 5, stack: ['x'], repeat_count: -7 })
  const log = await read()
  expect(log).toMatchObject({ success: true, total: total + 2, limit: 25, offset: 0, hasMore: true })
  const [odd, known] = log.errors
  expect(odd).toMatchObject({ level: 'error', message: 'Ошибка без текста', stack: null, occurrenceCount: 1 })
  expect(known).toMatchObject({
    level: 'warning',
    message: 'Нет карты',
    stack: '[REDACTED]',
    occurrenceCount: 5,
  })
})

it('marks a record once, and counts on when it happens again', async () => {
  const { administrate, operator, report, read } = await openLog()
  await report({ message: 'Нет карты' })
  const { id } = (await read()).errors[0]
  const before = (await operator('GET', '/admin/errors/stats')).body.stats
  const resolve = () => operator('POST', `/admin/errors/${id}/resolve`, { note: 'Готово' })
  expect((await resolve()).body.resolution).toMatchObject({ id, resolved: true, resolvedBy: 3 })
  expect((await resolve()).body.code).toBe('ALREADY_DONE')
  expect((await operator('GET', '/admin/errors/stats')).body.stats).toMatchObject({
    total: before.total,
    resolved: before.resolved + 1,
    unresolved: before.unresolved - 1,
  })
  await report({ message: 'Нет карты' })
  expect((await read('&resolved=true')).errors[0]).toMatchObject({
    id,
    occurrenceCount: 2,
    resolvedNote: 'Готово',
  })
  expect((await (await administrate('nina'))('GET', LIST)).status).toBe(403)
})

it('prints what others report without letting it steer the terminal', async () => {
  const print = vi.fn()
  const { call } = await serviceForTest({ print })
  const stack = 'Error\u001b[2J\rLetter to anna\r\nLetter to igor'
  await call('POST', '/admin/errors/log', { body: { message: 'Нет карты', stack } })
  expect(print).toHaveBeenCalledExactlyOnceWith('Error report: Error[2JLetter to anna\n  Letter to igor')
})
