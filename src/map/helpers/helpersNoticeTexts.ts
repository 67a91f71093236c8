import { defineTexts } from '@/lib/texts'

export default defineTexts('map.helpers', {
  loadErrorTitle: ['Не удалось проверить помощников', 'Could not look for helpers'],
  loadErrorBody: [
    'Проверьте соединение — карта попробует обновиться автоматически.',
    'Check your connection. The map will try again by itself.',
  ],
  noneLiveTitle: [
    'Сейчас нет помощников с активной геопозицией',
    'No helpers share their position right now',
  ],
  noneLiveBody: [
    'На карте видны только те, кто включил «Готов помогать» и недавно передал защищённую геопозицию.',
    'The map shows only those who are ready to help and have lately shared a protected position.',
  ],
})
