import { expect, it } from 'vitest'
import { findDirectChats } from './directChats'
import { invitationProblem } from './invitationProblem'

it.each([
  ['tire', 'Прокол колеса'],
  ['fuel', 'Кончилось топливо'],
  ['keys', 'Заблокированы ключи'],
  ['constructor', 'constructor'],
  [undefined, 'Помощь'],
])('names the trouble %s', (type, name) => expect(invitationProblem(type)).toBe(name))

it('finds chats by their people and last words, the newest first', () => {
  const rows = [
    { id: 'silent', otherUser: { full_name: 'Анна' } },
    { id: 'old', otherUser: { full_name: 'Сергей' }, last_message_at: '2026-05-01T10:00:00Z' },
    {
      id: 'new',
      otherUser: null,
      lastMessage: { content: 'Привет, АННА', createdAt: '2026-05-02T10:00:00Z' },
    },
  ]
  const find = (search: string) => findDirectChats(rows, search).map(({ id }) => id)
  expect(find(' ')).toEqual(['new', 'old', 'silent'])
  expect(find('анна')).toEqual(['new', 'silent'])
  expect(find('анна ')).toEqual([])
})
