import { defineTexts } from '@/lib/texts'

export default defineTexts('map.served', {
  currentRequest: ['Текущая заявка', 'Current request'],
  activeRequests: ['Активные заявки', 'Active requests'],
  showActive: ['Показать активные заявки: {count}', 'Show active requests: {count}'],
  collapse: ['Свернуть карточку заявки', 'Fold the card of the request'],
  expand: ['Развернуть карточку заявки', 'Unfold the card of the request'],
  close: ['Закрыть карточку заявки', 'Close the card of the request'],
  more: ['Ещё', 'More'],

  needHelp: ['Нужна помощь', 'Help needed'],
  driver: ['Водитель', 'Driver'],
  noAddress: ['Адрес не указан', 'No address given'],
  'problem.battery': ['Проблема с аккумулятором', 'Battery trouble'],
  'problem.fuel': ['Закончилось топливо', 'Out of fuel'],
  'problem.tire': ['Прокол колеса', 'Flat tyre'],
  'problem.engine': ['Проблема с двигателем', 'Engine trouble'],
  'problem.towing': ['Нужен эвакуатор', 'A tow truck is needed'],
  'problem.tow': ['Нужен эвакуатор', 'A tow truck is needed'],
  'problem.sober_driver': ['Нужен трезвый водитель', 'A sober driver is needed'],
  'problem.road_conflict': ['Дорожный конфликт', 'Conflict on the road'],
  'problem.other': ['Нужна помощь', 'Help needed'],

  chat: ['Чат', 'Chat'],
  openChat: ['Открыть чат', 'Open the chat'],
  callShort: ['Звонок', 'Call'],
  audioCall: ['Аудиозвонок', 'Audio call'],
  video: ['Видео', 'Video'],
  enRoute: ['В пути', 'On the way'],
  route: ['Маршрут', 'Route'],
  arrived: ['Я на месте', 'I am there'],
  finishHelp: ['Завершить помощь', 'Finish the help'],

  'arrived.title': ['Вы на месте!', 'You are there!'],
  'arrived.body': [
    'Навигация завершена. Переходим в чат с водителем.',
    'The navigation has ended. Now to the chat with the driver.',
  ],
  'arrived.confirm': ['Отлично', 'Great'],

  workDoneTitle: ['Работа выполнена', 'The work is done'],
  workDone: ['Ожидайте подтверждения водителя', 'Wait for the driver to confirm'],
  errorTitle: ['Ошибка', 'Error'],
  workDoneError: ['Не удалось отметить выполнение', 'The end of the work could not be reported'],
})
