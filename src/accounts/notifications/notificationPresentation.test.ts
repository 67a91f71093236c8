import { afterEach, expect, it } from 'vitest'
import { interfaceLocale, translate } from '@/lib/texts'
import {
  formatNotificationDayLabel,
  formatNotificationRelativeTime,
  formatUnreadNotificationsLabel,
  groupNotificationsByDay,
  localizeNotification,
  notificationTypeLabelKey,
} from './notificationPresentation'

const now = Date.parse('2026-12-23T12:00')
afterEach(() => void (interfaceLocale.value = 'ru'))

it('says what the service names by a key in the language of the page', () => {
  const stored = { id: 'n', title: 'Заголовок', body: 'Игорь едет к вам' }
  const named = {
    ...stored,
    type: 'new_response',
    message_key: 'notification.help_request_response.v1',
    message_params: '{}',
  }
  expect(localizeNotification(named)).toEqual({ title: 'Новый отклик', body: 'Посмотреть отклик' })
  interfaceLocale.value = 'en'
  expect(localizeNotification(named)).toEqual({ title: 'New response', body: 'View the response' })

  const own = { title: stored.title, body: stored.body }
  for (const other of [
    { type: 'level_up' },
    { message_params: { name: 'Игорь' } },
    { message_key: 'constructor' },
  ]) {
    expect(localizeNotification({ ...named, ...other })).toEqual(own)
  }
  expect(localizeNotification({ id: 'n' })).toEqual({ title: '', body: '' })
})

it.each([
  ['friend_accepted', 'Запрос в друзья принят'],
  ['payment', 'Оплата'],
  ['system', 'Сообщение сервиса'],
  ['constructor', 'Уведомление'],
])('calls the type %s "%s"', (type, label) => expect(translate(notificationTypeLabelKey(type))).toBe(label))

it.each([
  ['ru', 0, 'Все прочитаны'],
  ['ru', 21, '21 непрочитанное уведомление'],
  ['ru', 3, '3 непрочитанных уведомления'],
  ['ru', 11, '11 непрочитанных уведомлений'],
  ['en', 1, '1 unread notification'],
  ['en', 21, '21 unread notifications'],
] as const)('counts in %s: %i', (locale, count, label) => {
  interfaceLocale.value = locale
  expect(formatUnreadNotificationsLabel(count)).toBe(label)
})

it.each([
  ['2026-12-23', 'Сегодня'],
  ['2026-12-22', 'Вчера'],
  ['2026-12-17', 'четверг'],
  ['2026-12-16', '16 декабря'],
  ['2025-12-16', '16 декабря 2025 г.'],
  ['2026-02-30', 'Без даты'],
  ['unknown', 'Без даты'],
])('names the day %s "%s"', (day, label) => expect(formatNotificationDayLabel(day, now)).toBe(label))

it.each([
  ['2026-12-23T12:00:30', 'сейчас'],
  ['2026-12-23T11:55', '5 минут назад'],
  ['2026-12-22T13:00', '23 часа назад'],
  ['2026-12-21T23:00', 'позавчера'],
  ['2026-12-16T12:00', '16 дек.'],
  ['nonsense', ''],
])('says of %s "%s"', (when, label) => expect(formatNotificationRelativeTime(when, now)).toBe(label))

it('groups by the local day, in the order of the list', () => {
  const at = (id: string, created_at?: string) => ({ id, created_at })
  const items = [
    at('a', '2026-12-23T00:10'),
    at('b', '2026-12-22T23:50'),
    at('c', '2026-12-23T09:00'),
    at('d'),
  ]
  const days = groupNotificationsByDay(items)
  expect(Object.entries(days).map(([day, group]) => [day, group.map(({ id }) => id)])).toEqual([
    ['2026-12-23', ['a', 'c']],
    ['2026-12-22', ['b']],
    ['unknown', ['d']],
  ])
})
