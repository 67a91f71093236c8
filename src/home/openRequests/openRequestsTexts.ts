import { defineTexts } from '@/lib/texts'

export default defineTexts('openRequests', {
  title: ['Активные заявки', 'Open requests'],
  none: ['Нет активных заявок', 'No open requests'],
  yours: ['ВАША', 'YOURS'],
  openList: ['Открыть список заявок', 'Open the list of requests'],
  loadError: [
    'Не удалось загрузить заявки. Попробуйте ещё раз.',
    'The requests could not be loaded. Please try again.',
  ],
  refreshError: [
    'Не удалось обновить заявки. Показан последний загруженный список.',
    'The requests could not be updated. This is the last list loaded.',
  ],
  close: ['Закрыть список заявок', 'Close the list of requests'],
  shown: ['Показано заявок: {count}', 'Requests shown: {count}'],
  responses: ['Откликов: {count}', 'Responses: {count}'],
  limit: [
    'Показано до {limit} заявок. Список может быть неполным.',
    'Up to {limit} requests are shown. There may be more.',
  ],
  seeOnMap: ['Посмотреть на карте', 'See them on the map'],
  justNow: ['только что', 'just now'],
  minutes: ['{count} мин', '{count} min'],
  hours: ['{count} ч', '{count} h'],
})
