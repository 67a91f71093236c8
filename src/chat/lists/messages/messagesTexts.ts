import { defineTexts } from '@/lib/texts'

export default defineTexts('messages', {
  refresh: ['Обновить список чатов', 'Refresh the chat list'],
  categories: ['Раздел сообщений', 'Message categories'],
  'tab.chats': ['Чаты', 'Chats'],
  'tab.invites': ['Приглашения', 'Invitations'],

  searchPlaceholder: ['Поиск по чатам...', 'Search chats…'],
  'search.nothingFound': ['Ничего не найдено', 'Nothing found'],
  'search.reset': ['Сбросить поиск', 'Clear the search'],
  partialLoadTitle: ['Не удалось обновить список чатов', 'The chat list could not be updated'],
  loadError: ['Не удалось загрузить сообщения', 'The messages could not be loaded'],
  'empty.title': ['Нет сообщений', 'No messages'],
  'empty.hint': ['Начните общение, нажав на имя пользователя', 'Start chatting: press a name'],
  'empty.toMap': ['На карту', 'Open the map'],
  openChat: ['Открыть чат с пользователем {name}', 'Open the chat with {name}'],

  'invites.empty.title': ['Нет приглашений', 'No invitations'],
  'invites.empty.hint': [
    'Когда друзья пригласят вас помочь, приглашения появятся здесь',
    'When friends invite you to help, their invitations will appear here',
  ],
  'invites.senderFallback': ['Друг', 'Friend'],
  'invites.defaultText': ['Приглашает помочь вместе!', 'Would like you to help too!'],
  'invites.requestLabel': ['Заявка:', 'Request:'],
  'invites.statusAccepted': ['Принято', 'Accepted'],
  'invites.statusDeclined': ['Отклонено', 'Declined'],
  'invites.accept': ['Принять', 'Accept'],
  'invites.decline': ['Отклонить', 'Decline'],
  'invites.openRequest': ['Перейти к заявке', 'Go to the request'],
  // Also true once it has been sent
  'invites.howToRespond': [
    'Отклик отправляется на странице заявки',
    'Offers are sent from the request’s page',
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
