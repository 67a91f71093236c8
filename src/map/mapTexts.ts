import { defineTexts } from '@/lib/texts'

export default defineTexts('map', {
  title: ['Карта', 'Map'],
  loading: ['Карта загружается…', 'Loading the map…'],
  panelLabel: ['Панель карты', 'Map toolbar'],
  homeLabel: ['Kivrel — на главную', 'Kivrel: home page'],
  'theme.toDay': ['Включить дневной режим', 'Switch to day mode'],
  'theme.dayShort': ['Дневной режим', 'Day mode'],
  'theme.toNight': ['Включить ночной режим', 'Switch to night mode'],
  'theme.nightShort': ['Ночной режим', 'Night mode'],
  notifications: ['Уведомления', 'Notifications'],
  profile: ['Профиль', 'Profile'],

  navigator: ['Навигатор', 'Navigator'],
  navigatorLoading: ['Навигатор загружается…', 'Loading the navigator…'],
  where: ['Куда поедем?', 'Where to?'],
  navigatorWhere: ['Навигатор: куда поедем?', 'Navigator: where to?'],

  'sos.needHelp': ['Нужна помощь!', 'I need help!'],
  'sos.needHelpLabel': ['Нужна помощь! Создать заявку', 'I need help! Create a request'],
})
