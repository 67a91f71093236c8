import { defineTexts } from '@/lib/texts'

/** What operators read at the support desk; the categories of tickets are named as people choose them. */
export default defineTexts('adminSupport', {
  title: ['Обращения в поддержку', 'Support tickets'],
  eyebrow: ['Очередь администрации', 'Operators’ queue'],
  back: ['К очереди', 'Back to the queue'],
  empty: ['Обращений по выбранным условиям нет', 'No tickets match these filters'],
  unread: ['Непрочитанные сообщения', 'Unread messages'],

  'error.generic': ['Не удалось выполнить действие', 'That didn’t work'],
  'error.authorId': [
    'Это не ID пользователя. Скопируйте его целиком.',
    'This isn’t a user ID. Copy the whole ID.',
  ],
  'unclear.answer': [
    'Неизвестно, дошёл ли ответ. Посмотрите переписку; тот же текст второй раз не придёт.',
    'We don’t know whether your reply arrived. Check the messages; the same text won’t be delivered twice.',
  ],
  'unclear.change': [
    'Неизвестно, сохранилось ли изменение. Проверьте обращение, прежде чем повторять.',
    'We don’t know whether the change was saved. Check the ticket before you try again.',
  ],

  'filter.status': ['Статус', 'Status'],
  'filter.category': ['Тип', 'Type'],
  'filter.any': ['Любой', 'Any'],
  'filter.authorId': ['ID автора', 'Author ID'],
  'filter.authorIdPlaceholder': ['UUID пользователя', 'User’s UUID'],
  'filter.assignee': ['Исполнитель', 'Assignee'],
  'filter.assigneeAny': ['Все обращения', 'All tickets'],
  'filter.assigneeMine': ['Только мои', 'Only mine'],
  'filter.sort': ['Сортировка', 'Sort by'],
  'filter.reset': ['Сбросить', 'Reset'],
  'sort.category:asc': ['По типу · свежие сверху', 'Type, newest first'],
  'sort.last_message_at:desc': ['По последнему сообщению', 'Latest message'],
  'sort.created_at:desc': ['Сначала новые', 'Newest first'],
  'sort.created_at:asc': ['Сначала старые', 'Oldest first'],

  'column.ticket': ['Обращение', 'Ticket'],
  'column.author': ['Автор', 'Author'],
  'column.time': ['Последнее сообщение', 'Latest message'],

  'status.label': ['Статус обращения', 'Ticket status'],
  'status.new': ['Новое', 'New'],
  'status.in_progress': ['В работе', 'In progress'],
  'status.waiting_user': ['Ожидает ответа пользователя', 'Waiting for the user'],
  'status.resolved': ['Решено', 'Resolved'],
  'status.closed': ['Закрыто', 'Closed'],

  'assignee.label': ['Исполнитель', 'Assignee'],
  'assignee.take': ['Взять себе', 'Take it'],
  'assignee.release': ['Освободить', 'Release it'],
  'assignee.me': ['Я', 'Me'],
  'assignee.id': ['Администратор #{id}', 'Administrator #{id}'],
  'assignee.none': ['Не назначен', 'Nobody'],
  unknownAuthor: ['Пользователь', 'User'],
  team: ['Поддержка', 'Support'],

  'reply.placeholder': ['Ответ пользователю', 'Reply to the user'],
  'reply.submit': ['Отправить ответ', 'Send reply'],
  'reply.sending': ['Отправляем…', 'Sending…'],
  closedNotice: [
    'Обращение закрыто — дополнить переписку нельзя',
    'This ticket is closed, so nothing can be added',
  ],
})
