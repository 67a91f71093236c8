import { defineTexts } from '@/lib/texts'

export default defineTexts('map.helper.popup', {
  defaultName: ['Помощник', 'Helper'],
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
  kmh: ['км/ч', 'km/h'],
  speed: ['скорость', 'speed'],
  signal: ['сигнал', 'signal'],
  signalWithin: ['сигнал, {accuracy}', 'signal, {accuracy}'],
  metersUnit: ['м', 'm'],
  kilometersUnit: ['км', 'km'],
  source: ['Источник: {source}', 'Source: {source}'],
  approximate: ['Примерное местоположение по Wi-Fi', 'Approximate position by Wi-Fi'],
  profile: ['Профиль', 'Profile'],
})
