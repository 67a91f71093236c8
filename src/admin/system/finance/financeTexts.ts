import { defineTexts } from '@/lib/texts'

export default defineTexts('adminFinance', {
  title: ['Расчёты', 'Settlements'],
  back: ['Панель управления', 'Dashboard'],

  'hero.kicker': ['Прозрачный учёт', 'Open books'],
  'hero.heading': [
    'Прямые расчёты без скрытой кассы платформы',
    'Direct settlements, no hidden till of the platform',
  ],
  'hero.subtitle': [
    'Kivrel фиксирует подтверждения участников, но не принимает и не переводит их деньги. Ручная сверка сохраняет только проверенный внешний номер операции.',
    'Kivrel records what both sides confirm; it neither takes nor transfers their money. A manual reconciliation only stores the checked number of the transfer.',
  ],
  'hero.direct': ['Напрямую между пользователями', 'Directly between users'],
  'hero.noCommission': ['Комиссия платформы 0%', 'Platform commission 0%'],
  'hero.recordOnly': ['Режим только учёта', 'Records only'],

  'period.label': ['Период финансового отчёта', 'Period of the financial report'],
  'period.today': ['Сегодня', 'Today'],
  'period.week': ['Неделя', 'Week'],
  'period.month': ['Месяц', 'Month'],
  'period.all': ['Всё время', 'All time'],

  'states.loading': ['Проверяем финансовый снимок…', 'Checking the figures…'],
  'states.loadingHint': [
    'Новые значения появятся только после подтверждённого ответа сервера.',
    'New values appear only once the service has confirmed them.',
  ],
  'states.errorTitle': ['Финансовые данные не обновлены', 'The figures were not updated'],
  'states.loadFailed': [
    'Не удалось загрузить финансовые данные. Проверьте соединение и повторите попытку.',
    'The figures could not be loaded. Check the connection and try again.',
  ],
  'states.invalidResponse': [
    'Сервер не подтвердил безопасный контракт прямых расчётов. Данные не были заменены.',
    'The service did not confirm the safe contract of direct settlements. The data was not replaced.',
  ],
  'states.cached': [
    'На экране оставлен последний подтверждённый снимок выбранного периода.',
    'The last confirmed figures of this period are still shown.',
  ],

  'stats.label': ['Итоги за период', 'Totals of the period'],
  'stats.volume': ['Объём подтверждённых расчётов', 'Volume of confirmed settlements'],
  'stats.volumeHint': [
    'Сумма прямых расчётов, подтверждённых участниками.',
    'What both sides have confirmed, added up.',
  ],
  'stats.commission': ['Комиссия Kivrel', 'Kivrel commission'],
  'stats.commissionHint': [
    'Платформа не удерживает комиссию и не принимает средства.',
    'The platform keeps no commission and takes no money.',
  ],
  'stats.completed': ['Подтверждено', 'Confirmed'],
  'stats.completedHint': ['Расчёты с завершённой сверкой.', 'Settlements that are reconciled.'],
  'stats.pending': ['Ожидают сверки', 'To be reconciled'],
  'stats.pendingHint': [
    'Операции, которым ещё требуется точная проверка.',
    'Transfers that still need an exact check.',
  ],

  'settlements.kicker': ['Подтверждённый реестр', 'Confirmed ledger'],
  'settlements.heading': ['Завершённые прямые расчёты', 'Completed direct settlements'],
  'settlements.subtitle': [
    'Здесь нет архивных платежей шлюзов: только расчёты текущего безопасного контракта между пользователями.',
    'No old gateway payments here: only settlements between users under the present safe contract.',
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
    'The last 500 settlements are shown. The CSV holds only the confirmed rows in sight.',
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
  'pending.heading': ['Ожидающие ручной сверки', 'To be reconciled by hand'],
  'pending.subtitle': [
    'Администратор может записать внешний номер только после подтверждения обоих участников. Это действие не переводит деньги.',
    'The number of a transfer can be recorded only once both sides have confirmed it. This moves no money.',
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
    'Only settlements of the chosen period. Look for earlier ones under “All time”.',
  ],
  'pending.empty': ['Ручная сверка не требуется', 'Nothing to reconcile by hand'],
  'pending.emptyPeriod': ['За этот период сверять нечего', 'Nothing to reconcile in this period'],
  'pending.emptyHint': [
    'Нет операций, готовых к точному подтверждению администратором.',
    'No transfer is ready to be confirmed by an administrator.',
  ],

  'dialog.eyebrow': ['Точная ручная сверка', 'Exact manual reconciliation'],
  'dialog.title': ['Записать внешний номер операции?', 'Record the number of the transfer?'],
  'dialog.description': [
    'Проверьте прямой расчёт {amount} для получателя {name}. Kivrel сохранит номер операции, но не выполнит денежный перевод.',
    'Check the direct settlement of {amount} for {name}. Kivrel stores the number of the transfer and moves no money.',
  ],
  'dialog.confirm': ['Записать сверку', 'Record'],
  'dialog.pending': ['Сохраняем…', 'Saving…'],
  'dialog.referenceLabel': ['Номер операции банка или СБП', 'Number of the transfer, from the bank or SBP'],
  'dialog.referencePlaceholder': ['Например, SBP-2026-1042', 'For example, SBP-2026-1042'],
  'dialog.referenceHint': [
    'От 4 до 100 букв, цифр, пробелов или символов . _ - /',
    '4 to 100 letters, digits, blanks or the signs . _ - /',
  ],
  'dialog.referenceInvalid': [
    'Введите допустимый номер операции длиной от 4 до 100 символов.',
    'Enter a valid number of 4 to 100 characters.',
  ],
  'dialog.failed': [
    'Сервер не подтвердил ручную сверку. Проверьте запись и повторите попытку.',
    'The service did not confirm the reconciliation. Check the record and try again.',
  ],
  'dialog.recordedBefore': [
    'Сверка уже записана. Если её записали не вы, ваш номер не сохранён.',
    'The reconciliation is already recorded. If it wasn’t you who recorded it, your number was not saved.',
  ],
  'dialog.unclear': [
    'Ответ сервера потерян: сверка могла уже записаться. Проверьте, есть ли расчёт среди завершённых, и только потом повторяйте.',
    'The reply was lost: the reconciliation may have been recorded. See whether the settlement is among the completed ones before you try again.',
  ],
  'dialog.success': ['Ручная сверка подтверждена и записана', 'The reconciliation is confirmed and recorded'],
})
