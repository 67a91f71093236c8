import { defineTexts } from '@/lib/texts'

export default defineTexts('homePeople', {
  ready: ['Готовы помочь', 'Ready to help'],
  onMap: ['На карте', 'On the map'],
  allHelpers: ['Все помощники', 'All helpers'],
  showAll: ['Показать всех ({count})', 'Show all ({count})'],
  noHelpers: [
    'Нет готовых помощников с недавней активностью',
    'Nobody who is ready to help has been here lately',
  ],
  whoIsHere: [
    'Здесь видны пользователи, которые включили «Готов помогать», сейчас подключены или недавно были в сети.',
    'Here you see everybody who has switched on “Ready to help” and is online, or was a moment ago.',
  ],
  'helpers.loadError': ['Не удалось загрузить помощников', 'The helpers could not be loaded'],
  'helpers.refreshError': [
    'Не удалось обновить помощников. Показан последний загруженный список.',
    'The helpers could not be updated. You see the list that was loaded last.',
  ],
  'helpers.shown': ['Показано помощников: {count}', 'Helpers shown: {count}'],
  'helpers.close': ['Закрыть список помощников', 'Close the list of helpers'],

  online: ['онлайн', 'online'],
  recentlyOffline: ['Недавно офлайн', 'Was online a moment ago'],
  helps: ['Помощей: {count}', 'Times helped: {count}'],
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
  'skill.tire_change': ['Замена колеса', 'Changing a wheel'],
  'skill.battery_jump': ['Прикуривание', 'Jump-starting'],
  'skill.fuel_delivery': ['Доставка топлива', 'Bringing fuel'],
  'skill.towing': ['Буксировка', 'Towing'],
  'skill.minor_repair': ['Мелкий ремонт', 'Small repairs'],
  'skill.locksmith': ['Вскрытие авто', 'Opening a locked car'],

  allUsers: ['Все пользователи', 'All members'],
  'users.shown': ['Показано пользователей: {count}', 'Members shown: {count}'],
  'users.close': ['Закрыть список пользователей', 'Close the list of members'],
  'users.none': ['Нет доступных пользователей', 'There is nobody to show'],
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
