import { defineTexts } from '@/lib/texts'

export const favoriteTexts = defineTexts('favorites', {
  title: ['Избранные места', 'Favourite places'],
  home: ['Дом', 'Home'],
  work: ['Работа', 'Work'],
  tapToAdd: ['Нажмите, чтобы добавить', 'Tap to add'],
  edit: ['Изменить', 'Edit'],
  add: ['Добавить', 'Add'],
  emptyHint: [
    'Добавьте дачу, гараж или шиномонтаж, и путь туда будет в двух нажатиях.',
    'Add a garage, a workshop or a friend’s place, and the route there is two taps away.',
  ],
  delete: ['Удалить', 'Delete'],
  editPlace: ['Изменить место', 'Edit place'],
  addPlace: ['Добавить место', 'Add a place'],
  name: ['Название', 'Name'],
  namePlaceholder: ['Например: Спортзал', 'For example: Gym'],
  nameMissing: ['Напишите название', 'Enter a name'],
  icon: ['Иконка', 'Icon'],
  location: ['Местоположение', 'Location'],
  pickOnMap: ['Выбрать на карте', 'Choose on the map'],
  pickOnMapHint: ['Выберите точку на карте', 'Choose a place on the map'],
  forPlace: ['чтобы сохранить место', 'to save the place'],
  save: ['Сохранить', 'Save'],
  notSaved: [
    'Место не сохранено: на устройстве не осталось места.',
    'The place was not saved: there is no storage space left on your device.',
  ],
})

/** The signs that somebody can give to a place, by the emoji that is stored for each. */
export const placeSignTexts = defineTexts('favorites.sign', {
  '📍': ['Место', 'Place'],
  '🏪': ['Магазин', 'Shop'],
  '🏥': ['Больница', 'Hospital'],
  '🏫': ['Школа', 'School'],
  '🎾': ['Теннис', 'Tennis'],
  '🍕': ['Еда', 'Food'],
  '☕': ['Кофе', 'Coffee'],
  '🛒': ['Продукты', 'Groceries'],
  '⛽': ['Заправка', 'Fuel'],
  '🏋️': ['Спортзал', 'Gym'],
  '🎬': ['Кино', 'Cinema'],
  '🏖️': ['Пляж', 'Beach'],
  '✈️': ['Аэропорт', 'Airport'],
  '🚉': ['Вокзал', 'Station'],
})

export const routeHistoryTexts = defineTexts('routeHistory', {
  title: ['История маршрутов', 'Past routes'],
  empty: ['История пуста', 'No past routes'],
  emptyHint: ['Построенные маршруты будут сохраняться здесь', 'Your routes will appear here'],
  delete: ['Удалить', 'Delete'],
  clearLabel: ['Очистить историю', 'Clear history'],
  clearQuestion: ['Очистить историю?', 'Clear history?'],
  clearWarning: ['Все сохранённые маршруты будут удалены.', 'All saved routes will be deleted.'],
  clear: ['Очистить', 'Clear'],
  today: ['Сегодня, {time}', 'Today, {time}'],
  yesterday: ['Вчера, {time}', 'Yesterday, {time}'],
})
