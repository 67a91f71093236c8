import { defineTexts } from '@/lib/texts'

export default defineTexts('notificationBell', {
  title: ['Уведомления', 'Notifications'],
  bellLabel: ['Открыть уведомления', 'Open notifications'],
  listLabel: ['Последние уведомления', 'Latest notifications'],
  viewAll: ['Все уведомления', 'All notifications'],
  empty: ['Нет уведомлений', 'No notifications'],
  loadError: ['Не удалось загрузить уведомления', 'The notifications could not be loaded'],
  markAll: ['Прочитать все', 'Mark all as read'],
  markingAll: ['Отмечаем…', 'Marking…'],
  markAllError: [
    'Не удалось отметить все уведомления прочитанными',
    'The notifications could not be marked as read',
  ],
  markReadError: [
    'Не удалось отметить уведомление прочитанным',
    'The notification could not be marked as read',
  ],
  unreadIndicator: ['Непрочитанное уведомление', 'Unread notification'],
  unreadSingle: ['{count} непрочитанное', '{count} unread'],
  unreadMultiple: ['{count} непрочитанных', '{count} unread'],
})
