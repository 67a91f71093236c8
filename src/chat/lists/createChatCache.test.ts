import 'fake-indexeddb/auto'
import { expect, it, vi } from 'vitest'
import { saveChats } from '@/server/device/chatCache'
import type { ChatMessage } from '@/server/device/chatMessages'
import type { Conversation } from '../conversation/conversation'
import { messageCache } from '../conversation/messageCache'
import { cacheKeyOf } from '../outbox/destinations'
import { readChatRows } from './chatList'
import { createChatCache } from './createChatCache'

vi.mock('@/server/auth/authStore', () => ({ useAuthStore: () => ({ user: { id: 'anna' } }) }))
vi.mock('@/server/reports/errorReporter', () => ({}))
vi.mock('@/server/sounds/soundService', () => ({}))

const at = (minute: number) => `2026-05-05T12:0${minute}:00.000Z`
const message = (id: string, minute: number, sender_id: string, more = {}): ChatMessage => ({
  id,
  sender_id,
  created_at: at(minute),
  ...more,
})
const read = { is_read: true }

it.each<['direct' | 'request' | 'city' | 'global', string, ChatMessage[], [last: string, unread: number]]>([
  ['direct', 'never opened', [], ['m3', 5]],
  ['direct', 'read', [message('m3', 3, 'olga', read)], ['m3', 0]],
  ['request', 'answered', [message('m3', 3, 'olga', read), message('m4', 4, 'anna')], ['m4', 0]],
  ['direct', 'half read', [message('m2', 2, 'olga', read), message('m3', 3, 'olga')], ['m3', 1]],
  ['direct', 'open before the last message came', [message('m2', 2, 'olga', read)], ['m3', 5]],
  ['direct', 'left with an unsent message', [message('temp-1', 4, 'anna')], ['m3', 5]],
  ['city', 'read', [message('m4', 4, 'olga')], ['m4', 0]],
  ['global', 'read', [message('m4', 4, 'olga')], ['m4', 0]],
])(
  'a list of %s chats opens with one that was %s as the person has left it',
  async (kind, state, shown, now) => {
    const id = `${kind} ${state}`
    const chatType = kind === 'request' ? 'direct' : kind
    const scope = cacheKeyOf({ ownerUserId: 'anna', chatType, chatId: id, cityChatId: id })
    messageCache.begin({ scope, me: 'anna' } as Conversation, shown)
    await saveChats([{ id, unread_count: 5, lastMessage: message('m3', 3, 'olga') }], kind)

    const [row] = await createChatCache(kind, readChatRows).read()
    expect([row!.lastMessage!.id, row!.unread_count]).toEqual(now)
  },
)
