import { defineTexts } from '@/lib/texts'

export default defineTexts('map.helper.popup', {
  markerOnline: ['Помощник {name}, онлайн', 'Helper {name}, online'],
  markerOffline: ['Помощник {name}, офлайн', 'Helper {name}, offline'],
  online: ['Онлайн', 'Online'],
  offline: ['Офлайн', 'Offline'],
  updated: ['Обновлено: {time}', 'Updated: {time}'],
  now: ['сейчас', 'now'],
  justNow: ['только что', 'just now'],
  minutesAgo: ['{count} мин назад', '{count} min ago'],
  hoursAgo: ['{count} ч назад', '{count} h ago'],
  daysAgo: ['{count} дн назад', '{count} d ago'],
  speed: ['скорость', 'speed'],
  signal: ['сигнал', 'signal'],
  signalWithin: ['сигнал, {accuracy}', 'signal, {accuracy}'],
  metersUnit: ['м', 'm'],
  kilometersUnit: ['км', 'km'],
  source: ['Источник: {source}', 'Source: {source}'],
  car: ['Машина: {car}', 'Car: {car}'],
  sedan: ['седан', 'saloon'],
  suv: ['внедорожник', 'SUV'],
  truck: ['грузовик', 'lorry'],
  van: ['фургон', 'van'],
  motorcycle: ['мотоцикл', 'motorcycle'],
  approximate: ['Примерное местоположение по Wi-Fi', 'Approximate location from Wi-Fi'],
  profile: ['Профиль', 'Profile'],
})

export const noticeTexts = defineTexts('map.helpers', {
  loadErrorTitle: ['Не удалось проверить помощников', 'Could not check for helpers'],
  loadErrorBody: [
    'Проверьте соединение — карта попробует обновиться автоматически.',
    'Check your connection. The map will try again automatically.',
  ],
  noneLiveTitle: [
    'Сейчас нет помощников с активной геопозицией',
    'No helpers are sharing their location right now',
  ],
  noneLiveBody: [
    'На карте видны только те, кто включил «Готов помогать» и недавно передал защищённую геопозицию.',
    'The map shows only people who have switched on “Ready to help” and recently shared their location securely.',
  ],
})
