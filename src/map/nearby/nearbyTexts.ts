import { defineTexts } from '@/lib/texts'

export default defineTexts('map', {
  nearby: ['Рядом', 'Nearby'],
  'requests.title': ['Активные заявки', 'Open requests'],
  'requests.nearbyCount': ['{count} рядом с вами', '{count} near you'],
  'requests.nearest': ['ближайшая в {distance}', 'the nearest is {distance} away'],
  'requests.distance': ['{kilometres} км', '{kilometres} km'],
  'requests.hidePanelLabel': ['Скрыть панель заявок', 'Hide the requests'],
  'requests.hidePanel': ['Скрыть панель', 'Hide'],
  'requests.showPanelLabel': ['Показать активные заявки: {count}', 'Show open requests: {count}'],
  'requests.showPanel': ['Показать панель', 'Show'],
  'requests.ratingFrom': ['Рейтинг от', 'Min. rating'],
  'requests.ratingLabel': ['Минимальный рейтинг заявителя', 'Minimum rating of the person asking for help'],
  'requests.ratingAny': ['Любой', 'Any'],
  'requests.loadError': ['Не удалось загрузить заявки', 'The requests could not be loaded'],
  'requests.loading': ['Загружаем…', 'Loading…'],
  'requests.empty': ['Нет заявок поблизости', 'No requests nearby'],
  'requests.emptyText': ['Новые заявки появятся здесь сами.', 'New requests will appear here automatically.'],
  'requests.emptyRating': [
    'С таким рейтингом никого нет. Попробуйте рейтинг пониже.',
    'Nobody has a rating that high. Try a lower one.',
  ],
  'requests.open': ['Открыть', 'Open'],
})
