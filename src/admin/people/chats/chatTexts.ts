import { defineTexts } from '@/lib/texts'

export default defineTexts('adminChat', {
  title: ['Модерация чатов', 'Chat moderation'],
  subtitle: [
    'Переписка по заявкам: читайте, удаляйте лишнее и блокируйте тех, кто вредит другим.',
    'Messages about requests: read them, delete what shouldn’t be there and block anyone who harms others.',
  ],

  'chats.title': ['Чаты', 'Chats'],
  'chats.column': ['Чат', 'Chat'],
  'chats.failed': ['Не удалось загрузить чаты', 'The chats could not be loaded'],
  'chats.untitled': ['Чат без заявки', 'Chat without a request'],
  'chats.messageCount': ['Сообщений: {count}', 'Messages: {count}'],
  'chats.hasReports': ['Есть жалобы', 'Has complaints'],
  'chats.empty': ['Чаты не найдены', 'No chats found'],

  'messages.select': ['Выберите чат для просмотра', 'Choose a chat to view'],
  'messages.chatId': ['ID чата: {id}', 'Chat ID: {id}'],
  'messages.chatGone': ['Этого чата больше нет', 'This chat no longer exists'],
  'messages.failed': ['Не удалось загрузить сообщения', 'The messages could not be loaded'],
  'messages.empty': ['В этом чате нет сообщений', 'This chat has no messages'],
  'messages.unknownSender': ['Удалённый пользователь', 'Deleted user'],
  'messages.imageAlt': ['Вложенное изображение', 'Attached picture'],
  'messages.downloadDocument': ['Скачать документ', 'Download document'],
  'messages.openLocation': ['Открыть геопозицию', 'Open location'],
  'messages.notLoaded': [
    'Вложение лежит не у нас, поэтому не загружено: {address}',
    'This attachment is not on our servers, so it was not loaded: {address}',
  ],
  'messages.deleteMessageLabel': ['Удалить сообщение пользователя {name}', 'Delete message from {name}'],
  'messages.banUserLabel': ['Заблокировать пользователя {name}', 'Block {name}'],
  'messages.userAlreadyBlocked': [
    'Пользователь {name} уже заблокирован в этой сессии',
    '{name} has already been blocked in this session',
  ],

  'attachments.image': ['[Изображение]', '[Picture]'],
  'attachments.video': ['[Видео]', '[Video]'],
  'attachments.voice': ['[Голосовое сообщение]', '[Voice message]'],
  'attachments.document': ['[Документ: {name}]', '[Document: {name}]'],
  'attachments.file': ['файл', 'file'],
  'attachments.location': ['[Геопозиция]', '[Location]'],
  'attachments.empty': ['[Сообщение без текста]', '[Message without text]'],

  'actions.deleteChat': ['Удалить чат', 'Delete chat'],
  'actions.clearChat': ['Очистить сообщения', 'Clear messages'],

  'stats.title': ['Действия текущей сессии', 'Done in this session'],
  'stats.deletedMessages': ['Сообщений удалено отдельно', 'Messages deleted one by one'],
  'stats.bannedUsers': ['Пользователей заблокировано', 'Users blocked'],

  'errors.unknown': [
    'Причина неизвестна. Проверьте соединение и повторите попытку.',
    'The cause is unknown. Check your connection and try again.',
  ],
})
