import { calendarDaysSince } from '@/lib/calendarDaysSince'
import { relativeTime, dateWithYearIfNeeded, formatDate, fromNow } from '@/lib/formatDate'
import { defineTexts, pluralCategory, translate } from '@/lib/texts'
import { isRecord, parseJson } from '@/lib/unknown'
import { notificationTemplates } from './notificationCatalog'
import type { AppNotification } from './notificationList'
import t from './notificationTexts'

const sentence = (text: string) => text[0]!.toUpperCase() + text.slice(1)
const templates = new Map(
  notificationTemplates.map(({ name, types, title, invitation: [ru, en] }) => [
    `notification.${name}.v1`,
    { types, say: defineTexts(`notification.${name}`, { title, body: [sentence(ru), sentence(en)] }) },
  ]),
)

/** Title and body in the language of the page. What carries details keeps the words that the service gave it. */
export function localizeNotification(notification: AppNotification): { title: string; body: string } {
  const { type = '', message_key = '', message_params: given, title = '', body = '' } = notification
  const params = typeof given === 'string' ? parseJson(given) : given
  const template = templates.get(message_key)
  const isMeant = template?.types.includes(type) && isRecord(params) && !Object.keys(params).length
  return isMeant ? { title: template!.say('title'), body: template!.say('body') } : { title, body }
}

/** What people read: nothing stands there without a heading, and `kind` says what it is about. */
export function notificationWords(notification: AppNotification) {
  const kind = translate(notificationTypeLabelKey(notification.type))
  const { title, body } = localizeNotification(notification)
  return { kind, title: title || kind, body }
}

/** Who it comes from and when, for below the words: a name that stands in them isn't said again. */
export function whoAndWhen({ sender, created_at }: AppNotification, body: string, now: number): string {
  const name = sender?.full_name ?? ''
  return [!body.includes(name) && name, formatNotificationRelativeTime(created_at, now)]
    .filter(Boolean)
    .join(' · ')
}

const fromService = ['Сообщение сервиса', 'Message from the service'] as const
const typeLabels = Object.fromEntries([
  ...notificationTemplates.flatMap(({ types, title }) => types.map(type => [type, title] as const)),
  // Paid or cancelled: the type alone doesn't tell.
  ['payment', ['Оплата', 'Payment'] as const],
  ['system', fromService],
  ['admin_notification', fromService],
  ['default', ['Уведомление', 'Notification'] as const],
])
defineTexts('notifications.type', typeLabels)

/** The key of what a type of notification is called. */
export const notificationTypeLabelKey = (type: unknown): string =>
  `notifications.type.${Object.hasOwn(typeLabels, String(type)) ? String(type) : 'default'}`

export function formatUnreadNotificationsLabel(count: unknown, { unavailable = false } = {}): string {
  if (unavailable) return t('unreadUnavailable')
  const unread = Math.max(0, Math.trunc(Number(count)) || 0)
  return unread ? t(`unread.${pluralCategory(unread)}`, { count: unread }) : t('allRead')
}

/** The heading of a day, by its key. */
export function formatNotificationDayLabel(dayKey: string, now: number): string {
  const date = new Date(`${dayKey}T00:00`)
  if (isNaN(date.getTime()) || localDay(date) !== dayKey) return t('dateUnknown')
  const days = calendarDaysSince(date, now)
  if (days === 0) return t('today')
  if (days === 1) return t('yesterday')
  return days > 1 && days < 7
    ? formatDate(date.getTime(), { weekday: 'long' })
    : dateWithYearIfNeeded(date.getTime(), 'long', now)
}

export function formatNotificationRelativeTime(when: string | undefined, now: number): string {
  const date = new Date(when ?? NaN)
  if (isNaN(date.getTime())) return ''
  // Clocks differ: what seems to come from the future has only just been sent.
  const time = Math.min(date.getTime(), now)
  if (now - time < 24 * 60 * 60_000) return fromNow(time, now)
  const days = calendarDaysSince(date, now)
  return days < 7 ? relativeTime(-days, 'day') : dateWithYearIfNeeded(time, 'short', now)
}

function localDay(date: Date): string {
  if (isNaN(date.getTime())) return 'unknown'
  const [year, month, day] = [date.getFullYear(), date.getMonth() + 1, date.getDate()]
  return [String(year).padStart(4, '0'), ...[month, day].map(part => String(part).padStart(2, '0'))].join('-')
}

/** By the local day on which they came, in the order of the list. */
export function groupNotificationsByDay(
  items: readonly AppNotification[],
): Record<string, AppNotification[]> {
  const days: Record<string, AppNotification[]> = {}
  for (const item of items) {
    const day = localDay(new Date(item.created_at ?? item.timestamp ?? NaN))
    ;(days[day] ??= []).push(item)
  }
  return days
}
