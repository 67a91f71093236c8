import { defineTexts } from '@/lib/texts'

const unreadMany = ['{count} непрочитанных уведомлений', '{count} unread notifications'] as const

export default defineTexts('notifications', {
  bellLabel: ['Открыть уведомления', 'Open notifications'],
  unreadSingle: ['{count} непрочитанное', '{count} unread'],
  unreadMultiple: ['{count} непрочитанных', '{count} unread'],
  listLabel: ['Последние уведомления', 'Latest notifications'],
  viewAll: ['Все уведомления', 'All notifications'],
  empty: ['Нет уведомлений', 'No notifications'],
  loadError: ['Не удалось загрузить уведомления', 'The notifications could not be loaded'],
  markAll: ['Прочитать все', 'Mark all as read'],
  markAllError: [
    'Не удалось отметить все уведомления прочитанными',
    'The notifications could not be marked as read',
  ],
  markReadError: [
    'Не удалось отметить уведомление прочитанным',
    'The notification could not be marked as read',
  ],
  deleteError: ['Не удалось удалить уведомление', 'The notification could not be deleted'],
  unreadIndicator: ['Непрочитанное уведомление', 'Unread notification'],

  checkConnection: [
    'Проверьте подключение к интернету и попробуйте снова',
    'Check your internet connection and try again',
  ],
  emptyHint: ['Все уведомления появятся здесь', 'All your notifications will appear here'],
  groupLabel: ['{date}, уведомлений: {count}', '{date}, notifications: {count}'],
  loadMore: ['Загрузить ещё', 'Load more'],
  loadMoreFailed: ['Не удалось загрузить продолжение списка', 'The rest of the list could not be loaded'],
  deleteNamed: ['Удалить уведомление «{title}»', 'Delete the notification “{title}”'],
  callBack: ['Перезвонить', 'Call back'],
  callBackNamed: ['Перезвонить: {name}', 'Call back: {name}'],
  callBackError: ['Не удалось определить, кому перезвонить', 'Couldn’t find out who to call back'],
  sender: ['Отправитель', 'Sender'],

  allRead: ['Все прочитаны', 'All read'],
  unreadUnavailable: [
    'Счётчик непрочитанных временно недоступен',
    'The unread count isn’t available right now',
  ],
  'unread.one': ['{count} непрочитанное уведомление', '{count} unread notification'],
  'unread.few': ['{count} непрочитанных уведомления', '{count} unread notifications'],
  'unread.many': unreadMany,
  'unread.other': unreadMany,
  today: ['Сегодня', 'Today'],
  yesterday: ['Вчера', 'Yesterday'],
  dateUnknown: ['Без даты', 'No date'],
})
