import { describe, expect, it } from 'vitest'
import {
  parseCityCatalog,
  parseCityChatHistory,
  parseCityChatJoin,
  parseGlobalChatHistory,
  parseMyCityChats,
} from './groupContracts'

const id = '5b0c7f1e-8a3d-4c21-9f60-2d4e6a8b1c03'
const other = '5b0c7f1e-8a3d-4c21-9f60-2d4e6a8b1c04'
const room = {
  id,
  city_id: '3',
  city_name: 'Калининград',
  participants_count: 5,
  messages_count: 1,
  isMuted: false,
  notifications_muted: false,
}
const city = { id: 3, name: 'Калининград', region: 'Калининградская область', population: 490_000 }
const message = { id: other, city_chat_id: id }
const page = { chat: room, messages: [message], totalMessages: 1 }
const paging = { hasMore: true, nextCursor: 'next', limit: 100 }

const history = (data: object) => () =>
  parseCityChatHistory({ success: true, data: { ...page, ...data } }, id)
const everybody = (data: object) => () =>
  parseGlobalChatHistory({ success: true, data: { ...page, ...data } }, id)

it('reads a page by its cursor, or of an older service by the number of messages', () => {
  expect(history(paging)()).toMatchObject({
    messages: [message],
    total: 1,
    hasMore: true,
    nextCursor: 'next',
  })
  expect(history({})()).toMatchObject({ total: 1, hasMore: null, nextCursor: null, record: room })
  expect(
    everybody({ chat: { ...room, notifications_muted: undefined }, messages: [{ id: 'any' }] })(),
  ).toBeTruthy()
})

it.each([0, 2])('takes what is there where %i are counted, since others go on writing', count => {
  expect(history({ totalMessages: count })()).toMatchObject({ messages: [message], total: count || 1 })
  expect(parseMyCityChats({ success: true, count, data: [room] })).toEqual([room])
  expect(parseCityCatalog({ success: true, count, data: [city] })).toEqual([city])
})

describe('refuses', () => {
  it.each<[string, () => unknown, string]>([
    ['a page of another room', history({ chat: { ...room, id: other } }), 'data.chat'],
    [
      'a message of another room',
      history({ messages: [{ ...message, city_chat_id: other }] }),
      'data.messages.0',
    ],
    ['a message of no room', history({ messages: [{ id: other }] }), 'data.messages.0'],
    ['half of the paging', history({ hasMore: false, limit: 100 }), 'data'],
    ['a next page of nothing', history({ ...paging, nextCursor: null }), 'data'],
    ['a next page after the last', history({ ...paging, hasMore: false, nextCursor: '' }), 'data'],
    ['an endless cursor', history({ ...paging, nextCursor: 'x'.repeat(513) }), 'data'],
    ['an endless page', history({ ...paging, limit: 101 }), 'data'],
    [
      'a room that is silent and is not',
      () => parseMyCityChats({ success: true, count: 1, data: [{ ...room, isMuted: true }] }),
      'data.0',
    ],
    [
      'the room of another city',
      () => parseCityChatJoin({ success: true, data: room }, { ...city, id: 7 }),
      '',
    ],
  ])('%s', (_, read, field) => expect(read).toThrow(`CITY_CHAT_CONTRACT_INVALID${field && `: ${field}`}`))
})
