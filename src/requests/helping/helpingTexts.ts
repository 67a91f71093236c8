import { defineTexts } from '@/lib/texts'
import { workDone } from '../requestTexts'

const requesterWaits = ['Заявитель ждёт вас', 'The requester is waiting'] as const

export default defineTexts('myResponses', {
  searchPlaceholder: ['Поиск по типу, адресу...', 'Search by type or address…'],
  filter: ['Отклики', 'Responses'],
  'filter.all': ['Все', 'All'],
  'filter.pending': ['Ожидают', 'Waiting'],
  'filter.accepted': ['Приняты', 'Accepted'],
  'filter.rejected': ['Отклонены', 'Declined'],
  'filter.cancelled': ['Отозваны', 'Withdrawn'],
  loadError: ['Не удалось загрузить ваши отклики', 'Your offers could not be loaded'],
  empty: ['У вас пока нет откликов', 'You haven’t offered help yet'],
  nothingFound: ['Ничего не найдено', 'Nothing found'],
  noneWithStatus: ['Нет откликов с таким статусом', 'No responses with this status'],
  emptyHint: [
    'Откликайтесь на заявки на карте, чтобы помогать людям',
    'Find requests on the map and offer your help',
  ],

  responseAccepted: [
    'Ваш отклик принят! Откройте чат для связи.',
    'Your offer has been accepted! Open the chat to get in touch.',
  ],
  responseAcceptedTitle: ['Поздравляем!', 'Congratulations!'],
  notChosen: ['Заявитель выбрал другого помощника', 'The requester has chosen another helper'],
  responseRejectedTitle: ['Отклик отклонён', 'Offer declined'],

  authorFallback: ['Автор заявки', 'Requester'],
  yourMessage: ['Ваше сообщение:', 'Your message:'],
  toPlace: ['до места', 'away'],
  awaitingRequester: ['Ожидает подтверждения от заявителя', 'Waiting for the requester to confirm'],
  overAnHour: ['(более 1 часа без ответа)', '(no answer for over an hour)'],
  details: ['Детали', 'Details'],

  'board.awaited': requesterWaits,
  'board.arrived': ['Заявитель знает, что вы рядом', 'The requester knows you’re there'],
  'due.onMyWay': requesterWaits,
  'due.arrived': ['Сообщите, когда приедете', 'Say when you arrive'],
  'due.workDone': ['Сообщите, когда закончите', 'Say when you’re done'],
  'due.confirmPayment': ['Проверьте оплату', 'Check the payment'],
  'due.rate': ['Оцените заявителя', 'Rate the requester'],
  'due.paidAndRate': ['Оплачено, оцените', 'Paid, please rate'],
  openChat: ['Открыть чат', 'Open the chat'],
  openNavigator: ['Навигатор', 'Navigator'],
  onMyWay: ['Я в пути', 'I’m on my way'],
  arrived: ['Я прибыл', 'I’ve arrived'],
  workDone,
  doneWaiting: ['Работа выполнена — ждём подтверждения', 'The work is done — waiting for confirmation'],
  awaitingCompletion: ['Ждём подтверждения', 'Awaiting confirmation'],
  rate: ['Оценить заявителя', 'Rate the requester'],
  confirmPayment: ['Подтвердить получение оплаты', 'Confirm that you were paid'],
  paymentConfirmed: ['Оплата подтверждена', 'Payment confirmed'],

  locationStartError: [
    'Не удалось включить безопасную передачу геопозиции',
    'Secure location sharing could not be turned on',
  ],
  locationUnconfirmed: [
    'Не удалось подтвердить безопасную передачу геопозиции',
    'Secure location sharing could not be confirmed',
  ],
  driveUnconfirmed: [
    'Не удалось начать безопасную передачу геопозиции',
    'Secure location sharing could not be started',
  ],
  placeUnknown: ['Не удалось определить местоположение', 'Your location could not be determined'],
  placeUnconfirmed: [
    'Геопозиция ещё не подтверждена системой антиспуфинга',
    'Your location has not been confirmed as genuine yet',
  ],
  startRouteError: ['Не удалось начать маршрут', 'The drive could not be started'],
  routeStarted: ['Заявитель уведомлён, что вы в пути!', 'The requester knows that you are on your way!'],
  arrivalError: ['Не удалось отметить прибытие', 'Your arrival could not be reported'],
  arrivalSuccess: ['Заявитель уведомлён о вашем прибытии!', 'The requester knows that you have arrived!'],
  workDoneError: ['Не удалось отметить работу выполненной', 'The work could not be marked as done'],
  workDoneSuccess: [
    'Заявитель уведомлён. Ожидайте подтверждения!',
    'The requester has been told. Wait for them to confirm!',
  ],
  paymentReceivedError: ['Не удалось подтвердить получение оплаты', 'The payment could not be confirmed'],
  paymentReceivedSuccess: ['Получение оплаты подтверждено!', 'You have confirmed the payment!'],
  paymentReceivedTitle: ['Оплата получена', 'Payment received'],

  withdraw: ['Отозвать', 'Withdraw'],
  'withdrawDialog.eyebrow': ['Отзыв отклика', 'Withdrawing an offer'],
  'withdrawDialog.title': ['Отозвать отклик?', 'Withdraw this offer?'],
  'withdrawDialog.close': ['Закрыть подтверждение отзыва', 'Close without withdrawing'],
  'withdrawDialog.body': [
    'Вы больше не будете участвовать в этой заявке. Это действие нельзя отменить.',
    'You will no longer take part in this request. This can’t be undone.',
  ],
  'withdrawDialog.confirm': ['Да, отозвать', 'Yes, withdraw'],
  'withdrawDialog.pending': ['Отзываем...', 'Withdrawing…'],
  withdrawSuccess: ['Отклик успешно отозван', 'Your offer has been withdrawn'],
  withdrawError: ['Не удалось отозвать отклик', 'Your offer could not be withdrawn'],

  report: ['Жалоба', 'Report'],
  'report.title': ['Жалоба на пользователя', 'Report a user'],
  'report.hint': [
    'Укажите причину — мы рассмотрим её в течение 24 часов',
    'Give a reason — we will look into it within 24 hours',
  ],
  'report.reason': ['Причина', 'Reason'],
  'complaint.no_show': ['Не приехал / обманул', 'Didn’t turn up / misled me'],
  'complaint.fraud': ['Мошенничество', 'Fraud'],
  'complaint.rude_behavior': ['Грубость / оскорбления', 'Rudeness / insults'],
  'complaint.fake_rating': ['Накрутка рейтинга', 'Fake ratings'],
  'complaint.other': ['Другое', 'Something else'],
  'report.details': ['Дополнительные детали (необязательно)', 'More details (optional)'],
  reportSuccess: [
    'Жалоба принята. Мы рассмотрим её в течение 24 часов.',
    'We have your report and will look into it within 24 hours.',
  ],
  reportSuccessTitle: ['Жалоба отправлена', 'Report sent'],
  reportError: ['Не удалось отправить жалобу', 'Your report could not be sent'],

  'invite.title': ['Пригласить друзей', 'Invite friends'],
  'invite.pickFriends': [
    'Выберите друзей для совместного выполнения заявки:',
    'Choose friends to help you with this request:',
  ],
})
