import { expect, it } from 'vitest'
import type { ChatListItem } from '../chatList'
import { arrangeChats } from './arrangeChats'

const chat = (id: string, status: string, fields: Partial<ChatListItem> = {}) =>
  ({ id, unread_count: 0, helpRequest: { id, status, problem_type: 'battery' }, ...fields }) as ChatListItem
const chats = [
  chat('under way', 'in_progress'),
  chat('done', 'completed'),
  chat('given up', 'cancelled', { isPinned: true }),
  chat('pinned', 'active', { isPinned: true }),
  { id: 'of friends', unread_count: 0 },
]

it.each([
  ['', ['pinned', 'under way', 'of friends'], ['given up', 'done']],
  ['  ', ['pinned', 'under way', 'of friends'], ['given up', 'done']],
  ['Battery ', ['given up', 'pinned', 'under way', 'done'], []],
])('finds by "%s" %j, and in the archive %j', (search, active, archive) => {
  const arranged = arrangeChats(chats, search)
  const ids = (rows: ChatListItem[]) => rows.map(({ id }) => id)
  expect([ids(arranged.active), ids(arranged.archive)]).toEqual([active, archive])
})
