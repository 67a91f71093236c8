import { defineTexts } from '@/lib/texts'

export default defineTexts('friends', {
  friend: ['Друг', 'Friend'],
  add: ['В друзья', 'Add friend'],
  loadListError: ['Не удалось загрузить список друзей', 'Your friends could not be loaded'],
  'requests.loadError': [
    'Не удалось загрузить заявки в друзья. Попробуйте ещё раз.',
    'The friend requests could not be loaded. Please try again.',
  ],
  requestErrorTitle: ['Ошибка заявки', 'Friend request failed'],
  requestError: ['Не удалось отправить заявку в друзья', 'The friend request could not be sent'],
})
