import { defineTexts } from '@/lib/texts'

/** What the rooms of many say alike. */
export default defineTexts('groupChat', {
  participantsCount: ['Участников: {count}', 'Members: {count}'],
  messagesCount: ['Сообщений: {count}', 'Messages: {count}'],
  onlineCount: ['Онлайн: {count}', 'Online: {count}'],
  searchMessages: ['Поиск по сообщениям', 'Search messages'],
  'city.searchInNamed': ['Поиск: {city}', 'Search: {city}'],
  'global.title': ['Общий чат', 'General chat'],
  'global.searchIn': ['Поиск в общем чате', 'Search in the general chat'],
})
