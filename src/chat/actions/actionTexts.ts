import { defineTexts } from '@/lib/texts'

/** What people do with a message. */
export default defineTexts('chat.actions', {
  title: ['Действия с сообщением', 'Message actions'],
  reactions: ['Быстрые реакции', 'Quick reactions'],
  reply: ['Ответить', 'Reply'],
  copy: ['Копировать', 'Copy'],
  forward: ['Переслать', 'Forward'],
  edit: ['Редактировать', 'Edit'],
  pin: ['Закрепить', 'Pin'],
  unpin: ['Открепить', 'Unpin'],
  share: ['Поделиться', 'Share'],
  delete: ['Удалить', 'Delete'],

  reactionFailed: ['Не удалось сохранить реакцию', 'Your reaction could not be saved'],
  pinned: ['Сообщение закреплено', 'Message pinned'],
  unpinned: ['Сообщение откреплено', 'Message unpinned'],
  pinFailed: ['Не удалось изменить закреплённое сообщение', 'The pinned message could not be changed'],
})
