import { defineTexts } from '@/lib/texts'

/** What the screens are called, wherever a way leads to them and on the screens themselves. */
export default defineTexts('navigation', {
  home: ['Главная', 'Home'],
  toHome: ['На главную', 'Home page'],
  map: ['Карта', 'Map'],
  toMap: ['Открыть карту', 'Open the map'],
  createHelpRequest: ['Создать заявку о помощи', 'Create a help request'],
  help: ['Помощь', 'Help'],
  profile: ['Профиль', 'Profile'],

  requests: ['Заявки', 'Requests'],
  myRequests: ['Мои заявки', 'My requests'],
  myResponses: ['Мои отклики', 'My responses'],
  myHelps: ['Мои помощи', 'Help given'],
  leaderboard: ['Таблица лидеров', 'Leaderboard'],
  cases: ['ДТП и поломки', 'Accidents and breakdowns'],

  communication: ['Общение', 'People'],
  chats: ['Чаты', 'Chats'],
  unreadMessages: ['Непрочитанных сообщений', 'Unread messages'],
  myChats: ['Мои чаты', 'My chats'],
  messages: ['Сообщения', 'Messages'],
  cityChats: ['Чаты городов', 'City chats'],
  globalChat: ['Общий чат', 'General chat'],
  friends: ['Друзья', 'Friends'],
  favorites: ['Избранное', 'Favourites'],
  invite: ['Пригласить друга', 'Invite a friend'],

  account: ['Аккаунт', 'Account'],
  notifications: ['Уведомления', 'Notifications'],
  support: ['Поддержка', 'Support'],
  analytics: ['Настройки аналитики', 'Analytics settings'],
  signIn: ['Войти', 'Sign in'],
  signOut: ['Выйти', 'Sign out'],

  mobileLabel: ['Мобильная навигация', 'Mobile navigation'],
  quickLabel: ['Быстрая навигация', 'Quick navigation'],
})
