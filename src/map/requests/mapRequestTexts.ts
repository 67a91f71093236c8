import { defineTexts } from '@/lib/texts'

export default defineTexts('map.requestPreview', {
  'problem.battery': ['Аккумулятор', 'Battery'],
  'problem.fuel': ['Топливо', 'Fuel'],
  'problem.tire': ['Колесо', 'Tyre'],
  'problem.towing': ['Буксировка', 'Towing'],
  'problem.soberDriver': ['Трезвый водитель', 'Sober driver'],
  'problem.roadConflict': ['Дорожный конфликт', 'Road conflict'],
  'problem.other': ['Помощь', 'Help'],
  markerTitle: [
    '{problem}, {price}. Нажмите, чтобы открыть краткое описание',
    '{problem}, {price}. Press for a short description',
  ],
  priceOnAgreement: ['По договорённости', 'To be agreed'],
  descriptionFallback: ['Описание заявки', 'Request description'],
  updated: ['Обновлено: {time}', 'Updated: {time}'],
  justNow: ['только что', 'just now'],
  minutesAgo: ['{count} мин назад', '{count} min ago'],
  hoursAgo: ['{count} ч назад', '{count} h ago'],
  priceLabel: ['ЦЕНА', 'PRICE'],
  distanceLabel: ['РАССТ.', 'DIST.'],
  distanceUnknown: ['—', '—'],
  detailsAndRespond: ['Подробнее и откликнуться', 'View and respond'],
  details: ['Полное описание', 'Full description'],
  route: ['Маршрут', 'Route'],
  share: ['Отправить', 'Share'],
})
