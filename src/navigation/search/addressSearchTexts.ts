import { defineTexts } from '@/lib/texts'

export default defineTexts('addressSearch', {
  label: ['Адрес или место', 'Address or place'],
  clear: ['Очистить адрес', 'Clear the address'],
  waitingForPosition: [
    'Определяем ваше местоположение, чтобы найти места поблизости…',
    'Finding your location to look for places nearby…',
  ],
  searchWithoutPosition: ['Искать без местоположения', 'Search without it'],
  withoutPosition: [
    'Местоположение пока недоступно. Результаты могут быть далеко от вас.',
    'Your location is not known yet. The results may be far away.',
  ],
  searchFailed: ['Не удалось выполнить поиск', 'The search failed'],
  searchFailedHint: ['Проверьте соединение и попробуйте ещё раз.', 'Check your connection and try again.'],
  nothingFound: ['Ничего не найдено', 'Nothing found'],
  nothingFoundHint: [
    'Попробуйте написать иначе, например улицу и дом.',
    'Try other words, such as the street and the house number.',
  ],
})
