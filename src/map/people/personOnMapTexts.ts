import { defineTexts } from '@/lib/texts'

export default defineTexts('personMap', {
  action: ['Найти на карте', 'Find on map'],
  actionFor: ['Найти на карте: {name}', 'Find on map: {name}'],

  loading: ['Ищем доступную точку…', 'Looking for their location…'],
  live: ['Свежая точка на карте', 'Their current location'],
  'last-known': ['Последнее известное место', 'Last known location'],
  unavailable: ['Точка сейчас недоступна', 'No location right now'],
  error: ['Не удалось проверить геопозицию', 'Their location could not be checked'],
  close: ['Закрыть поиск человека', 'Close the search'],
  updated: ['Передана в {time}', 'Sent at {time}'],
  limit: [
    'Последняя точка показывается до 15 минут. Человек мог переместиться.',
    'The last location is shown for up to 15 minutes. The person may have moved.',
  ],
  unavailableBody: [
    'Человек может быть вне области поиска, отключить видимость или давно не передавать геопозицию. Уточните местоположение в чате.',
    'They may be outside the search area, have hidden their location, or not have shared it for a while. Ask them in the chat where they are.',
  ],
  errorBody: [
    'Проверьте соединение и повторите поиск. Старую точку не показываем.',
    'Check your connection and search again. We don’t show out-of-date locations.',
  ],
  retry: ['Повторить поиск', 'Search again'],
  profile: ['Профиль', 'Profile'],
})
