import { defineTexts } from '@/lib/texts'

export const favoriteTexts = defineTexts('favorites', {
  title: ['Избранные места', 'Favourite places'],
  home: ['Дом', 'Home'],
  work: ['Работа', 'Work'],
  tapToAdd: ['Нажмите, чтобы добавить', 'Press to add'],
  edit: ['Изменить', 'Edit'],
  add: ['Добавить', 'Add'],
  emptyHint: [
    'Добавьте дачу, гараж или шиномонтаж, и путь туда будет в двух нажатиях.',
    'Add a garage, a workshop or friends, and the way there is two presses away.',
  ],
  delete: ['Удалить', 'Delete'],
  editPlace: ['Изменить место', 'Edit the place'],
  addPlace: ['Добавить место', 'Add a place'],
  name: ['Название', 'Name'],
  namePlaceholder: ['Например: Спортзал', 'For example: Gym'],
  nameMissing: ['Напишите название', 'Write a name'],
  icon: ['Иконка', 'Icon'],
  location: ['Местоположение', 'Location'],
  pickOnMap: ['Выбрать на карте', 'Choose on the map'],
  pickOnMapHint: ['Выберите точку на карте', 'Choose a point on the map'],
  forPlace: ['чтобы сохранить место', 'to save the place'],
  save: ['Сохранить', 'Save'],
  notSaved: [
    'Место не сохранено: на устройстве не осталось места.',
    'The place was not saved: the device has no room left.',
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
  emptyHint: ['Построенные маршруты будут сохраняться здесь', 'Your routes will be kept here'],
  delete: ['Удалить', 'Delete'],
  clearLabel: ['Очистить историю', 'Clear the history'],
  clearQuestion: ['Очистить историю?', 'Clear the history?'],
  clearWarning: ['Все сохранённые маршруты будут удалены.', 'All saved routes will be deleted.'],
  clear: ['Очистить', 'Clear'],
  today: ['Сегодня, {time}', 'Today, {time}'],
  yesterday: ['Вчера, {time}', 'Yesterday, {time}'],
})
