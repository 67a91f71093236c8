import { defineTexts } from '@/lib/texts'

/** What the service has noted of itself. */
export default defineTexts('adminLogs', {
  title: ['Системные журналы', 'System logs'],
  'action.apply': ['Найти', 'Search'],
  'action.reset': ['Сбросить фильтры', 'Reset filters'],
  'action.cleanup': ['Настроить очистку', 'Delete old entries'],
  'hero.eyebrow': ['Журнал сервера', 'Server log'],
  'hero.title': ['Что происходило на сервере', 'What has happened on the server'],
  'hero.description': [
    'Все отметки сервера о своей работе, новые сверху.',
    'Everything the server has logged about its work, newest first.',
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
  'level.debug': ['Отладка · DEBUG', 'Debug · DEBUG'],
  'level.unknown': ['Неизвестный уровень', 'Unknown level'],

  'filters.label': ['Фильтры журнала', 'Log filters'],
  'filters.category': ['Категория', 'Category'],
  'filters.level': ['Уровень', 'Level'],
  'filters.search': ['Поиск по журналу', 'Search the log'],
  'filters.searchPlaceholder': ['Слова из записи', 'Words in an entry'],

  'list.title': ['Записи', 'Entries'],
  'state.loading': ['Загружаем журнал', 'Loading the log'],
  'state.loadingHint': [
    'Проверяем выбранную категорию и границы страницы.',
    'Checking the selected category and page range.',
  ],
  'state.errorTitle': ['Не удалось загрузить журнал', 'The log could not be loaded'],
  'state.loadError': ['Не удалось загрузить системный журнал', 'The system log could not be loaded'],
  'state.refreshFailed': ['Свежий снимок недоступен', 'No fresh copy is available'],
  'state.stale': [
    'Ниже остаётся предыдущий подтверждённый список. Он может быть неактуален.',
    'Below is the last confirmed list. It may be out of date.',
  ],
  'state.windowTitle': ['Показано доступное окно журнала', 'Showing the part of the log that is available'],
  'state.windowHint': [
    'Очень крупный файл читается с конца. Более старая история должна храниться во внешней системе логов.',
    'Very large files are read from the end. Older history needs to be kept in an external logging system.',
  ],
  'state.emptyTitle': ['Записей не найдено', 'No entries found'],
  'state.emptyHint': [
    'Сервер подтвердил пустой результат. Измените категорию, уровень или строку поиска.',
    'The server has confirmed that there are none. Change the category, level or search.',
  ],

  'log.source': ['Файл: {source}', 'File: {source}'],
  'log.details': ['Структурированные данные', 'Structured data'],
  'log.whole': ['Показать целиком', 'Show in full'],
  'log.beginning': ['Свернуть', 'Show less'],
  'value.noDate': ['Дата неизвестна', 'Unknown date'],
  'value.emptyMessage': ['Сообщение отсутствует', 'No message'],

  'dialog.eyebrow': ['Необратимое действие', 'This can’t be undone'],
  'dialog.title': ['Удалить устаревшие записи?', 'Delete old entries?'],
  'dialog.description': [
    'Будут удалены записи старше {days} дней в категории «{category}». Новые события останутся.',
    'Entries older than {days} days in the category “{category}” will be deleted. Newer ones will be kept.',
  ],
  'dialog.wholeCategory': [
    'Поиск и уровень здесь не учитываются.',
    'The search and level filters don’t apply here.',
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
    'The server has not confirmed the clean-up, but it may have gone through. You can safely repeat it: newer entries will be kept.',
  ],
  'operation.cleanupSuccess': ['Удалено устаревших записей: {count}', 'Old entries deleted: {count}'],
})
