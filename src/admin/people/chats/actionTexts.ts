import { defineTexts } from '@/lib/texts'

/** What operators are asked and told about each step. */
export default defineTexts('adminChat.actionDialog', {
  'message.eyebrow': ['Модерация сообщения', 'Message moderation'],
  'message.title': ['Удалить сообщение?', 'Delete the message?'],
  'message.description': [
    'Сообщение «{message}» будет удалено из чата «{chat}» вместе с принадлежащими ему медиафайлами. Это действие нельзя отменить.',
    'The message “{message}” and its media files will be deleted from the chat “{chat}”. This cannot be undone.',
  ],
  'message.confirm': ['Удалить сообщение', 'Delete message'],
  'message.pending': ['Удаляем сообщение…', 'Deleting the message…'],
  'message.failed': [
    'Не удалось подтвердить удаление сообщения. Проверьте соединение и повторите попытку.',
    'We couldn’t confirm that the message was deleted. Check your connection and try again.',
  ],
  'message.success': ['Сообщение удалено', 'Message deleted'],

  'user.eyebrow': ['Ограничение аккаунта', 'Account restriction'],
  'user.title': ['Заблокировать пользователя?', 'Block this user?'],
  'user.description': [
    'Аккаунт пользователя {name} будет отключён во всём приложении. Сообщения останутся в истории, а вернуть доступ можно в разделе пользователей.',
    '{name}’s account will be disabled throughout the app. Their messages will stay in the history, and access can be restored under “Users”.',
  ],
  'user.confirm': ['Заблокировать', 'Block'],
  'user.pending': ['Блокируем пользователя…', 'Blocking the user…'],
  'user.failed': [
    'Не удалось подтвердить блокировку пользователя. Проверьте соединение и повторите попытку.',
    'The block could not be confirmed. Check your connection and try again.',
  ],
  'user.success': ['Пользователь заблокирован', 'User blocked'],

  'chat.eyebrow': ['Удаление чата', 'Chat deletion'],
  'chat.title': ['Удалить весь чат?', 'Delete the whole chat?'],
  'chat.description': [
    'Чат «{chat}», все его сообщения и принадлежащие им медиафайлы будут удалены. Это действие нельзя отменить.',
    'The chat “{chat}”, all its messages and their media files will be deleted. This cannot be undone.',
  ],
  'chat.confirm': ['Удалить чат', 'Delete chat'],
  'chat.pending': ['Удаляем чат…', 'Deleting the chat…'],
  'chat.failed': [
    'Не удалось подтвердить удаление чата. Проверьте соединение и повторите попытку.',
    'We couldn’t confirm that the chat was deleted. Check your connection and try again.',
  ],
  'chat.success': ['Чат удалён', 'Chat deleted'],

  'clear.eyebrow': ['Очистка истории', 'Clearing the history'],
  'clear.title': ['Очистить все сообщения?', 'Clear all messages?'],
  'clear.description': [
    'Все сообщения и принадлежащие им медиафайлы в чате «{chat}» будут удалены, но сам чат останется доступен.',
    'All messages in the chat “{chat}” and their media files will be deleted, but the chat itself will stay.',
  ],
  'clear.confirm': ['Очистить сообщения', 'Clear messages'],
  'clear.pending': ['Очищаем сообщения…', 'Clearing the messages…'],
  'clear.failed': [
    'Не удалось подтвердить очистку чата. Проверьте соединение и повторите попытку.',
    'We couldn’t confirm that the chat was cleared. Check your connection and try again.',
  ],
  'clear.success': ['Сообщения чата удалены', 'Chat messages deleted'],

  unclear: [
    'Сервер не подтвердил, что это сделано. Чат загружен заново: посмотрите, что в нём осталось, и только потом повторяйте.',
    'The service has not confirmed that this was done. The chat has been reloaded: check what is left in it before you try again.',
  ],
  unclearBlock: [
    'Сервер не подтвердил блокировку. Проверьте аккаунт в разделе пользователей или повторите попытку.',
    'The service has not confirmed the block. Check the account under “Users”, or try again.',
  ],
})
