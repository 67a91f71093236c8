import { defineTexts } from '@/lib/texts'

/** What the service has noted of itself. */
export default defineTexts('adminLogs', {
  title: ['Системные журналы', 'System logs'],
  'action.apply': ['Найти', 'Search'],
  'action.reset': ['Сбросить фильтры', 'Reset the filters'],
  'action.cleanup': ['Настроить очистку', 'Set up a clean-up'],
  'hero.eyebrow': ['Журнал сервера', 'Server log'],
  'hero.title': ['Что происходило на сервере', 'What has happened on the server'],
  'hero.description': [
    'Все отметки сервера о своей работе, новые сверху.',
    'All that the server has noted of its work, newest first.',
  ],
  'stats.label': ['Показанный журнал', 'The log as shown'],
  'stats.total': ['записей найдено', 'entries found'],
  'stats.page': ['страница', 'page'],

  'category.all': ['Все категории', 'All categories'],
  'category.system': ['Система', 'System'],
  'category.errors': ['Ошибки', 'Errors'],
  'category.requests': ['Запросы по протоколу HTTP', 'HTTP requests'],
  'category.auth': ['Авторизация', 'Sign-ins'],
  'category.database': ['База данных', 'Database'],
  'category.websocket': ['Соединения WebSocket', 'WebSocket connections'],
  'category.security': ['Безопасность', 'Security'],
  'level.all': ['Все уровни', 'All levels'],
  'level.error': ['Ошибка · ERROR', 'Error · ERROR'],
  'level.warn': ['Предупреждение · WARN', 'Warning · WARN'],
  'level.info': ['Информация · INFO', 'Information · INFO'],
  'level.debug': ['Отладка · DEBUG', 'Debugging · DEBUG'],
  'level.unknown': ['Неизвестный уровень', 'Unknown level'],

  'filters.label': ['Фильтры журнала', 'Filters of the log'],
  'filters.category': ['Категория', 'Category'],
  'filters.level': ['Уровень', 'Level'],
  'filters.search': ['Поиск по журналу', 'Search the log'],
  'filters.searchPlaceholder': ['Слова из записи', 'Words of an entry'],

  'list.title': ['Записи', 'Entries'],
  'state.loading': ['Загружаем журнал', 'Loading the log'],
  'state.loadingHint': [
    'Проверяем выбранную категорию и границы страницы.',
    'Checking the chosen category and the limits of the page.',
  ],
  'state.errorTitle': ['Не удалось загрузить журнал', 'The log could not be loaded'],
  'state.loadError': ['Не удалось загрузить системный журнал', 'The system log could not be loaded'],
  'state.refreshFailed': ['Свежий снимок недоступен', 'No fresh copy is available'],
  'state.stale': [
    'Ниже остаётся предыдущий подтверждённый список. Он может быть неактуален.',
    'Below is the last confirmed list. It may be out of date.',
  ],
  'state.windowTitle': ['Показано доступное окно журнала', 'This is the part of the log that can be read'],
  'state.windowHint': [
    'Очень крупный файл читается с конца. Более старая история должна храниться во внешней системе логов.',
    'A very large file is read from its end. Older history has to be kept in an external log system.',
  ],
  'state.emptyTitle': ['Записей не найдено', 'No entries found'],
  'state.emptyHint': [
    'Сервер подтвердил пустой результат. Измените категорию, уровень или строку поиска.',
    'The server has confirmed that there are none. Change the category, the level or the search.',
  ],

  'log.source': ['Файл: {source}', 'File: {source}'],
  'log.details': ['Структурированные данные', 'Structured data'],
  'log.whole': ['Показать целиком', 'Show all of it'],
  'log.beginning': ['Свернуть', 'Show less'],
  'value.noDate': ['Дата неизвестна', 'Unknown date'],
  'value.emptyMessage': ['Сообщение отсутствует', 'There is no message'],

  'dialog.eyebrow': ['Необратимое действие', 'This can’t be undone'],
  'dialog.title': ['Удалить устаревшие записи?', 'Delete old entries?'],
  'dialog.description': [
    'Будут удалены записи старше {days} дней в категории «{category}». Новые события останутся.',
    'Entries older than {days} days in the category “{category}” will be deleted. Newer events stay.',
  ],
  'dialog.wholeCategory': [
    'Поиск и уровень здесь не учитываются.',
    'The search and the level don’t matter here.',
  ],
  'dialog.confirm': ['Удалить устаревшие', 'Delete old entries'],
  'dialog.pending': ['Очищаем…', 'Cleaning up…'],
  'dialog.daysLabel': ['Срок хранения в днях', 'Days to keep'],
  'dialog.daysPlaceholder': ['От 1 до 3650', 'From 1 to 3650'],
  'dialog.daysHint': [
    'Допустимо целое число от 1 до 3650. Нулевой срок запрещён.',
    'A whole number from 1 to 3650. Zero isn’t allowed.',
  ],
  'dialog.invalidDays': [
    'Укажите целое число дней от 1 до 3650.',
    'Enter a whole number of days from 1 to 3650.',
  ],
  'operation.cleanupFailed': [
    'Не удалось очистить системный журнал',
    'The system log could not be cleaned up',
  ],
  'operation.cleanupUnclear': [
    'Сервер не подтвердил очистку: она могла пройти. Её можно повторить: новые записи останутся.',
    'The server has not confirmed the clean-up; it may have been done. You can repeat it: newer entries stay.',
  ],
  'operation.cleanupSuccess': ['Удалено устаревших записей: {count}', 'Old entries deleted: {count}'],
})
