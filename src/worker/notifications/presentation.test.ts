import { expect, it } from 'vitest'
import { catalogFileContent as catalog } from './catalogFileContent'
import { resolveSystemNotificationPresentation } from './presentation'

it('has words of its own for every notice, in both languages', () => {
  for (const [message_key, { types }] of Object.entries(catalog.entries)) {
    expect(types, message_key).not.toEqual([])
    for (const type of types) {
      const say = (locale: 'ru' | 'en') =>
        resolveSystemNotificationPresentation({ message_key, type }, catalog, locale)
      expect(say('ru').body, message_key).toMatch(/^(Откройте Kivrel, чтобы|Спасибо,) [^.]+\.$/)
      expect(say('en').body, message_key).toMatch(/^(Open Kivrel to|Thank you) [^.]+\.$/)
    }
  }
})

const message_key = 'notification.friend_request.v1'
const type = 'friend_request'
const entry = catalog.entries[message_key]!

it.each([
  ['a key of another type', { message_key, type: 'new_message' }, entry],
  ['a key that every object has', { message_key: '__proto__', type }, entry],
  ['a key that is no text', { message_key: { toString: 1 }, type }, entry],
  ['a missing language', { message_key, type }, { ...entry, ru: undefined }],
  [
    'a title that is too long',
    { message_key, type },
    { ...entry, ru: { ...entry.ru, title: 'я'.repeat(97) } },
  ],
])('%s gives the general words', (_, push, entry) => {
  const changed = { ...catalog, entries: { [message_key]: entry } }
  expect(resolveSystemNotificationPresentation(push, changed, 'ru').title).toBe('Kivrel')
})
