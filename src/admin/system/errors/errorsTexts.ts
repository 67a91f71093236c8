import { defineTexts } from '@/lib/texts'

export default defineTexts('adminErrors', {
  title: ['Журнал ошибок', 'Error log'],
  'hero.eyebrow': ['Диагностика приложения', 'Application diagnostics'],
  'hero.title': ['Что сломалось у людей', 'What has broken for people'],
  'hero.description': [
    'Одинаковые ошибки собраны в одну запись. Пароли, токены и ключи скрыты.',
    'Errors that are alike form one record. Passwords, tokens and keys are hidden.',
  ],
  'snapshot.label': ['Снимок сформирован', 'As of'],

  'stats.label': ['Сводка журнала ошибок', 'Summary of the error log'],
  'stats.loadingTitle': ['Загружаем сводку', 'Loading the summary'],
  'stats.loadingDescription': [
    'Проверяем согласованные счётчики на сервере.',
    'Checking with the service that its counts agree.',
  ],
  'stats.total': ['всего', 'in all'],
  'stats.unresolved': ['не исправлено', 'not fixed'],
  'stats.recent24Hours': ['за 24 часа', 'in 24 hours'],
  'stats.resolved': ['исправлено', 'fixed'],
  'stats.errorTitle': ['Сводка недоступна', 'The summary is unavailable'],
  'state.statsStaleTitle': ['Показана предыдущая сводка', 'This is the previous summary'],

  'filters.label': ['Фильтры журнала ошибок', 'Filters of the error log'],
  'filters.level': ['Уровень', 'Level'],
  'filters.source': ['Источник', 'Source'],
  'filters.status': ['Статус', 'Status'],
  'filters.allLevels': ['Все уровни', 'All levels'],
  'filters.allSources': ['Все источники', 'All sources'],
  'filters.allStatuses': ['Все статусы', 'All statuses'],
  'action.apply': ['Применить', 'Apply'],
  'action.reset': ['Сбросить', 'Reset'],

  'level.error': ['Ошибка', 'Error'],
  'level.warning': ['Предупреждение', 'Warning'],
  'level.info': ['Сведения', 'Information'],
  'level.debug': ['Отладка', 'Debugging'],
  'source.frontend': ['Клиент', 'Client'],
  'source.android': ['Сбой Android-приложения', 'Crash of the Android app'],
  'source.csp': ['Политика безопасности (CSP)', 'Security policy (CSP)'],
  'status.unresolved': ['Не исправлена', 'Not fixed'],
  'status.resolved': ['Исправлена', 'Fixed'],
  'status.recurred': ['Повторилась', 'Back again'],
  'value.notProvided': ['Не указано', 'Not given'],
  'value.noMessage': ['Ошибка без текста', 'An error without a text'],

  'list.title': ['Ошибки', 'Errors'],
  'column.error': ['Ошибка', 'Error'],
  'card.source': ['Источник', 'Source'],
  'card.occurrences': ['Повторений: {count}', 'Times: {count}'],
  'card.lastOccurred': ['Последний раз', 'Last time'],
  'state.loadingTitle': ['Загружаем журнал ошибок', 'Loading the error log'],
  'state.loadingDescription': [
    'Проверяем страницу и её диагностический контракт.',
    'Checking that the page is complete and makes sense.',
  ],
  'state.listStaleTitle': ['Показан предыдущий список', 'This is the previous list'],
  'state.errorTitle': ['Журнал недоступен', 'The log is unavailable'],
  'state.emptyTitle': ['По этим фильтрам ошибок нет', 'No errors match these filters'],
  'state.emptyDescription': [
    'Измените фильтры или обновите журнал позже.',
    'Change the filters, or refresh the log later.',
  ],

  'details.eyebrow': ['Запись №{id}', 'Record no. {id}'],
  'details.title': ['Подробности ошибки', 'Details of the error'],
  'details.message': ['Сообщение', 'Message'],
  'details.source': ['Источник', 'Source'],
  'details.category': ['Категория', 'Category'],
  'details.firstOccurred': ['Первый раз', 'First time'],
  'details.lastOccurred': ['Последний раз', 'Last time'],
  'details.occurrences': ['Повторений', 'Times'],
  'details.resolvedAt': ['Отмечена исправленной', 'Marked as fixed'],
  'details.resolvedNote': ['Служебная отметка', 'Service note'],
  'details.stack': ['Стек вызовов', 'Stack trace'],

  'action.resolve': ['Отметить исправленной', 'Mark as fixed'],
  'action.resolveNamed': ['Отметить исправленной запись №{id}', 'Mark record no. {id} as fixed'],
  'dialog.eyebrow': ['Контролируемое действие', 'A step that is checked'],
  'dialog.title': ['Подтвердите исправление', 'Confirm the fix'],
  'dialog.description': [
    'Запись №{id} «{message}» будет необратимо отмечена исправленной. Исходное диагностическое событие останется в журнале.',
    'Record no. {id}, “{message}”, will be marked as fixed for good. What was reported stays in the log.',
  ],
  'dialog.confirm': ['Отметить исправленной', 'Mark as fixed'],
  'dialog.pending': ['Сохраняем…', 'Saving…'],
  'dialog.acknowledge': [
    'Я проверил запись и подтверждаю, что ошибка действительно исправлена.',
    'I have checked the record and confirm that the error is really fixed.',
  ],
  'dialog.unclear': [
    'Сервер не подтвердил отметку. Посмотрите статус записи в журнале, прежде чем повторять.',
    'The service hasn’t confirmed the mark. Look at the status of the record in the log before you try again.',
  ],
  'dialog.outdated': [
    'Ничего не отправлено: запись уже отмечена исправленной.',
    'Nothing was sent: the record is marked as fixed already.',
  ],
  'notice.resolved': ['Ошибка отмечена исправленной', 'The error is marked as fixed'],

  'error.invalidResponse': [
    'Сервер вернул неподтверждённый формат данных. Текущий снимок не изменён.',
    'What the service has sent could not be confirmed. Nothing here has changed.',
  ],
  'error.forbidden': [
    'У этой учётной записи нет доступа к журналу ошибок.',
    'This account has no access to the error log.',
  ],
  'error.notFound': [
    'Запись уже удалена или недоступна. Обновите журнал.',
    'The record is deleted or unavailable. Refresh the log.',
  ],
  'error.conflict': [
    'Запись уже была отмечена исправленной. Обновите журнал.',
    'The record had been marked as fixed before. Refresh the log.',
  ],
  'error.invalidRequest': [
    'Фильтры или параметры страницы недопустимы.',
    'The filters or the page can’t be asked for.',
  ],
  'error.rateLimited': [
    'Слишком много запросов. Повторите позже.',
    'Too many requests. Please try again later.',
  ],
  'error.server': [
    'Сервис журнала ошибок временно недоступен.',
    'The error log is unavailable at the moment.',
  ],
  'error.network': [
    'Нет связи с сервером. Проверьте подключение и повторите.',
    'The server can’t be reached. Check the connection and try again.',
  ],
  'error.generic': [
    'Не удалось выполнить операцию с журналом ошибок.',
    'This could not be done with the error log.',
  ],
})
