import { defineTexts } from '@/lib/texts'

/** A message that goes on to another chat. */
export default defineTexts('forward', {
  title: ['Переслать сообщение', 'Forward message'],
  searchLabel: ['Поиск чата для пересылки', 'Find a chat to forward to'],
  searchHint: ['Поиск личного, городского или общего чата', 'Find a direct, city or general chat'],
  loading: ['Загружаем доступные чаты…', 'Loading your chats…'],
  noChats: ['Нет доступных чатов для пересылки', 'There are no chats to forward to'],
  noMatches: ['Подходящие чаты не найдены', 'No matching chats'],
  retry: ['Повторить загрузку', 'Try again'],
  close: ['Закрыть выбор чата', 'Close the list of chats'],
  forwarding: ['Пересылаем', 'Forwarding'],

  'kind.direct': ['Личный', 'Direct'],
  'kind.city': ['Город', 'City'],
  'kind.global': ['Общий', 'General'],
  'chat.direct': ['Личный чат', 'Direct chat'],
  'chat.city': ['Городской чат', 'City chat'],
  chat: ['Чат Kivrel', 'Kivrel chat'],
  newChat: ['Создать личный чат', 'Start a direct chat'],
  friend: ['Пользователь', 'User'],

  'from.direct': ['Переслано из личного чата от {author}', 'Forwarded from {author} in a direct chat'],
  'from.city': ['Переслано из городского чата от {author}', 'Forwarded from {author} in a city chat'],
  'from.global': ['Переслано из общего чата от {author}', 'Forwarded from {author} in the general chat'],
  from: ['Переслано от {author}', 'Forwarded from {author}'],
  somebody: ['пользователя', 'a user'],
})
