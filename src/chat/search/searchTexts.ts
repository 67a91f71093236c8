import { defineTexts } from '@/lib/texts'

export default defineTexts('chatSearch', {
  title: ['Поиск по сообщениям', 'Search messages'],
  close: ['Закрыть поиск', 'Close the search'],
  inputLabel: ['Введите текст сообщения', 'Words from the message'],
  minLength: [
    'Минимум 2 символа. Поддерживается русский и английский текст.',
    'At least 2 characters, in Russian or English.',
  ],
  searching: ['Ищем сообщения…', 'Searching…'],
  startTyping: ['Начните вводить фразу из сообщения.', 'Start typing a few words from the message.'],
  nothingFound: ['Ничего не найдено', 'Nothing found'],
  found: ['Найдено сообщений: {count}', 'Messages found: {count}'],
  failed: [
    'Не удалось выполнить поиск. Проверьте соединение и повторите.',
    'The search failed. Check your connection and try again.',
  ],
  contextFailed: [
    'Сообщение найдено, но его контекст не удалось загрузить.',
    'The message was found, but the messages around it could not be loaded.',
  ],
  user: ['Пользователь', 'User'],
  photo: ['Фотография', 'Photo'],
  film: ['Видео', 'Video'],
  voice: ['Голосовое сообщение', 'Voice message'],
  document: ['Документ', 'Document'],
  place: ['Геопозиция', 'Location'],
  text: ['Сообщение', 'Message'],
  call: ['Сообщение', 'Message'],
  system: ['Сообщение', 'Message'],
})
