import { defineTexts } from '@/lib/texts'

export default defineTexts('navigation', {
  quickLabel: ['Быстрая навигация', 'Quick navigation'],
  requests: ['Заявки', 'Requests'],
  myRequests: ['Мои заявки', 'My requests'],
  myResponses: ['Мои отклики', 'My responses'],
  myHelps: ['Мои помощи', 'My help'],
  leaderboard: ['Таблица лидеров', 'Leaderboard'],
  cases: ['ДТП и поломки', 'Accidents and breakdowns'],
  communication: ['Общение', 'People'],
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
  signOut: ['Выйти', 'Sign out'],
  signIn: ['Войти', 'Sign in'],
})
