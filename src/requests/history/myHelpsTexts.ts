import { defineTexts } from '@/lib/texts'

export default defineTexts('myHelps', {
  loadError: ['Не удалось загрузить принятые помощи', 'Your help could not be loaded'],
  tryAgain: ['Попробуйте ещё раз.', 'Please try again.'],
  empty: ['У вас пока нет принятых заявок', 'Nobody has accepted your help yet'],
  findOnMap: ['Найти заявки на карте', 'Find requests on the map'],
  requester: ['Заявитель', 'Requester'],
  friendStatusUnavailable: [
    'Статус дружбы временно недоступен',
    'Whether you are friends isn’t known right now',
  ],
  badgeRequest: ['Заявка отправлена', 'Friend request sent'],
  ratingsDone: ['Оценки завершены', 'Both of you have rated'],
  rateRequester: ['Оценить заявителя', 'Rate the requester'],
  ratingSent: ['Ваша оценка отправлена', 'Your rating has been sent'],
  ratingStatusLoading: ['Проверяем оценку…', 'Checking the rating…'],
  ratingStatusUnavailable: ['Статус оценки временно недоступен', 'The rating isn’t known right now'],
  rateTitle: ['Оцените заявителя', 'Rate the requester'],
  ratingSuccess: ['Спасибо за оценку', 'Thank you for your rating'],
  ratingError: [
    'Не удалось отправить оценку. Попробуйте ещё раз.',
    'Your rating could not be sent. Please try again.',
  ],
  friendAccepted: [
    'Встречная заявка принята: вы теперь друзья',
    'They had asked you, too: you are friends now',
  ],
  friendRequestSent: ['Заявка в друзья отправлена', 'The friend request has been sent'],
})
