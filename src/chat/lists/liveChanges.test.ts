import { describe, expect, it } from 'vitest'
import type { ChatMessage } from '@/server/device/chatMessages'
import type { ChatListItem } from './chatList'
import {
  applyGroupListChange,
  applyGroupListRead,
  applyListMessage,
  applyListPresence,
  applyListRead,
} from './liveChanges'

const at = (minute: number) => `2026-05-05T12:0${minute}:00.000Z`
const message = (id: string, minute: number, sender_id?: string): ChatMessage => ({
  id,
  sender_id,
  createdAt: at(minute),
})
const fromOlga = message('m5', 5, 'olga')
const other: ChatListItem = { id: 'other', unread_count: 1 }
const listed = (lastMessage: ChatMessage | null = fromOlga): ChatListItem[] => [
  { id: 'chat', unread_count: 3, lastMessage },
  other,
]

describe('a new message', () => {
  it.each<[string, ChatMessage, object]>([
    ['of somebody else counts', message('m6', 6, 'igor'), { unread_count: 4, lastMessage: { id: 'm6' } }],
    [
      'of the person is the last, and counts as read',
      message('m6', 6, 'anna'),
      { unread_count: 3, lastMessage: { id: 'm6' } },
    ],
    ['of nobody calls nobody', message('m6', 6), { unread_count: 3, lastMessage: { id: 'm6' } }],
    [
      'of the system is the last, and calls nobody',
      { ...message('m6', 6, 'igor'), message_type: 'system' },
      { unread_count: 3, lastMessage: { id: 'm6' } },
    ],
    ['told again counts once', fromOlga, { unread_count: 3, lastMessage: fromOlga }],
    [
      'that comes after a newer one is counted already',
      message('m4', 4, 'igor'),
      { unread_count: 3, lastMessage: fromOlga },
    ],
  ])('%s', (_, news, expected) => {
    const rows = applyListMessage(listed(), 'chat', news, 'anna')!
    expect(rows[0]).toMatchObject(expected)
    expect(rows[1]).toBe(other)
  })

  it('is the first of its chat', () =>
    expect(applyListMessage(listed(null), 'chat', fromOlga, 'anna')![0]).toMatchObject({ unread_count: 4 }))

  it.each([
    ['of a chat that isn’t listed', 'new chat', fromOlga],
    ['without an id', 'chat', { content: 'Привет' }],
  ])('%s leaves the list to the service', (_, chatId, news) =>
    expect(applyListMessage(listed(), chatId, news, 'anna')).toBeNull(),
  )
})

describe('what was read', () => {
  const read = { chatId: 'chat', readBy: 'anna', readAt: at(6), unreadMessageCount: 2 }

  it.each<[string, object, number]>([
    ['by the person, here or elsewhere', {}, 2],
    ['by the other side', { readBy: 'olga' }, 3],
    ['in another list', { chatId: 'elsewhere' }, 3],
    ['in the room of a city', { chatId: undefined, cityChatId: 'chat' }, 2],
    ['at no certain time', { readAt: null }, 2],
  ])('%s', (_, more, expected) =>
    expect(applyListRead(listed(), { ...read, ...more }, 'anna')![0]!.unread_count).toBe(expected),
  )

  it('counts although the person has written since', () =>
    expect(applyListRead(listed(message('m7', 7, 'anna')), read, 'anna')![0]!.unread_count).toBe(2))

  it.each([
    ['before something new came', { readAt: at(4) }],
    ['without a count', { unreadMessageCount: undefined }],
    ['with a count that is none', { unreadMessageCount: '2' }],
    ['with less than nothing left', { unreadMessageCount: -1 }],
  ])('%s leaves the count to the service', (_, more) =>
    expect(applyListRead(listed(), { ...read, ...more }, 'anna')).toBeNull(),
  )
})

describe('in a room of many', () => {
  const news = { cityChatId: 'chat', change: 'message_created', message: message('m6', 6, 'igor') }

  it.each<[string, object, number | null]>([
    ['a new message counts', {}, 4],
    ['a message without an author calls nobody', { message: message('m6', 6) }, 3],
    ['any other change counts nothing', { change: 'renamed' }, 3],
    ['only the service knows what stands before a deleted message', { change: 'message_deleted' }, null],
    ['only the service knows a new room', { cityChatId: 'new', change: 'joined' }, null],
    ['only the service knows what is no message', { message: null }, null],
  ])('%s', (_, more, expected) => {
    const rows = applyGroupListChange(listed(), { ...news, ...more }, 'anna')
    expect(rows && rows[0]!.unread_count).toBe(expected)
  })

  it.each<[string, string, number, number | null]>([
    ['up to the last message', 'anna', 6, 0],
    ['by another member', 'igor', 6, 3],
    ['before something new came', 'anna', 4, null],
  ])('it was read %s', (_, readBy, minute, expected) => {
    const rows = applyGroupListRead(listed(), { globalChatId: 'chat', readBy, readAt: at(minute) }, 'anna')
    expect(rows && rows[0]!.unread_count).toBe(expected)
  })
})

it('shows who is here, and leaves all others as they are', () => {
  const rows = [{ id: 'chat', unread_count: 0, otherUser: { id: 'olga', is_online: false } }, other]
  const [chat, same] = applyListPresence(rows, { userId: 'olga', isOnline: true, lastSeen: at(1) })
  expect(chat!.otherUser).toMatchObject({ is_online: true })
  expect(same).toBe(other)
  expect(applyListPresence(rows, null)).toEqual(rows)
})
