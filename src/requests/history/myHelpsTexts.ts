import { defineTexts } from '@/lib/texts'

export default defineTexts('myHelps', {
  loadError: ['Не удалось загрузить принятые помощи', 'The help you have given could not be loaded'],
  tryAgain: ['Попробуйте ещё раз.', 'Please try again.'],
  empty: ['У вас пока нет принятых заявок', 'Nobody has accepted your help yet'],
  findOnMap: ['Найти заявки на карте', 'Find requests on the map'],
  requester: ['Заявитель', 'Requester'],
  friendStatusUnavailable: ['Статус дружбы временно недоступен', 'Friend status is unavailable right now'],
  badgeRequest: ['Заявка отправлена', 'Friend request sent'],
  ratingsDone: ['Оценки завершены', 'You have both rated'],
  rateRequester: ['Оценить заявителя', 'Rate the requester'],
  ratingSent: ['Ваша оценка отправлена', 'Your rating has been sent'],
  ratingStatusLoading: ['Проверяем оценку…', 'Checking the rating…'],
  ratingStatusUnavailable: ['Статус оценки временно недоступен', 'Rating status is unavailable right now'],
  rateTitle: ['Оцените заявителя', 'Rate the requester'],
  ratingSuccess: ['Спасибо за оценку', 'Thank you for your rating'],
  ratingError: [
    'Не удалось отправить оценку. Попробуйте ещё раз.',
    'Your rating could not be sent. Please try again.',
  ],
  friendAccepted: [
    'Встречная заявка принята: вы теперь друзья',
    'They had already sent you a friend request: you are now friends',
  ],
  friendRequestSent: ['Заявка в друзья отправлена', 'The friend request has been sent'],
})
