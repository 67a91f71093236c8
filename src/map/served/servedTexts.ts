import { defineTexts } from '@/lib/texts'

export default defineTexts('map.served', {
  currentRequest: ['Текущая заявка', 'Current request'],
  activeRequests: ['Активные заявки', 'Active requests'],
  showActive: ['Показать активные заявки: {count}', 'Show active requests: {count}'],
  collapse: ['Свернуть карточку заявки', 'Collapse the request card'],
  expand: ['Развернуть карточку заявки', 'Expand the request card'],
  close: ['Закрыть карточку заявки', 'Close the request card'],
  more: ['Ещё', 'More'],

  needHelp: ['Нужна помощь', 'Help needed'],
  driver: ['Водитель', 'Driver'],
  noAddress: ['Адрес не указан', 'No address given'],
  'problem.battery': ['Проблема с аккумулятором', 'Flat battery'],
  'problem.fuel': ['Закончилось топливо', 'Out of fuel'],
  'problem.tire': ['Прокол колеса', 'Flat tyre'],
  'problem.engine': ['Проблема с двигателем', 'Engine problem'],
  'problem.towing': ['Нужен эвакуатор', 'Tow truck needed'],
  'problem.tow': ['Нужен эвакуатор', 'Tow truck needed'],
  'problem.sober_driver': ['Нужен трезвый водитель', 'Sober driver needed'],
  'problem.road_conflict': ['Дорожный конфликт', 'Conflict on the road'],
  'problem.other': ['Нужна помощь', 'Help needed'],

  chat: ['Чат', 'Chat'],
  openChat: ['Открыть чат', 'Open the chat'],
  callShort: ['Звонок', 'Call'],
  audioCall: ['Аудиозвонок', 'Audio call'],
  video: ['Видео', 'Video'],
  enRoute: ['В пути', 'On the way'],
  route: ['Маршрут', 'Route'],
  arrived: ['Я на месте', 'I’ve arrived'],
  finishHelp: ['Завершить помощь', 'Finish helping'],

  'arrived.title': ['Вы на месте!', 'You’ve arrived!'],
  'arrived.body': [
    'Навигация завершена. Переходим в чат с водителем.',
    'Navigation has ended. Next, your chat with the driver.',
  ],
  'arrived.confirm': ['Отлично', 'Great'],

  workDoneTitle: ['Работа выполнена', 'The work is done'],
  workDone: ['Ожидайте подтверждения водителя', 'Wait for the driver to confirm'],
  errorTitle: ['Ошибка', 'Error'],
  workDoneError: ['Не удалось отметить выполнение', 'The work could not be marked as done'],
})
