import { defineTexts } from '@/lib/texts'

/** A message that goes on to another chat. */
export default defineTexts('forward', {
  title: ['Переслать сообщение', 'Forward the message'],
  searchLabel: ['Поиск чата для пересылки', 'Find a chat to forward to'],
  searchHint: ['Поиск личного, городского или общего чата', 'Find a direct, city or general chat'],
  loading: ['Загружаем доступные чаты…', 'Loading your chats…'],
  noChats: ['Нет доступных чатов для пересылки', 'There are no chats to forward to'],
  noMatches: ['Подходящие чаты не найдены', 'No chats match'],
  retry: ['Повторить загрузку', 'Load again'],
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

  'from.direct': ['Переслано из личного чата от {author}', 'Forwarded from a direct chat, by {author}'],
  'from.city': ['Переслано из городского чата от {author}', 'Forwarded from a city chat, by {author}'],
  'from.global': ['Переслано из общего чата от {author}', 'Forwarded from the general chat, by {author}'],
  from: ['Переслано от {author}', 'Forwarded, by {author}'],
  somebody: ['пользователя', 'a user'],
})
