import { defineTexts } from '@/lib/texts'

export default defineTexts('adminFinance', {
  title: ['Расчёты', 'Settlements'],
  back: ['Панель управления', 'Dashboard'],

  'hero.kicker': ['Прозрачный учёт', 'Open books'],
  'hero.heading': [
    'Прямые расчёты без скрытой кассы платформы',
    'Direct settlements, no hidden platform account',
  ],
  'hero.subtitle': [
    'Kivrel фиксирует подтверждения участников, но не принимает и не переводит их деньги. Ручная сверка сохраняет только проверенный внешний номер операции.',
    'Kivrel records what both sides confirm; it neither takes nor transfers their money. Manual reconciliation only stores the verified transfer number.',
  ],
  'hero.direct': ['Напрямую между пользователями', 'Directly between users'],
  'hero.noCommission': ['Комиссия платформы 0%', '0% platform commission'],
  'hero.recordOnly': ['Режим только учёта', 'Records only'],

  'period.label': ['Период финансового отчёта', 'Financial report period'],
  'period.today': ['Сегодня', 'Today'],
  'period.week': ['Неделя', 'Week'],
  'period.month': ['Месяц', 'Month'],
  'period.all': ['Всё время', 'All time'],

  'states.loading': ['Проверяем финансовый снимок…', 'Checking the figures…'],
  'states.loadingHint': [
    'Новые значения появятся только после подтверждённого ответа сервера.',
    'New figures will appear only once the service has confirmed them.',
  ],
  'states.errorTitle': ['Финансовые данные не обновлены', 'The figures could not be refreshed'],
  'states.loadFailed': [
    'Не удалось загрузить финансовые данные. Проверьте соединение и повторите попытку.',
    'The figures could not be loaded. Check the connection and try again.',
  ],
  'states.invalidResponse': [
    'Сервер не подтвердил безопасный контракт прямых расчётов. Данные не были заменены.',
    'The service’s reply about direct settlements could not be verified. The data shown has not been replaced.',
  ],
  'states.cached': [
    'На экране оставлен последний подтверждённый снимок выбранного периода.',
    'The last confirmed figures for this period are still shown.',
  ],

  'stats.label': ['Итоги за период', 'Totals for the period'],
  'stats.volume': ['Объём подтверждённых расчётов', 'Volume of confirmed settlements'],
  'stats.volumeHint': [
    'Сумма прямых расчётов, подтверждённых участниками.',
    'The total of direct settlements confirmed by both sides.',
  ],
  'stats.commission': ['Комиссия Kivrel', 'Kivrel commission'],
  'stats.commissionHint': [
    'Платформа не удерживает комиссию и не принимает средства.',
    'The platform charges no commission and handles no money.',
  ],
  'stats.completed': ['Подтверждено', 'Confirmed'],
  'stats.completedHint': ['Расчёты с завершённой сверкой.', 'Settlements that have been reconciled.'],
  'stats.pending': ['Ожидают сверки', 'To be reconciled'],
  'stats.pendingHint': [
    'Операции, которым ещё требуется точная проверка.',
    'Transfers that still need to be checked.',
  ],

  'settlements.kicker': ['Подтверждённый реестр', 'Confirmed ledger'],
  'settlements.heading': ['Завершённые прямые расчёты', 'Completed direct settlements'],
  'settlements.subtitle': [
    'Здесь нет архивных платежей шлюзов: только расчёты текущего безопасного контракта между пользователями.',
    'No archived gateway payments here, only settlements between users under the current secure scheme.',
  ],
  'settlements.export': ['Экспорт CSV', 'Export CSV'],
  'settlements.exported': ['Экспортировано расчётов: {count}', 'Settlements exported: {count}'],
  'settlements.empty': ['За выбранный период расчётов нет', 'No settlements in this period'],
  'settlements.emptyHint': [
    'Измените период или обновите подтверждённый снимок.',
    'Change the period or refresh the figures.',
  ],
  'settlements.truncated': [
    'Показаны последние 500 расчётов. CSV содержит только видимые подтверждённые строки.',
    'The last 500 settlements are shown. The CSV file contains only the confirmed rows shown here.',
  ],

  'table.id': ['Идентификатор', 'ID'],
  'table.date': ['Дата', 'Date'],
  'table.payer': ['Плательщик', 'Payer'],
  'table.recipient': ['Получатель', 'Recipient'],
  'table.amount': ['Согласованная сумма', 'Agreed amount'],
  'table.method': ['Способ расчёта', 'Method'],
  'table.status': ['Статус', 'Status'],

  'csv.id': ['Идентификатор', 'ID'],
  'csv.date': ['Дата', 'Date'],
  'csv.payer': ['Плательщик', 'Payer'],
  'csv.recipient': ['Получатель', 'Recipient'],
  'csv.amount': ['Согласованная сумма', 'Agreed amount'],
  'csv.method': ['Способ прямого расчёта', 'Method of direct settlement'],
  'csv.status': ['Статус', 'Status'],

  'method.sbp': ['СБП', 'SBP'],
  'method.cash': ['Наличные', 'Cash'],
  'status.completed': ['Подтверждён', 'Confirmed'],
  'status.pending': ['Ожидает', 'Pending'],
  'status.failed': ['Ошибка', 'Failed'],
  'status.refunded': ['Возвращён', 'Refunded'],
  'status.unknown': ['Неизвестный статус', 'Unknown status'],
  'value.unknown': ['Не указано', 'Not given'],

  'pending.kicker': ['Требует внимания', 'Needs attention'],
  'pending.heading': ['Ожидающие ручной сверки', 'Awaiting manual reconciliation'],
  'pending.subtitle': [
    'Администратор может записать внешний номер только после подтверждения обоих участников. Это действие не переводит деньги.',
    'An administrator can record a transfer number only after both sides have confirmed. This doesn’t move any money.',
  ],
  'pending.show': ['К сверке', 'Reconcile'],
  'pending.recipient': ['Получатель', 'Recipient'],
  'pending.amount': ['Сумма', 'Amount'],
  'pending.method': ['Метод', 'Method'],
  'pending.confirmations': ['Подтверждения', 'Confirmations'],
  'pending.created': ['Создан', 'Created'],
  'pending.action': ['Действие', 'Action'],
  'pending.payer': ['Плательщик', 'Payer'],
  'pending.receiver': ['Получатель', 'Recipient'],
  'pending.yes': ['да', 'yes'],
  'pending.no': ['нет', 'no'],
  'pending.reconcile': ['Проверить и записать', 'Check and record'],
  'pending.waiting': ['Ожидаются оба подтверждения', 'Waiting for both confirmations'],
  'pending.partial': [
    'Здесь только расчёты выбранного периода. Более ранние ищите в периоде «Всё время».',
    'Only settlements from the chosen period are shown. Look for earlier ones under “All time”.',
  ],
  'pending.empty': ['Ручная сверка не требуется', 'Nothing to reconcile manually'],
  'pending.emptyPeriod': ['За этот период сверять нечего', 'Nothing to reconcile in this period'],
  'pending.emptyHint': [
    'Нет операций, готовых к точному подтверждению администратором.',
    'No transfers are ready for an administrator to confirm.',
  ],

  'dialog.eyebrow': ['Точная ручная сверка', 'Manual reconciliation'],
  'dialog.title': ['Записать внешний номер операции?', 'Record the transfer number?'],
  'dialog.description': [
    'Проверьте прямой расчёт {amount} для получателя {name}. Kivrel сохранит номер операции, но не выполнит денежный перевод.',
    'Check the direct settlement of {amount} for {name}. Kivrel will store the transfer number but won’t move any money.',
  ],
  'dialog.confirm': ['Записать сверку', 'Record'],
  'dialog.pending': ['Сохраняем…', 'Saving…'],
  'dialog.referenceLabel': ['Номер операции банка или СБП', 'Transfer number from the bank or SBP'],
  'dialog.referencePlaceholder': ['Например, SBP-2026-1042', 'For example, SBP-2026-1042'],
  'dialog.referenceHint': [
    'От 4 до 100 букв, цифр, пробелов или символов . _ - /',
    '4 to 100 letters, digits, spaces or the characters . _ - /',
  ],
  'dialog.referenceInvalid': [
    'Введите допустимый номер операции длиной от 4 до 100 символов.',
    'Enter a valid transfer number of 4 to 100 characters.',
  ],
  'dialog.failed': [
    'Сервер не подтвердил ручную сверку. Проверьте запись и повторите попытку.',
    'The service did not confirm the reconciliation. Check the record and try again.',
  ],
  'dialog.recordedBefore': [
    'Сверка уже записана. Если её записали не вы, ваш номер не сохранён.',
    'The reconciliation has already been recorded. If someone else recorded it, your number was not saved.',
  ],
  'dialog.unclear': [
    'Ответ сервера потерян: сверка могла уже записаться. Проверьте, есть ли расчёт среди завершённых, и только потом повторяйте.',
    'The service’s reply was lost: the reconciliation may have been recorded. Check whether the settlement is among the completed ones before you try again.',
  ],
  'dialog.success': ['Ручная сверка подтверждена и записана', 'The reconciliation is confirmed and recorded'],
})
