import { expect, it } from 'vitest'
import { chatListActivityTime, findChats, idsOfReadChats, readChatRows, sumUnreadCounts } from './chatList'

it('counts what is unread, whatever the service calls a count', () => {
  const counts = [2, '3', 3.7, -1, null, undefined, 'many', Infinity]
  const rows = readChatRows(counts.map((unread_count, place) => ({ id: `${place}`, unread_count })))
  expect(sumUnreadCounts(rows, [], rows.slice(0, 1))).toBe(10)
})

it('reads what can be read of a list', () => {
  const said = { content: '', voiceUrl: '/v' }
  expect(readChatRows([null, {}, { id: 7, city_name: 'Гусев', lastMessage: said }])).toEqual([
    { id: '7', city_name: 'Гусев', unread_count: 0, lastMessage: { ...said, voice_url: '/v' } },
  ])
  expect(() => readChatRows({ rows: [] })).toThrow('CHAT_LIST_INVALID')
})

it('names what has been read, unless another chat of the same request has news', () => {
  const helpRequest = { id: 'tire' }
  const rows = readChatRows([
    { id: 'olga', unread_count: 1 },
    { id: 'igor' },
    { id: 'first helper', helpRequest },
    { id: 'second helper', helpRequest, unread_count: 1 },
    { id: 'another helper', helpRequest: { id: 'battery' } },
  ])
  expect(idsOfReadChats(rows)).toEqual(['igor', 'battery'])
})

it('finds chats by their people, cities, kinds of trouble and last words', () => {
  const rows = readChatRows([
    { id: 'person', otherUser: { full_name: 'Анна Соколова' } },
    { id: 'words', lastMessage: { content: 'Привет, АННА' } },
    { id: 'city', city_name: 'Калининград' },
    { id: 'request', helpRequest: { problem_type: 'battery' } },
  ])
  const find = (search: string) => findChats(rows, search).map(({ id }) => id)
  expect(find('анна ')).toEqual(['person', 'words'])
  expect(find('кали')).toEqual(['city'])
  expect(find('batt')).toEqual(['request'])
  expect(find('аккумулятор ')).toEqual(['request'])
  expect(find(' ')).toHaveLength(4)
})

it.each([
  [{ lastMessage: { createdAt: '2026-05-03' }, last_message_at: '2026-05-02' }, '2026-05-03'],
  [{ lastMessage: { content: 'timeless' }, last_message_at: '2026-05-02' }, '2026-05-02'],
  [{ lastMessage: null, created_at: '2026-05-01' }, '2026-05-01'],
])('takes the newest that is known for the time of a chat: %o', (row, expected) =>
  expect(chatListActivityTime({ id: 'chat', unread_count: 0, ...row })).toBe(Date.parse(expected)),
)
