import { defineTexts } from '@/lib/texts'

/** What the person’s help was worth, and the payments and calls behind it. */
export default defineTexts('profile', {
  'achievements.title': ['Мои достижения', 'My achievements'],
  'achievements.helps': ['Помощей', 'Helps'],
  'achievements.rating': ['Рейтинг', 'Rating'],
  'achievements.level': ['Уровень', 'Level'],
  share: ['Поделиться достижениями', 'Share your achievements'],
  shareTitle: ['Мой профиль Kivrel', 'My Kivrel profile'],
  shareText: [
    '🚗 Я в Kivrel!\n🏆 {level} | ⭐ {rating} | 🤝 {helps} помощей\nПрисоединяйся:',
    '🚗 I am in Kivrel!\n🏆 {level} | ⭐ {rating} | 🤝 {helps} helps\nJoin me:',
  ],

  'finance.title': ['Расчёты', 'Payments'],
  'finance.earned': ['Заработано', 'Earned'],
  'finance.spent': ['Потрачено', 'Spent'],
  'finance.avgResponse': ['Ср. отклик', 'Avg. response'],
  seconds: ['с', 's'],
  minutes: ['мин', 'min'],
  hours: ['ч', 'h'],
  recalcStats: ['Пересчитать статистику по платежам', 'Work out the totals from the payments'],
  recalcing: ['Пересчёт...', 'Working it out…'],
  recalcedTitle: ['Статистика пересчитана', 'Totals worked out'],
  recalced: ['Потрачено {spent}, заработано {earned}', 'Spent {spent}, earned {earned}'],
  recalcError: ['Не удалось пересчитать статистику', 'The totals could not be worked out'],

  'calls.historyShow': ['Показать историю звонков', 'Show the call history'],
  'calls.historyHide': ['Скрыть историю звонков', 'Hide the call history'],
  'calls.loadError': ['Не удалось загрузить историю звонков', 'The call history could not be loaded'],
  'calls.empty': ['Нет звонков.', 'No calls.'],
  'calls.outgoing': ['Исходящий →', 'Outgoing →'],
  'calls.incomingFrom': ['Входящий от', 'Incoming from'],
  'calls.connected': ['разговор состоялся', 'talked'],
  'calls.silent': ['без подтверждённого медиа', 'no sound confirmed'],
  'calls.notConnected': ['не состоялся', 'not connected'],
  'calls.inProgress': ['в процессе', 'in progress'],
  'calls.durationMinutesSeconds': ['{minutes}м {seconds}с', '{minutes}m {seconds}s'],
  'calls.durationSeconds': ['{seconds}с', '{seconds}s'],

  'payments.historyShow': ['Показать историю операций', 'Show the payments'],
  'payments.historyHide': ['Скрыть историю операций', 'Hide the payments'],
  'payments.loadError': ['Не удалось загрузить историю операций', 'The payments could not be loaded'],
  'payments.empty': ['Нет операций.', 'No payments.'],
  'payments.request': ['Заявка', 'Request'],
  'payments.payment': ['Платеж', 'Payment'],
  'payments.sbp': ['СБП', 'SBP'],
  'payments.confirmed': ['Подтверждено', 'Confirmed'],
  'payments.historySummary': [
    'Показано операций: {count}. Суммы сверены на клиенте и сервере. Полная история доступна администратору в разделе «Расчёты».',
    'Payments shown: {count}. Their amounts have been compared on both sides. The whole history is open to the administrator.',
  ],
})
