import { defineTexts } from '@/lib/texts'

/** What parts of the look say, and what stands on the same buttons everywhere. */
export default defineTexts('ui', {
  back: ['Назад', 'Back'],
  cancel: ['Отмена', 'Cancel'],
  clearSearch: ['Очистить поиск', 'Clear search'],
  close: ['Закрыть', 'Close'],
  marking: ['Отмечаем…', 'Marking…'],
  menu: ['Меню', 'Menu'],
  rating: ['Рейтинг', 'Rating'],
  retry: ['Повторить', 'Try again'],
  metres: ['м', 'm'],
  kilometres: ['км', 'km'],
  kmh: ['км/ч', 'km/h'],
  seconds: ['с', 's'],
  minutes: ['мин', 'min'],
  hours: ['ч', 'h'],
  'load.loading': ['Загружаем…', 'Loading…'],
  'load.ready': ['Загружено', 'Loaded'],
  'load.empty': ['Здесь пока пусто', 'Nothing here yet'],
  'load.failed': ['Не удалось загрузить', 'This could not be loaded'],
  'load.notRenewed': ['Не удалось обновить', 'This could not be updated'],
})
