import { defineTexts } from '@/lib/texts'

export default defineTexts('messageList', {
  title: ['Сообщения', 'Messages'],
  newMessages: ['Новые сообщения', 'New messages'],
  toLatest: ['К последнему сообщению', 'Go to the latest message'],
  toLatestUnread: [
    'К последнему сообщению, непрочитанных: {count}',
    'Go to the latest message, {count} unread',
  ],
  loadingOlder: ['Загрузка истории...', 'Loading earlier messages…'],
  olderFailed: ['Не удалось загрузить предыдущие сообщения.', 'Earlier messages could not be loaded.'],
  typing: ['Собеседник печатает', 'Somebody is typing'],
  memberTyping: ['Кто-то печатает', 'Somebody is typing'],
  notFound: ['Это сообщение не удалось найти', 'This message could not be found'],
  emptyTitle: ['Начните разговор', 'Start the conversation'],
  emptyClosedTitle: ['В этом чате нет сообщений', 'There are no messages in this chat'],
  emptyRoomTitle: ['Пока пусто', 'Nothing here yet'],
  emptyRoomText: ['Будьте первым, кто напишет!', 'Be the first to say something!'],
  emptyText: [
    'Напишите сообщение или позвоните — всё общение с водителем останется в этом чате.',
    'Write a message or call: your whole conversation is kept in this chat.',
  ],
})
