import { defineTexts } from '@/lib/texts'

/* What other texts of requests say, too. */
export const soberDriver = ['Трезвый водитель', 'Sober driver'] as const
export const workDone = ['Работа выполнена', 'The work is done'] as const

/** What several screens say of requests for help and of the responses to them. */
export default defineTexts('requests', {
  'problem.battery': ['Сел аккумулятор', 'Flat battery'],
  'problem.fuel': ['Закончилось топливо', 'Out of fuel'],
  'problem.towing': ['Нужна буксировка', 'Needs a tow'],
  'problem.tire': ['Прокол колеса', 'Flat tyre'],
  'problem.soberDriver': soberDriver,
  'problem.roadConflict': ['Конфликт на дороге', 'Conflict on the road'],
  'problem.other': ['Другая проблема', 'Another problem'],
  'problem.fallback': ['Помощь на дороге', 'Help on the road'],

  'status.active': ['Активная', 'Open'],
  'status.pending': ['Ожидает', 'Waiting'],
  'status.accepted': ['Принята', 'Accepted'],
  'status.pendingAcceptance': ['Ожидает принятия', 'Waits for acceptance'],
  'status.inProgress': ['Выполняется', 'Under way'],
  'status.completed': ['Завершена', 'Completed'],
  'status.cancelled': ['Отменена', 'Cancelled'],
  'status.expired': ['Истекла', 'Expired'],
  'response.accepted': ['Принят', 'Accepted'],
  'response.rejected': ['Отклонён', 'Declined'],
  'response.cancelled': ['Отозван', 'Withdrawn'],

  // How far a help has come, for both sides; notifications say it with the same words
  'stage.chosen': ['Помощник выбран', 'Helper selected'],
  'stage.driving': ['Помощник в пути', 'Helper is on the way'],
  'stage.arrived': ['Помощник на месте', 'Helper has arrived'],
  'stage.done': ['Помощь отмечена выполненной', 'Help marked as done'],
  // For the one who waits for it
  'waiting.searching': ['Ищем', 'Looking'],
  'waiting.noResponses': ['Пока нет откликов', 'No responses yet'],
  'waiting.choose': ['Выберите помощника', 'Choose a helper'],
  'waiting.driving': ['Помощник едет к вам', 'Your helper is on the way'],
  'waiting.arrived': ['Помощник ждёт вас', 'Your helper is waiting for you'],
  'waiting.done': ['Подтвердите завершение', 'Confirm that it is done'],
  // In a word or two
  preparing: ['Готовится', 'Getting ready'],
  onTheWay: ['В пути', 'On the way'],
  arrival: ['Прибытие', 'Arrival'],
  onTheSpot: ['На месте', 'Arrived'],
  done: ['Готово', 'Done'],

  request: ['Заявка', 'Request'],
  create: ['Создать заявку', 'Create a request'],
  reward: ['Вознаграждение', 'Reward'],
  agreedAmount: ['Согласованная сумма', 'Agreed amount'],
  call: ['Позвонить', 'Call'],
  onMap: ['На карте', 'On the map'],
  share: ['Поделиться', 'Share'],
  send: ['Отправить', 'Send'],
  sending: ['Отправка...', 'Sending…'],

  minutes: ['мин', 'min'],
  kilometres: ['км', 'km'],
  'distance.meters': ['{value} м', '{value} m'],
  'distance.kilometers': ['{value} км', '{value} km'],
  coordinates: ['Координаты: {latitude}, {longitude}', 'Coordinates: {latitude}, {longitude}'],
  'date.missing': ['Дата не указана', 'No date'],
  'date.invalid': ['Неверная дата', 'Invalid date'],
  'eta.nearby': ['Рядом', 'Near'],
  'eta.current': ['сейчас', 'now'],
  'eta.snapshot': ['при отклике', 'when responding'],
  'counterOffer.badge': ['Встречная цена', 'Counter-offer'],
  'counterOffer.originalAccepted': ['По цене заявки', 'Price of the request'],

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
  'share.offline': ['Не в сети', 'Offline'],
  'share.message': ['Сообщение (необязательно)', 'Message (optional)'],
  'share.sendCount': ['Отправить ({count})', 'Send ({count})'],
  'share.success': ['Приглашение отправлено друзьям: {count}', 'Friends invited: {count}'],
  'share.error': ['Не удалось отправить приглашение', 'The invitation could not be sent'],
})
