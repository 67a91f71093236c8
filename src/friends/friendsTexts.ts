import { defineTexts } from '@/lib/texts'

export default defineTexts('friends', {
  friend: ['Друг', 'Friend'],
  add: ['В друзья', 'Add friend'],
  requestErrorTitle: ['Ошибка заявки', 'Friend request failed'],
  requestError: ['Не удалось отправить заявку в друзья', 'The friend request could not be sent'],
})
