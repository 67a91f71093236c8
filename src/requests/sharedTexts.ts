import { defineTexts } from '@/lib/texts'

/** Of the parts that several screens of help requests share. */
export default defineTexts('requests', {
  cancel: ['Отмена', 'Cancel'],
  send: ['Отправить', 'Send'],
  sending: ['Отправка...', 'Sending…'],
  'rating.stars': ['Оценка', 'Rating'],
  'rating.star': ['Оценка {star} из 5', '{star} of 5 stars'],
  'rating.comment': ['Оставьте комментарий (необязательно)', 'Leave a comment (optional)'],
  'photos.open': ['Фото {number} из {count}', 'Photo {number} of {count}'],
  'photos.title': ['Фото к заявке', 'Photos of the request'],
  'photos.previous': ['Предыдущее фото', 'Previous photo'],
  'photos.next': ['Следующее фото', 'Next photo'],
  'share.loadError': ['Не удалось загрузить друзей', 'Your friends could not be loaded'],
  'share.noFriends': ['У вас пока нет друзей', 'You have no friends here yet'],
  'share.findFriends': ['Найти друзей', 'Find friends'],
  'share.ready': ['Готов помогать', 'Ready to help'],
  'share.friend': ['Друг', 'Friend'],
  'share.message': ['Сообщение (необязательно)', 'Message (optional)'],
  'share.sendCount': ['Отправить ({count})', 'Send ({count})'],
  'share.success': ['Приглашение отправлено друзьям: {count}', 'Friends invited: {count}'],
  'share.error': ['Не удалось отправить приглашение', 'The invitation could not be sent'],
})
