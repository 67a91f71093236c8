import { defineTexts } from '@/lib/texts'

export default defineTexts('map', {
  title: ['Карта', 'Map'],
  loading: ['Карта загружается…', 'The map is on its way…'],
  panelLabel: ['Панель карты', 'Map bar'],
  homeLabel: ['Kivrel — на главную', 'Kivrel: home page'],
  'theme.toDay': ['Включить дневной режим', 'Switch to the day mode'],
  'theme.dayShort': ['Дневной режим', 'Day mode'],
  'theme.toNight': ['Включить ночной режим', 'Switch to the night mode'],
  'theme.nightShort': ['Ночной режим', 'Night mode'],
  notifications: ['Уведомления', 'Notifications'],
  profile: ['Профиль', 'Profile'],

  navigator: ['Навигатор', 'Navigator'],
  navigatorLoading: ['Навигатор загружается…', 'The navigator is on its way…'],
  where: ['Куда поедем?', 'Where to?'],
  navigatorWhere: ['Навигатор: куда поедем?', 'Navigator: where to?'],

  'sos.needHelp': ['Нужна помощь!', 'I need help!'],
  'sos.needHelpLabel': ['Нужна помощь! Создать заявку', 'I need help! Create a request'],
})
