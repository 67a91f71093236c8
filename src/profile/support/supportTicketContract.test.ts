import { expect, it } from 'vitest'
import {
  buildAdminSupportQuery,
  buildAdminSupportUpdate,
  buildSupportReply,
  buildSupportTicketCreate,
  canonicalSupportPayload,
  createSupportIdempotencyKey,
  hasActiveSupportAiConsent,
  isSupportTicketOpen,
  parseAdminSupportTicketList,
  parseSupportMessageAck,
  parseSupportPagination,
  parseSupportTicketAck,
  parseSupportTicketDetail,
  parseSupportTicketList,
  type SupportTicket,
} from './supportTicketContract'

const id = (number: number) => `00000000-0000-4000-8000-00000000000${number}`
const at = '2026-12-24T10:00:00.000Z'
const given = {
  id: id(1),
  public_id: 'KV-0123456789ABCDEF0123',
  category: 'general',
  subject: 'Не приходит код',
  status: 'new',
  last_message_at: at,
  created_at: at,
  updated_at: at,
}
const message = { id: id(2), ticket_id: id(1), sender_type: 'user', body: 'Жду', created_at: at }
const pagination = { page: 1, limit: 20, total: 1, totalPages: 1, hasNext: false, hasPrevious: false }
const list = (...data: unknown[]) => ({ success: true, data, pagination })
const detail = { success: true, data: given, messages: [message] }
const ack = { success: true, replayed: false, ticket: given, data: message }
const labels = {
  statusLabels: {
    new: 'Новое',
    in_progress: 'В работе',
    waiting_user: 'Ждём',
    resolved: 'Решено',
    closed: 'Закрыто',
  },
  categoryLabels: { general: 'Обращение', claim: 'Претензия', suggestion: 'Пожелание', complaint: 'Жалоба' },
}

it('reads a ticket in one form, however much of it the service tells', () => {
  const told = {
    ...given,
    id: id(1).toUpperCase(),
    subject: ' а\r\nбв ',
    created_at: '2026-12-24T13:00:00+03:00',
    closed_at: '',
    admin_unread_count: '2',
    author: { id: id(3), full_name: ' ' },
    assignee: { id: '4', username: '' },
    internal_note: 'x',
  }
  const [ticket] = parseSupportTicketList(list(told)).tickets
  expect(ticket).toEqual({
    ...given,
    subject: 'а\nбв',
    user_id: null,
    ai_consent_version: null,
    ai_consent_at: null,
    ai_consent_revoked_at: null,
    assigned_admin_id: null,
    user_unread_count: 0,
    admin_unread_count: 2,
    last_user_message_at: null,
    last_admin_message_at: null,
    closed_at: null,
    retention_until: null,
    author: { id: id(3), full_name: 'Пользователь' },
    assignee: { id: 4, username: 'admin', full_name: null },
  })
})

it.each([
  ['nothing', null],
  ['only a blank', ' '],
  ['what can’t be seen', 'а\0'],
  ['more than a whole page', 'я'.repeat(5001)],
])('shows tickets in which somebody has written %s', (_, typed) => {
  const [author, assignee] = [
    { id: id(3), full_name: typed },
    { id: 4, username: typed, full_name: typed },
  ]
  const ticket = { ...given, subject: typed, author, assignee }
  const messages = [{ ...message, body: typed, senderUser: author, senderAdmin: assignee }]
  const shown = parseSupportTicketDetail({ success: true, data: ticket, messages }).ticket
  expect(shown.author!.full_name.length).toBeLessThanOrEqual(100)
})

const ticketWith = (fields: object) => () => parseSupportTicketList(list({ ...given, ...fields }))
const messageWith = (fields: object) => () =>
  parseSupportTicketDetail({ ...detail, messages: [{ ...message, ...fields }] })
const pageWith = (fields: object) => () => parseSupportPagination({ ...pagination, ...fields })
const ticketAbout = (subject: string) => () =>
  buildSupportTicketCreate({ category: 'claim', subject, message: 'Жду' })

it.each([
  ['Invalid support ticket list response', () => parseSupportTicketList({ ...list(), success: false })],
  ['Invalid support ticket list response', () => parseSupportTicketList(null)],
  ['Invalid support ticket list', () => parseSupportTicketList({ ...list(), data: {} })],
  ['Invalid support pagination', () => parseSupportTicketList({ success: true, data: [] })],
  ['Invalid admin support ticket list', () => parseAdminSupportTicketList({ ...list(), data: {} })],
  ['Invalid support ticket', () => parseSupportTicketList(list([]))],
  ['Invalid support public id', ticketWith({ public_id: 'KV-0123456789abcdef0123', id: 'x' })],
  ['Invalid support ticket id', ticketWith({ id: '00000000-0000-7000-8000-000000000001' })],
  ['Invalid last message timestamp', ticketWith({ last_message_at: undefined })],
  ['Invalid created timestamp', ticketWith({ created_at: '' })],
  ['Invalid user unread count', ticketWith({ user_unread_count: -1 })],
  ['Invalid support assignee', ticketWith({ assignee: 4 })],
  ['Invalid support sender role', messageWith({ sender_type: 'admin', sender_user_id: id(3) })],
  ['Invalid support message sender', messageWith({ senderAdmin: 'nina' })],
  ['Cross-ticket support message', messageWith({ ticket_id: id(5) })],
  ['Invalid support message list', () => parseSupportTicketDetail({ ...detail, messages: null })],
  ['Invalid support replay flag', () => parseSupportMessageAck({ ...ack, replayed: 1 }, id(1))],
  ['Cross-ticket support acknowledgement', () => parseSupportMessageAck(ack, id(5))],
  ['Cross-ticket support acknowledgement', () => parseSupportTicketAck(detail, id(5))],
  ['Invalid expected support ticket id', () => parseSupportTicketAck(detail, '')],
  ['Invalid support page total', pageWith({ total: 41 })],
  ['Invalid support total', pageWith({ total: undefined })],
  ['Invalid support next-page flag', pageWith({ hasNext: 'true' })],
  [
    'Invalid support status labels: closed',
    () =>
      parseAdminSupportTicketList({
        ...list(),
        ...labels,
        statusLabels: { ...labels.statusLabels, closed: '' },
      }),
  ],
  [
    'Invalid support category labels',
    () => parseAdminSupportTicketList({ ...list(), ...labels, categoryLabels: null }),
  ],
  ['Invalid support subject', ticketAbout(' аб ')],
  ['Invalid support subject', ticketAbout('аб\0в')],
  ['Invalid support subject', ticketAbout('а'.repeat(161))],
  [
    'Invalid support AI consent',
    () => buildSupportTicketCreate({ ...given, message: 'Жду', ai_consent: null }),
  ],
  ['Invalid support message', () => buildSupportReply({ message: ' ' })],
  ['Empty support update', () => buildAdminSupportUpdate({})],
  ['Invalid support page size', () => buildAdminSupportQuery({ limit: 101 })],
  ['Invalid support author id', () => buildAdminSupportQuery({ user_id: 'anna' })],
  ['Support idempotency unavailable', () => createSupportIdempotencyKey('a b')],
  ['Invalid support payload', () => canonicalSupportPayload([])],
])('says "%s"', (words, run) =>
  expect(run).toThrow(expect.objectContaining({ message: words, code: 'SUPPORT_CLIENT_CONTRACT_INVALID' })),
)

it('reads what the service has done, and the words of the desk', () => {
  expect(parseSupportTicketAck(detail, id(1).toUpperCase()).id).toBe(id(1))
  expect(parseSupportMessageAck(ack, id(1))).toMatchObject({ replayed: false, message: { body: 'Жду' } })
  expect(parseSupportPagination({ ...pagination, total: null, totalPages: 0 }).total).toBe(0)
  expect(parseAdminSupportTicketList({ ...list(), ...labels })).toMatchObject(labels)
})

it('writes requests as the service takes them', () => {
  const wish = { category: 'claim', subject: ' Код ', message: 'Жду\r\nчас' }
  const body = { category: 'claim', subject: 'Код', message: 'Жду\nчас' }
  expect(buildSupportTicketCreate(wish)).toEqual(body)
  const refused = { ...wish, ai_consent: { enabled: false } }
  expect(buildSupportTicketCreate(refused).ai_consent).toEqual({ enabled: false, version: null })
  expect(buildAdminSupportUpdate({ assigned_admin_id: '' })).toEqual({ assigned_admin_id: null })
  expect(buildAdminSupportUpdate({ status: 'closed', assigned_admin_id: '4' })).toEqual({
    status: 'closed',
    assigned_admin_id: 4,
  })
  expect(buildAdminSupportQuery()).toBe('page=1&limit=25&sort=category&order=asc')
  expect(buildAdminSupportQuery({ order: 'DESC', status: '', user_id: id(1), assigned_admin_id: 4 })).toBe(
    `page=1&limit=25&sort=category&order=desc&user_id=${id(1)}&assigned_admin_id=4`,
  )
  expect(createSupportIdempotencyKey()).toMatch(/^support\.[\da-f]{32}$/)
  expect(canonicalSupportPayload({ ticket_id: 1, message: 'а' })).toBe('{"message":"а","ticket_id":1}')
})

it.each([
  [{}, true],
  [{ ai_consent_revoked_at: at }, false],
  [{ ai_consent_version: 'older' }, false],
  [{ ai_consent_at: null }, false],
])('with %j its consent is active: %s', (fields, isActive) => {
  const consented = {
    ai_consent_version: 'support-ai-2026-09-19.v1',
    ai_consent_at: at,
    ai_consent_revoked_at: null,
  }
  expect(hasActiveSupportAiConsent({ ...consented, ...fields } as SupportTicket)).toBe(isActive)
})

it('is open until it is resolved or closed', () => {
  const open = (status: string) => isSupportTicketOpen({ ...given, status } as SupportTicket)
  expect(['new', 'in_progress', 'waiting_user', 'resolved', 'closed'].map(open)).toEqual([
    true,
    true,
    true,
    false,
    false,
  ])
  expect(isSupportTicketOpen(null)).toBe(false)
})
