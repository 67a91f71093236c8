import { defineTexts } from '@/lib/texts'
import { notificationTemplates } from './notificationCatalog'

const unreadMany = ['{count} непрочитанных уведомлений', '{count} unread notifications'] as const
const fromService = ['Сообщение сервиса', 'Message from the service'] as const

/** Of the bell and of the notifications page. */
export const notificationTexts = defineTexts('notifications', {
  title: ['Уведомления', 'Notifications'],
  unreadUnavailable: [
    'Счётчик непрочитанных временно недоступен',
    'The number of unread notifications isn’t available right now',
  ],
  allRead: ['Все прочитаны', 'All read'],
  'unread.one': ['{count} непрочитанное уведомление', '{count} unread notification'],
  'unread.few': ['{count} непрочитанных уведомления', '{count} unread notifications'],
  'unread.many': unreadMany,
  'unread.other': unreadMany,
  markAllRead: ['Прочитать все', 'Mark all as read'],
  markingAllRead: ['Отмечаем…', 'Marking…'],
  loading: ['Загрузка...', 'Loading…'],
  loadFailed: ['Не удалось загрузить уведомления', 'The notifications could not be loaded'],
  checkConnection: [
    'Проверьте подключение к интернету и попробуйте снова',
    'Check your internet connection and try again',
  ],
  retry: ['Повторить', 'Try again'],
  empty: ['Нет уведомлений', 'No notifications'],
  emptyHint: ['Все уведомления появятся здесь', 'All notifications will appear here'],
  today: ['Сегодня', 'Today'],
  yesterday: ['Вчера', 'Yesterday'],
  dateUnknown: ['Без даты', 'No date'],
  groupLabel: ['{date}, уведомлений: {count}', '{date}, notifications: {count}'],
  loadMoreFailed: ['Не удалось загрузить продолжение списка', 'The rest of the list could not be loaded'],
  loadMore: ['Загрузить ещё', 'Load more'],
  sender: ['Отправитель', 'Sender'],
  unreadIndicator: ['Непрочитанное уведомление', 'Unread notification'],
  markReadError: [
    'Не удалось отметить уведомление прочитанным',
    'The notification could not be marked as read',
  ],
  markAllError: [
    'Не удалось отметить все уведомления прочитанными',
    'The notifications could not be marked as read',
  ],
  deleteNamed: ['Удалить уведомление «{title}»', 'Delete the notification “{title}”'],
  deleteError: ['Не удалось удалить уведомление', 'The notification could not be deleted'],
  callBack: ['Перезвонить', 'Call back'],
  callBackNamed: ['Перезвонить: {name}', 'Call back: {name}'],
  callBackError: ['Не удалось определить, кому перезвонить', 'Nobody knows whom to call back'],
  'type.default': ['Уведомление', 'Notification'],
})

const typeLabels = Object.fromEntries([
  ...notificationTemplates.flatMap(({ types, title }) => types.map(type => [type, title] as const)),
  // Paid or cancelled: the type alone doesn't tell.
  ['payment', ['Оплата', 'Payment'] as const],
  ['system', fromService],
  ['admin_notification', fromService],
])
defineTexts('notifications.type', typeLabels)

/** The key of what a type of notification is called. */
export const notificationTypeLabelKey = (type: unknown): string =>
  `notifications.type.${Object.hasOwn(typeLabels, String(type)) ? String(type) : 'default'}`
