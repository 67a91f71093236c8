import { defineTexts } from '@/lib/texts'

/** What the person’s help was worth, and the payments and calls behind it. */
export default defineTexts('profile', {
  'achievements.title': ['Мои достижения', 'My achievements'],
  'achievements.helps': ['Помощей', 'Helped'],
  'achievements.rating': ['Рейтинг ⭐', 'Rating ⭐'],
  'achievements.level': ['Уровень', 'Level'],
  share: ['Поделиться достижениями', 'Share your achievements'],
  shareTitle: ['Мой профиль Kivrel', 'My Kivrel profile'],
  shareText: [
    '🚗 Я в Kivrel!\n🏆 {level} | ⭐ {rating} | 🤝 {helps} помощей\nПрисоединяйся:',
    '🚗 I’m on Kivrel!\n🏆 {level} | ⭐ {rating} | 🤝 Drivers helped: {helps}\nJoin me:',
  ],

  'finance.title': ['Расчёты', 'Payments'],
  'finance.earned': ['Заработано', 'Earned'],
  'finance.spent': ['Потрачено', 'Spent'],
  'finance.helps': ['Помощей', 'Helped'],
  'finance.avgResponse': ['Ср. отклик', 'Response'],
  recalcStats: ['Пересчитать статистику по платежам', 'Recalculate the totals from payments'],
  recalcing: ['Пересчёт...', 'Recalculating…'],
  recalcedTitle: ['Статистика пересчитана', 'Totals recalculated'],
  recalced: ['Потрачено {spent}, заработано {earned}', 'Spent {spent}, earned {earned}'],
  recalcError: ['Не удалось пересчитать статистику', 'The totals could not be recalculated'],

  'calls.historyShow': ['Показать историю звонков', 'Show call history'],
  'calls.historyHide': ['Скрыть историю звонков', 'Hide call history'],
  'calls.loadError': ['Не удалось загрузить историю звонков', 'The call history could not be loaded'],
  'calls.empty': ['Нет звонков.', 'No calls.'],
  'calls.outgoing': ['Исходящий →', 'Outgoing →'],
  'calls.incomingFrom': ['Входящий от', 'Incoming from'],
  'calls.connected': ['разговор состоялся', 'connected'],
  'calls.silent': ['без подтверждённого медиа', 'no sound confirmed'],
  'calls.notConnected': ['не состоялся', 'not connected'],
  'calls.inProgress': ['в процессе', 'in progress'],
  'calls.durationMinutesSeconds': ['{minutes}м {seconds}с', '{minutes}m {seconds}s'],
  'calls.durationSeconds': ['{seconds}с', '{seconds}s'],

  'payments.historyShow': ['Показать историю операций', 'Show payment history'],
  'payments.historyHide': ['Скрыть историю операций', 'Hide payment history'],
  'payments.loadError': ['Не удалось загрузить историю операций', 'The payments could not be loaded'],
  'payments.empty': ['Нет операций.', 'No payments.'],
  'payments.request': ['Заявка', 'Request'],
  'payments.payment': ['Платеж', 'Payment'],
  'payments.sbp': ['СБП', 'SBP'],
  'payments.confirmed': ['Подтверждено', 'Confirmed'],
  'payments.historySummary': [
    'Показано операций: {count}. Суммы сверены на клиенте и сервере. Полная история доступна администратору в разделе «Расчёты».',
    'Payments shown: {count}. The amounts match on the device and the server. An administrator can see the full history.',
  ],
})
