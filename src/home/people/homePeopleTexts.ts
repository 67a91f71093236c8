import { defineTexts } from '@/lib/texts'

export default defineTexts('homePeople', {
  ready: ['Готовы помочь', 'Ready to help'],
  onMap: ['На карте', 'Show on map'],
  allHelpers: ['Все помощники', 'All helpers'],
  showAll: ['Показать всех ({count})', 'Show all ({count})'],
  noHelpers: ['Нет готовых помощников с недавней активностью', 'No helpers have been active recently'],
  whoIsHere: [
    'Здесь видны пользователи, которые включили «Готов помогать», сейчас подключены или недавно были в сети.',
    'This list shows people who have switched on “Ready to help” and are online now or were recently.',
  ],
  'helpers.loadError': ['Не удалось загрузить помощников', 'The helpers could not be loaded'],
  'helpers.refreshError': [
    'Не удалось обновить помощников. Показан последний загруженный список.',
    'The helpers could not be updated. This is the last list loaded.',
  ],
  'helpers.shown': ['Показано помощников: {count}', 'Helpers shown: {count}'],
  'helpers.close': ['Закрыть список помощников', 'Close the list of helpers'],

  online: ['онлайн', 'online'],
  recentlyOffline: ['Недавно офлайн', 'Recently online'],
  helps: ['Помощей: {count}', 'Helped: {count}'],
  write: ['Написать', 'Message'],
  writeTo: ['Написать: {name}', 'Message {name}'],
  call: ['Звонок', 'Call'],
  callTo: ['Звонок: {name}', 'Call {name}'],
  askForHelp: ['Помощь', 'Ask for help'],

  profile: ['Профиль помощника', 'Helper’s profile'],
  'profile.close': ['Закрыть карточку помощника', 'Close the helper’s card'],
  'profile.open': ['Открыть полный профиль →', 'Open the full profile →'],
  car: ['Автомобиль', 'Car'],
  skills: ['Навыки', 'Skills'],
  'skill.tire_change': ['Замена колеса', 'Wheel change'],
  'skill.battery_jump': ['Прикуривание', 'Jump-starting'],
  'skill.fuel_delivery': ['Доставка топлива', 'Fuel delivery'],
  'skill.towing': ['Буксировка', 'Towing'],
  'skill.minor_repair': ['Мелкий ремонт', 'Minor repairs'],
  'skill.locksmith': ['Вскрытие авто', 'Opening a locked car'],

  allUsers: ['Все пользователи', 'All members'],
  'users.shown': ['Показано пользователей: {count}', 'Members shown: {count}'],
  'users.close': ['Закрыть список пользователей', 'Close the list of members'],
  'users.none': ['Нет доступных пользователей', 'No members to show'],
  'users.loadError': [
    'Не удалось загрузить пользователей. Попробуйте ещё раз.',
    'The members could not be loaded. Please try again.',
  ],
  'users.more': ['Показать ещё', 'Show more'],
  'users.limit': [
    'Достигнут предел просмотра списка. Список может быть неполным.',
    'The list ends here. There may be more members.',
  ],
  loading: ['Загрузка...', 'Loading…'],
})
