import { defineTexts } from '@/lib/texts'

export default defineTexts('messageRow', {
  mine: ['Ваше сообщение', 'Your message'],
  ofPartner: ['Сообщение собеседника', 'Message from the other person'],
  ofMember: ['Сообщение участника', 'Message from a member'],
  withoutText: ['Сообщение без текста', 'Message without text'],
  menuHint: ['Меню действий: Shift+F10 или кнопка меню', 'Actions: Shift+F10 or the menu key'],

  member: ['Участник чата', 'Member'],
  edited: ['изменено', 'edited'],
  read: ['Прочитано', 'Read'],
  delivered: ['Доставлено', 'Delivered'],
  sent: ['Отправлено', 'Sent'],
  sending: ['Отправляется', 'Sending'],
  waiting: ['Отправим, когда появится связь', 'Will be sent when you’re back online'],
  failed: ['Не отправлено', 'Not sent'],
  retry: ['Повторить', 'Try again'],
  retryLabel: ['Повторить отправку сообщения', 'Send the message again'],
  delete: ['Удалить сообщение', 'Delete the message'],

  uploading: ['Загрузка вложения', 'Uploading'],
  cancel: ['Отменить', 'Cancel'],
  cancelUpload: ['Отменить загрузку вложения', 'Cancel the upload'],

  callBack: ['Перезвонить', 'Call back'],
  forwarded: ['Пересланное сообщение', 'Forwarded message'],
  image: ['Изображение', 'Picture'],
  openImage: ['Открыть изображение', 'Open the picture'],
  reactions: ['Реакции на сообщение', 'Reactions to the message'],

  place: ['Геопозиция', 'Location'],
  accuracy: ['(±{count}\u00a0м)', '(±{count}\u00a0m)'],
  noPlace: ['Координаты недоступны', 'No coordinates'],
  openOnMap: ['Открыть на карте', 'Open on the map'],
  openInMaps: ['Открыть в картах', 'Open in a maps app'],
  fromChat: ['Геопозиция из чата', 'Location from a chat'],

  deleted: ['Сообщение удалено', 'Message deleted'],
  goToMessage: ['Перейти к сообщению: {summary}', 'Go to the message: {summary}'],
  film: ['Видео', 'Video'],
  photo: ['Фото', 'Photo'],
  voice: ['Голосовое сообщение', 'Voice message'],
  document: ['Документ', 'Document'],
  text: ['Сообщение', 'Message'],
  call: ['Звонок', 'Call'],
  system: ['Сообщение', 'Message'],
})
