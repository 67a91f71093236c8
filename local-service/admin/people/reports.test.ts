import { expect, it } from 'vitest'
import { serviceForTest } from '../../testing'

it('takes the first decision on a complaint, and tells both people', async () => {
  const { administrate, join } = await serviceForTest()
  const [nina, kirill] = [await administrate('nina'), await administrate('kirill')]
  const [anna, pavel] = [await join('anna'), await join('pavel')]
  const note = 'Не пишите гадости в общем чате.'

  expect((await nina('PUT', '/reports/admin/6', { action: 'warn', note: ' нет ' })).status).toBe(400)
  const replies = await Promise.all([
    nina('PUT', '/reports/admin/6', { action: 'warn', note: ` ${note} ` }),
    kirill('PUT', '/reports/admin/6', { action: 'warn', note: 'Предупреждение за грубость.' }),
  ])
  expect(replies.map(({ status }) => status).sort()).toEqual([200, 409])
  const [{ admin_note }] = (await nina('GET', '/reports/admin?status=resolved')).body.data

  const toldPavel = { type: 'moderation_warning', body: admin_note, message_params: { note: true } }
  expect(await pavel.heard()).toEqual([['notification', expect.objectContaining(toldPavel)]])
  const toldAnna = { type: 'complaint_resolved', message_params: {} }
  expect(await anna.heard()).toEqual([['notification', expect.objectContaining(toldAnna)]])
})

it('signs out whoever is blocked, and lets nobody be blocked without a reason', async () => {
  const { administrate, join, call } = await serviceForTest()
  const [nina, pavel] = [await administrate('nina'), await join('pavel')]
  expect((await nina('PUT', '/reports/admin/5', { action: 'ban' })).status).toBe(400)
  expect((await pavel.call('GET', '/auth/me')).status).toBe(200)
  expect((await nina('PUT', '/reports/admin/5', { action: 'ban', note: 'Не приехал.' })).status).toBe(200)
  expect((await pavel.call('GET', '/auth/me')).status).toBe(401)
  const account = { email: 'pavel@kivrel.example', password: 'Kivrel2026' }
  expect((await call('POST', '/auth/login', { body: account })).body.code).toBe('ACCOUNT_DISABLED')
})

it('gives a page that has gone without complaints, and with the true figures', async () => {
  const { administrate } = await serviceForTest()
  const nina = await administrate('nina')
  const { data, pagination } = (await nina('GET', '/reports/admin?status=all&limit=4&page=3')).body
  expect(data).toEqual([])
  const figures = { page: 3, limit: 4, total: 6, totalPages: 2, hasNext: false, hasPrevious: true }
  expect(pagination).toEqual(figures)
})
