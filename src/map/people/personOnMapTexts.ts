import { defineTexts } from '@/lib/texts'

export default defineTexts('personMap', {
  action: ['Найти на карте', 'Find on the map'],
  actionFor: ['Найти на карте: {name}', 'Find on the map: {name}'],

  loading: ['Ищем доступную точку…', 'Looking for a point…'],
  live: ['Свежая точка на карте', 'A fresh point on the map'],
  'last-known': ['Последнее известное место', 'Last known place'],
  unavailable: ['Точка сейчас недоступна', 'No point right now'],
  error: ['Не удалось проверить геопозицию', 'The position could not be checked'],
  close: ['Закрыть поиск человека', 'Close the search'],
  updated: ['Передана в {time}', 'Sent at {time}'],
  limit: [
    'Последняя точка показывается до 15 минут. Человек мог переместиться.',
    'The last point is shown for up to 15 minutes. The person may have moved.',
  ],
  unavailableBody: [
    'Человек может быть вне области поиска, отключить видимость или давно не передавать геопозицию. Уточните местоположение в чате.',
    'They may be outside the area, may have hidden themselves, or have sent no position for long. Ask in the chat where they are.',
  ],
  errorBody: [
    'Проверьте соединение и повторите поиск. Старую точку не показываем.',
    'Check the connection and search again. An old point isn’t shown.',
  ],
  retry: ['Повторить поиск', 'Search again'],
  profile: ['Профиль', 'Profile'],
})
