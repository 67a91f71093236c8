import { defineTexts } from '@/lib/texts'

export default defineTexts('friends', {
  friend: ['Друг', 'Friend'],
  user: ['Пользователь', 'User'],
  add: ['В друзья', 'Add friend'],
  requestAlreadyHandled: ['Заявка уже обработана или удалена', 'This request has already been dealt with'],
  helps: ['Помощей: {count}', 'Drivers helped: {count}'],
  message: ['«{text}»', '“{text}”'],

  chat: ['Чат', 'Chat'],
  shut: [
    'Сейчас вы не можете писать друг другу. Кого заблокировали вы, можно разблокировать в разделе друзей.',
    'You can’t message each other right now. You can unblock anyone you’ve blocked in your friends list.',
  ],

  'requests.title': ['Заявки в друзья', 'Friend requests'],
  'requests.close': ['Закрыть заявки в друзья', 'Close friend requests'],
  'requests.loadError': [
    'Не удалось загрузить заявки в друзья. Попробуйте ещё раз.',
    'The friend requests could not be loaded. Please try again.',
  ],
  'requests.stale': [
    'Ниже показаны ранее загруженные заявки; список мог измениться.',
    'These requests were loaded earlier; the list may have changed.',
  ],
  'requests.empty': ['Нет новых заявок', 'No new requests'],
  'requests.emptyText': [
    'Когда кто-то захочет добавить вас в друзья, заявка появится здесь.',
    'When somebody wants to be your friend, their request will appear here.',
  ],
  'requests.sender': ['Отправитель заявки', 'Somebody'],
  accept: ['Принять', 'Accept'],
  reject: ['Отклонить', 'Decline'],
  'action.acceptRequest': ['Принять заявку от пользователя {name}', 'Accept the request from {name}'],
  'action.rejectRequest': ['Отклонить заявку от пользователя {name}', 'Decline the request from {name}'],
  acceptSuccess: ['Заявка принята', 'Request accepted'],
  acceptSuccessTitle: ['🤝 Друзья', '🤝 Friends'],
  acceptError: ['Не удалось принять заявку', 'The request could not be accepted'],
  acceptErrorTitle: ['Заявка не принята', 'Request not accepted'],
  rejectError: ['Не удалось отклонить заявку', 'The request could not be declined'],
  rejectErrorTitle: ['Заявка не отклонена', 'Request not declined'],

  addTitle: ['Добавить друга', 'Add a friend'],
  addClose: ['Закрыть добавление друга', 'Close “Add a friend”'],
  searchPlaceholder: ['Поиск по имени или телефону...', 'Search by name or phone number…'],
  searchHint: ['Введите минимум 2 символа для поиска', 'Type at least 2 characters to search'],
  searchError: ['Не удалось выполнить поиск', 'The search failed'],
  nothingFound: ['Никого не найдено', 'No one found'],
  addShort: ['Добавить', 'Add'],
  addPerson: ['Добавить в друзья: {name}', 'Add {name} as a friend'],
  sent: ['Отправлено', 'Sent'],
  pending: ['Ожидает ответа', 'Waiting for your reply'],
  already: ['Друзья', 'Friends'],
  sendRequestErrorTitle: ['Заявка не отправлена', 'Request not sent'],
  requestErrorTitle: ['Ошибка заявки', 'Friend request failed'],
  requestRefused: [
    'Сейчас вы не можете подружиться. Кого заблокировали вы, можно разблокировать в разделе друзей.',
    'You can’t become friends right now. You can unblock anyone you’ve blocked in your friends list.',
  ],
  requestError: ['Не удалось отправить заявку в друзья', 'The friend request could not be sent'],

  'removeDialog.eyebrow': ['Список друзей', 'Your friends'],
  'removeDialog.title': ['Удалить из друзей?', 'Remove this friend?'],
  'removeDialog.description': [
    'Пользователь {name} исчезнет из списка друзей. История чатов и помощи останется доступной.',
    '{name} will disappear from your friends list. You’ll keep your chats and help history.',
  ],
  'removeDialog.confirm': ['Удалить из друзей', 'Remove'],
  'removeDialog.pending': ['Удаляем из друзей…', 'Removing…'],
  removed: ['Пользователь удалён из друзей', 'Removed from your friends'],
  removedTitle: ['Список друзей обновлён', 'Friends list updated'],
  'removeDialog.failed': [
    'Не удалось удалить пользователя из друзей. Проверьте соединение и попробуйте ещё раз.',
    'This friend could not be removed. Check your connection and try again.',
  ],
})
