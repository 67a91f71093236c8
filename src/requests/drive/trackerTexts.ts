import { defineTexts } from '@/lib/texts'

export default defineTexts('tracker', {
  start: ['Старт', 'Start'],
  startedAt: ['Выехал в {time}', 'Set off at {time}'],
  youAreHere: ['Вы здесь', 'You are here'],
  updatedAt: ['Обновлено {time}', 'Updated {time}'],
  justNow: ['только что', 'just now'],
  minuteAgo: ['минуту назад', 'a minute ago'],
  minutesAgo: ['{minutes} мин назад', '{minutes} min ago'],
  accuracyMeters: ['±{meters} м', '±{meters} m'],
  way: ['Помощник проехал', 'The helper’s journey'],
  // For the helper themselves
  'own.startedAt': ['Вы выехали в {time}', 'You set off at {time}'],
  'own.goal': ['Вас ждут здесь', 'They’re waiting here'],
  'own.way': ['Вы проехали', 'Your journey'],
})
