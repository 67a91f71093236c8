import { defineTexts } from '@/lib/texts'

export default defineTexts('adminErrors', {
  title: ['Журнал ошибок', 'Error log'],
  'hero.eyebrow': ['Диагностика приложения', 'Application diagnostics'],
  'hero.title': ['Что сломалось у людей', 'What went wrong for people'],
  'hero.description': [
    'Одинаковые ошибки собраны в одну запись. Пароли, токены и ключи скрыты.',
    'Identical errors are grouped into one record. Passwords, tokens and keys are hidden.',
  ],
  'snapshot.label': ['Снимок сформирован', 'As of'],

  'stats.label': ['Сводка журнала ошибок', 'Error log summary'],
  'stats.loadingTitle': ['Загружаем сводку', 'Loading the summary'],
  'stats.loadingDescription': [
    'Проверяем согласованные счётчики на сервере.',
    'Checking that the service’s totals add up.',
  ],
  'stats.total': ['всего', 'total'],
  'stats.unresolved': ['не исправлено', 'not fixed'],
  'stats.recent24Hours': ['за 24 часа', 'last 24 hours'],
  'stats.resolved': ['исправлено', 'fixed'],
  'stats.errorTitle': ['Сводка недоступна', 'The summary is unavailable'],
  'state.statsStaleTitle': ['Показана предыдущая сводка', 'Showing the previous summary'],

  'filters.label': ['Фильтры журнала ошибок', 'Error log filters'],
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
  'level.debug': ['Отладка', 'Debug'],
  'source.frontend': ['Клиент', 'Client'],
  'source.android': ['Сбой Android-приложения', 'Android app crash'],
  'source.csp': ['Политика безопасности (CSP)', 'Security policy (CSP)'],
  'status.unresolved': ['Не исправлена', 'Not fixed'],
  'status.resolved': ['Исправлена', 'Fixed'],
  'status.recurred': ['Повторилась', 'Recurred'],
  'value.notProvided': ['Не указано', 'Not given'],
  'value.noMessage': ['Ошибка без текста', 'Error with no message'],

  'list.title': ['Ошибки', 'Errors'],
  'column.error': ['Ошибка', 'Error'],
  'card.source': ['Источник', 'Source'],
  'card.occurrences': ['Повторений: {count}', 'Count: {count}'],
  'card.lastOccurred': ['Последний раз', 'Last seen'],
  'state.loadingTitle': ['Загружаем журнал ошибок', 'Loading the error log'],
  'state.loadingDescription': [
    'Проверяем страницу и её диагностический контракт.',
    'Checking that the page is complete and valid.',
  ],
  'state.listStaleTitle': ['Показан предыдущий список', 'Showing the previous list'],
  'state.errorTitle': ['Журнал недоступен', 'The log is unavailable'],
  'state.emptyTitle': ['По этим фильтрам ошибок нет', 'No errors match these filters'],
  'state.emptyDescription': [
    'Измените фильтры или обновите журнал позже.',
    'Change the filters, or refresh the log later.',
  ],

  'details.eyebrow': ['Запись №{id}', 'Record no. {id}'],
  'details.title': ['Подробности ошибки', 'Error details'],
  'details.message': ['Сообщение', 'Message'],
  'details.source': ['Источник', 'Source'],
  'details.category': ['Категория', 'Category'],
  'details.firstOccurred': ['Первый раз', 'First seen'],
  'details.lastOccurred': ['Последний раз', 'Last seen'],
  'details.occurrences': ['Повторений', 'Count'],
  'details.resolvedAt': ['Отмечена исправленной', 'Marked as fixed'],
  'details.resolvedNote': ['Служебная отметка', 'System note'],
  'details.stack': ['Стек вызовов', 'Stack trace'],

  'action.resolve': ['Отметить исправленной', 'Mark as fixed'],
  'action.resolveNamed': ['Отметить исправленной запись №{id}', 'Mark record no. {id} as fixed'],
  'dialog.eyebrow': ['Контролируемое действие', 'Needs confirmation'],
  'dialog.title': ['Подтвердите исправление', 'Confirm the fix'],
  'dialog.description': [
    'Запись №{id} «{message}» будет необратимо отмечена исправленной. Исходное диагностическое событие останется в журнале.',
    'Record no. {id}, “{message}”, will be permanently marked as fixed. The original report will stay in the log.',
  ],
  'dialog.confirm': ['Отметить исправленной', 'Mark as fixed'],
  'dialog.pending': ['Сохраняем…', 'Saving…'],
  'dialog.acknowledge': [
    'Я проверил запись и подтверждаю, что ошибка действительно исправлена.',
    'I have checked the record and confirm that the error really is fixed.',
  ],
  'dialog.unclear': [
    'Сервер не подтвердил отметку. Посмотрите статус записи в журнале, прежде чем повторять.',
    'The service hasn’t confirmed the change. Check the record’s status in the log before you try again.',
  ],
  'dialog.outdated': [
    'Ничего не отправлено: запись уже отмечена исправленной.',
    'Nothing was sent: the record is already marked as fixed.',
  ],
  'notice.resolved': ['Ошибка отмечена исправленной', 'Error marked as fixed'],

  'error.invalidResponse': [
    'Сервер вернул неподтверждённый формат данных. Текущий снимок не изменён.',
    'The service’s reply could not be verified. Nothing here has changed.',
  ],
  'error.forbidden': [
    'У этой учётной записи нет доступа к журналу ошибок.',
    'This account has no access to the error log.',
  ],
  'error.notFound': [
    'Запись уже удалена или недоступна. Обновите журнал.',
    'The record has been deleted or is unavailable. Refresh the log.',
  ],
  'error.conflict': [
    'Запись уже была отмечена исправленной. Обновите журнал.',
    'The record has already been marked as fixed. Refresh the log.',
  ],
  'error.invalidRequest': [
    'Фильтры или параметры страницы недопустимы.',
    'The filters or page settings aren’t valid.',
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
    'The error log action could not be completed.',
  ],
})
