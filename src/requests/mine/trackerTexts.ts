import { defineTexts } from '@/lib/texts'

export default defineTexts('tracker', {
  onTheWayToYou: ['Помощник едет к вам', 'Your helper is on the way'],
  minutes: ['мин', 'min'],
  km: ['км', 'km'],
  youAreHere: ['Вы здесь', 'You are here'],
  updatedAt: ['Обновлено {time}', 'Updated {time}'],
  justNow: ['только что', 'just now'],
  minuteAgo: ['минуту назад', 'a minute ago'],
  minutesAgo: ['{minutes} мин назад', '{minutes} min ago'],
  accuracyMeters: ['±{meters} м', '±{meters} m'],
  way: ['Помощник проехал', 'The helper’s way'],
})
