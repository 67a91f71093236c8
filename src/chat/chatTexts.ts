import { defineTexts } from '@/lib/texts'

/** The words that every conversation uses. What only one part of it says stands with that part. */
export default defineTexts('chat', {
  back: ['Назад', 'Back'],
  title: ['Чат', 'Chat'],
  loadError: ['Не удалось загрузить сообщения', 'The messages could not be loaded'],
  retry: ['Повторить', 'Try again'],
  closed: ['Чат закрыт', 'The chat is closed'],
  gone: ['Этого чата больше нет', 'This chat no longer exists'],
  you: ['Вы', 'You'],
  partnerFallback: ['Собеседник', 'The other person'],
  'request.waitingForHelper': [
    'Чат недоступен, пока к заявке не назначен помощник. После принятия отклика повторите попытку.',
    'The chat opens once a helper has been chosen for the request. Accept an offer and try again.',
  ],
  brokenHistory: [
    'Сервер вернул неполную историю чата. Повторите попытку позже.',
    'The service sent an incomplete chat history. Try again later.',
  ],
  typing: ['печатает...', 'is typing…'],
  searchMessages: ['Поиск по сообщениям', 'Search messages'],
  menu: ['Меню чата', 'Chat menu'],
  'menu.background': ['Тема фона', 'Background'],
  searchInChat: ['Поиск в чате', 'Search in this chat'],
})
