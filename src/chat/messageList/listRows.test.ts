import { expect, it } from 'vitest'
import type { ChatMessage } from '@/server/device/chatMessages'
import { listRows } from './listRows'

const message = (id: string, sender_id: string | null, createdAt: string, more: ChatMessage = {}) => ({
  id,
  sender_id,
  createdAt: new Date(createdAt).toISOString(),
  ...more,
})
const messages = [
  message('1', 'anna', '2026-12-23T10:00'),
  message('2', 'anna', '2026-12-23T23:59'),
  message('3', 'anna', '2026-12-24T00:01'),
  message('4', 'igor', '2026-12-24T00:02'),
  message('5', 'igor', '2026-12-24T00:03', { client_msg_id: 'mine' }),
  message('6', null, '2026-12-24T00:04', { message_type: 'system' }),
  message('7', 'igor', '2026-12-24T00:05'),
]

it('tells where a day and a run of messages begins and ends', () => {
  const rows = listRows(messages, 'mine').map(row => {
    if (!row.message) return row.key
    const { key, day, isFirstNew, isFirst, isLast } = row
    return [key, day && 'day', isFirstNew && 'new', isFirst && 'first', isLast && 'last']
      .filter(Boolean)
      .join(' ')
  })
  expect(rows).toEqual([
    '1 day first',
    '2 last',
    '3 day first last',
    '4 first last',
    'mine new first last',
    '6 first last',
    '7 first last',
    'end',
  ])
})
