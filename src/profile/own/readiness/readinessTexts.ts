import { defineTexts } from '@/lib/texts'

export default defineTexts('profile', {
  readyNote: ['Радиус помощи: {km} км', 'Within {km} km'],
  notReadyNote: [
    'Включите, чтобы водители рядом видели вас на карте',
    'Switch it on so that drivers nearby see you on the map',
  ],
  trackingFailed: [
    'Не удалось включить геолокацию. Попробуйте ещё раз.',
    'Your location could not be switched on. Please try again.',
  ],
  saveFailed: [
    'Не удалось изменить готовность. Попробуйте ещё раз.',
    'Your readiness could not be changed. Please try again.',
  ],
})
