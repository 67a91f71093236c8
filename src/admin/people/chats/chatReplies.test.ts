import { expect, it } from 'vitest'
import { parseAdminChatPage, parseAdminMessagePage } from './chatReplies'

const rows = (count: number) => Array.from({ length: count }, (_, index) => ({ id: `m${index}` }))
const reply = (count: number, pagination: object) => ({ messages: rows(count), pagination })

it.each([
  ['a whole page', 2, reply(20, { total: 45, page: 2, pages: 3 })],
  ['the last page', 3, reply(5, { total: '45', page: '3', pages: '3' })],
  ['nothing at all', 1, reply(0, { total: 0, page: 1, pages: 0 })],
  ['a page that has gone', 4, reply(0, { total: 45, page: 4, pages: 3 })],
])('takes %s', (_, page, reply) =>
  expect(parseAdminMessagePage(reply, page, 20).rows).toHaveLength(reply.messages.length),
)

it.each([
  ['a page with a row missing', 3, reply(4, { total: 45, page: 3, pages: 3 })],
  ['pages of another size', 1, reply(20, { total: 45, page: 1, pages: 2 })],
  ['another page', 2, reply(20, { total: 45, page: 1, pages: 3 })],
  ['rows that nobody has counted', 1, reply(1, { total: 0, page: 1, pages: 0 })],
  [
    'one message twice',
    1,
    { messages: [{ id: 'm' }, { id: ' m ' }], pagination: { total: 2, page: 1, pages: 1 } },
  ],
  ['a message without an id', 1, { messages: [{ id: ' ' }], pagination: { total: 1, page: 1, pages: 1 } }],
])('refuses %s', (_, page, reply) =>
  expect(() => parseAdminMessagePage(reply, page, 20)).toThrow('ADMIN_CHATS_INVALID'),
)

it('shows a chat however odd it is', () => {
  const pagination = { total: 3, page: 1, pages: 1 }
  const odd = { id: 7, request_description: '  ', messages_count: '8', has_reports: 1 }
  const turned = { id: 'b', request_description: 'Колесо\u202eпробито', messages_count: -1 }
  const { rows } = parseAdminChatPage({ chats: [odd, turned, { id: 'c' }], pagination }, 1, 20)
  expect(rows).toEqual([
    { id: '7', request_description: null, messages_count: 8, has_reports: true },
    { id: 'b', request_description: 'Колесопробито', messages_count: 0, has_reports: false },
    { id: 'c', request_description: null, messages_count: 0, has_reports: false },
  ])
})

it.each([
  [55.75, 37.61, { lat: 55.75, lon: 37.61 }],
  ['55.75', '37.61', { lat: 55.75, lon: 37.61 }],
  [91, 37.61, null],
  ['', 37.61, null],
  [true, 37.61, null],
  ['1&layers=', '1"><script>', null],
])('reads the place %j, %j', (latitude, longitude, place) => {
  const messages = [{ id: 'm', content: 5, latitude, longitude }]
  const page = parseAdminMessagePage({ messages, pagination: { total: 1, page: 1, pages: 1 } }, 1, 50)
  expect(page.rows[0]).toMatchObject({ content: '', place })
})
