import { defineTexts } from '@/lib/texts'

export default defineTexts('messages', {
  refresh: ['Обновить список чатов', 'Refresh the list of chats'],
  categories: ['Раздел сообщений', 'Section of messages'],
  'tab.chats': ['Чаты', 'Chats'],
  'tab.invites': ['Приглашения', 'Invitations'],

  searchPlaceholder: ['Поиск по чатам...', 'Search the chats...'],
  'search.nothingFound': ['Ничего не найдено', 'Nothing found'],
  'search.reset': ['Сбросить поиск', 'Reset the search'],
  partialLoadTitle: ['Не удалось обновить список чатов', 'The list of chats could not be updated'],
  loadError: ['Не удалось загрузить сообщения', 'The messages could not be loaded'],
  'empty.title': ['Нет сообщений', 'No messages'],
  'empty.hint': ['Начните общение, нажав на имя пользователя', 'Press somebody’s name to start talking'],
  'empty.toMap': ['На карту', 'To the map'],
  openChat: ['Открыть чат с пользователем {name}', 'Open the chat with {name}'],

  'invites.empty.title': ['Нет приглашений', 'No invitations'],
  'invites.empty.hint': [
    'Когда друзья пригласят вас помочь, приглашения появятся здесь',
    'When friends invite you to help, you will see it here',
  ],
  'invites.senderFallback': ['Друг', 'Friend'],
  'invites.defaultText': ['Приглашает помочь вместе!', 'Invites you to help together!'],
  'invites.requestLabel': ['Заявка:', 'Request:'],
  'invites.statusAccepted': ['Принято', 'Accepted'],
  'invites.statusDeclined': ['Отклонено', 'Declined'],
  'invites.accept': ['Принять', 'Accept'],
  'invites.decline': ['Отклонить', 'Decline'],
  'invites.openRequest': ['Перейти к заявке', 'Go to the request'],
  // Also true once it has been sent
  'invites.howToRespond': [
    'Отклик отправляется на странице заявки',
    'You send your response on the request’s page',
  ],
  'invites.remove': ['Удалить приглашение от пользователя {name}', 'Remove the invitation from {name}'],
  'invites.clearAll': ['Очистить все приглашения', 'Clear all invitations'],
  'invites.clearDialog.eyebrow': ['Приглашения', 'Invitations'],
  'invites.clearDialog.title': ['Очистить список?', 'Clear the list?'],
  'invites.clearDialog.close': ['Закрыть окно', 'Close the window'],
  'invites.clearDialog.body': [
    'Будут удалены все приглашения: {count}. Это действие нельзя отменить.',
    'All invitations will be removed: {count}. This can’t be undone.',
  ],
  'invites.clearDialog.cancel': ['Оставить', 'Keep them'],
  'invites.clearDialog.confirm': ['Удалить все', 'Remove all'],
})
