import { expect, it } from 'vitest'
import { serviceForTest } from '../testing'

const wish = { category: 'general', subject: 'Не приходит код', message: 'Жду уже час.' }
const version = 'support-ai-2026-09-19.v1'

async function open() {
  const service = await serviceForTest()
  const administer = await service.administrate('nina')
  const operate = (method: string, path: string, body?: unknown) =>
    administer(method, `/support/admin/tickets${path}`, body)
  const olga = await service.join('olga')
  const ask = (method: string, path = '', body?: unknown) =>
    olga.call(method, `/support/tickets${path}`, body)
  return { ...service, olga, ask, operate }
}

it('a person and an operator talk until the ticket is closed', async () => {
  const { ask, operate, olga } = await open()
  const { id, public_id, status } = (await ask('POST', '', wish)).body.data
  expect([public_id, status]).toEqual([expect.stringMatching(/^KV-[\dA-F]{20}$/), 'new'])

  const answer = await operate('POST', `/${id}/messages`, { message: 'Проверьте спам' })
  expect(answer.body).toMatchObject({
    replayed: false,
    ticket: { status: 'waiting_user', user_unread_count: 1 },
    data: { sender_admin_id: 4, senderAdmin: { username: 'nina' }, sender_user_id: null, senderUser: null },
  })
  const told = { type: 'support_ticket_update', data: { ticket_id: id } }
  expect(await olga.heard()).toMatchObject([
    ['notification', { ...told, body: 'Поддержка ответила на ваше обращение' }],
  ])

  await ask('POST', `/${id}/read`)
  await ask('POST', `/${id}/messages`, { message: 'Нашла!' })
  const { data, messages } = (await ask('GET', `/${id}`)).body
  expect(data).toMatchObject({ status: 'in_progress', user_unread_count: 0, admin_unread_count: 2 })
  expect(messages.map(({ body }: { body: string }) => body)).toEqual([
    'Жду уже час.',
    'Проверьте спам',
    'Нашла!',
  ])

  await operate('PATCH', `/${id}`, { status: 'resolved', assigned_admin_id: 4 })
  await operate('PATCH', `/${id}`, { status: 'resolved', assigned_admin_id: null })
  expect(await olga.heard(), 'once').toMatchObject([
    ['notification', { ...told, body: 'Статус обращения изменён' }],
  ])
  expect((await ask('POST', `/${id}/messages`, { message: 'И ещё' })).body.message).toBe('Обращение закрыто')
  const farewell = await operate('POST', `/${id}/messages`, { message: 'Рады помочь' })
  expect(farewell.body.ticket).toMatchObject({ status: 'resolved', user_unread_count: 1 })

  await operate('PATCH', `/${id}`, { status: 'in_progress' })
  expect((await ask('POST', `/${id}/close`)).body.data).toMatchObject({
    status: 'closed',
    closed_at: expect.any(String),
  })
  expect((await ask('POST', `/${id}/close`)).body.code).toBe('ALREADY_DONE')
  expect((await operate('POST', `/${id}/messages`, { message: 'Ещё' })).body.code).toBe('WRONG_STATE')
})

it('keeps tickets to those who wrote them, and a consent to its own words', async () => {
  const { ask, join, call } = await open()
  const { id } = (await ask('POST', '', { ...wish, ai_consent: { enabled: true, version } })).body.data
  const igor = await join('igor')
  expect((await igor.call('GET', `/support/tickets/${id}`)).status).toBe(404)
  expect((await call('GET', '/support/admin/tickets', { token: 'none' })).status).toBe(401)

  const consent = async (enabled: boolean, words: string | null) =>
    (await ask('PATCH', `/${id}/ai-consent`, { enabled, version: words })).body
  expect((await consent(true, 'older')).code).toBe('VALIDATION_FAILED')
  expect((await consent(false, null)).data).toMatchObject({ ai_consent_revoked_at: expect.any(String) })
  expect((await consent(true, version)).data).toMatchObject({ ai_consent_revoked_at: null })
  await ask('POST', `/${id}/close`)
  expect((await consent(false, null)).success).toBe(true)
  expect((await consent(true, version)).code).toBe('WRONG_STATE')
})

it('lists tickets page by page, for operators in their order', async () => {
  const { ask, operate, olga } = await open()
  for (const category of ['complaint', 'general', 'claim']) await ask('POST', '', { ...wish, category })
  const kinds = ({ body }: { body: { data: { category: string }[] } }) =>
    body.data.map(ticket => ticket.category)

  const second = await ask('GET', '?limit=2&page=2')
  expect(kinds(second)).toEqual(['complaint'])
  expect(second.body.pagination).toEqual({
    page: 2,
    limit: 2,
    total: 3,
    totalPages: 2,
    hasNext: false,
    hasPrevious: true,
  })
  expect(kinds(await operate('GET', `?user_id=${olga.id}`))).toEqual(['claim', 'complaint', 'general'])
  expect(kinds(await operate('GET', '?sort=created_at&order=desc&status=new'))).toEqual([
    'claim',
    'general',
    'complaint',
  ])
  expect((await operate('GET', '?status=closed')).body.data).toMatchObject([
    { subject: 'Добавьте тёмную карту' },
  ])
})
