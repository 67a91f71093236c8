import { defineTexts } from '@/lib/texts'

/** What the rooms of many say alike. */
export default defineTexts('groupChat', {
  participantsCount: ['Участников: {count}', 'Members: {count}'],
  messagesCount: ['Сообщений: {count}', 'Messages: {count}'],
  onlineCount: ['Онлайн: {count}', 'Online: {count}'],
  nothingFound: ['Ничего не найдено', 'Nothing found'],
  notificationsOn: ['Включить уведомления', 'Turn notifications on'],
  notificationsOff: ['Отключить уведомления', 'Turn notifications off'],
  notificationsError: [
    'Не удалось изменить уведомления чата',
    'Notifications for this chat could not be changed',
  ],
  notificationsContractError: [
    'Сервер не подтвердил новое состояние уведомлений',
    'The service did not confirm your new notification setting',
  ],
  'city.accessDenied': [
    'Вы больше не являетесь участником этого чата.',
    'You are no longer a member of this chat.',
  ],
  'city.notFound': ['Этот городской чат больше недоступен.', 'This city chat no longer exists.'],
  'city.searchInNamed': ['Поиск: {city}', 'Search: {city}'],
  'city.notificationsOnLong': ['Включить уведомления чата', 'Turn on notifications for this chat'],
  'city.notificationsOffLong': ['Отключить уведомления чата', 'Turn off notifications for this chat'],
  'city.notificationsEnabled': ['Уведомления этого чата включены', 'Notifications for this chat are on'],
  'city.notificationsDisabled': ['Уведомления этого чата отключены', 'Notifications for this chat are off'],
  'global.title': ['Общий чат', 'General chat'],
  'global.searchIn': ['Поиск в общем чате', 'Search in the general chat'],
  'global.notificationsOnLong': [
    'Включить уведомления общего чата',
    'Turn on notifications for the general chat',
  ],
  'global.notificationsOffLong': [
    'Отключить уведомления общего чата',
    'Turn off notifications for the general chat',
  ],
  'global.notificationsEnabled': [
    'Уведомления общего чата включены',
    'Notifications for the general chat are on',
  ],
  'global.notificationsDisabled': [
    'Уведомления общего чата отключены',
    'Notifications for the general chat are off',
  ],
})
