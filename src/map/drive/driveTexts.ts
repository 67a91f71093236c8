import { defineTexts } from '@/lib/texts'

export default defineTexts('map.drive', {
  coming: ['Едет к вам', 'On the way to you'],
  silentSince: ['Нет сигнала с {time}', 'No signal since {time}'],
  markerTitle: ['{name}: {state}', '{name}: {state}'],
  profile: ['Профиль', 'Profile'],
  call: ['Звонок', 'Call'],
  chat: ['Чат', 'Chat'],
  minutes: ['осталось', 'to go'],
  distance: ['до места', 'away'],
})
