import { expect, it } from 'vitest'
import { normalizeNotificationNavigationPath } from './notificationPath'

it.each(['/', '/messages', '/global-chat', '/chat/42', '/user/a_B-9', '/city-chats?chat=abc'])(
  'lets notifications lead to %s',
  path => expect(normalizeNotificationNavigationPath(path)).toBe(path),
)

it.each([
  '',
  'chat/42',
  '//evil.example',
  '/chat/42?x=1',
  '/chat/../x',
  '/chat/42\n',
  '/city-chats?chat=a%20b',
  '/city-chats',
  '/admin/users',
  `/chat/${'a'.repeat(129)}`,
  null,
  { toString: () => '/map' },
])('refuses %j', path => expect(normalizeNotificationNavigationPath(path)).toBeNull())
