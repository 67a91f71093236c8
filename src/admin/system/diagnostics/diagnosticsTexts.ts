import { defineTexts } from '@/lib/texts'

/** How the service is. */
export default defineTexts('diagnostics', {
  title: ['Системная диагностика', 'System diagnostics'],
  subtitle: [
    'Состояние сервисов, геолокации и диагностических логов',
    'The state of services, location and diagnostic logs',
  ],
  'common.unknown': ['Неизвестно', 'Unknown'],
  'common.never': ['Никогда', 'Never'],

  'status.title': ['Статус системы', 'System status'],
  'status.loading': ['Получаем актуальный статус…', 'Getting the current status…'],
  'status.overall': ['Общее состояние', 'Overall state'],
  'status.issues': ['Обнаруженные проблемы', 'Problems found'],
  'status.failed': [
    'Не удалось получить статус системы. Проверьте соединение и повторите попытку.',
    'The system status could not be loaded. Check the connection and try again.',
  ],
  'status.text.healthy': ['Работает', 'Working'],
  'status.text.warning': ['Есть предупреждения', 'There are warnings'],
  'status.text.unhealthy': ['Есть ошибки', 'There are errors'],
  'status.text.unknown': ['Статус неизвестен', 'Status unknown'],
  'status.summary.healthy': [
    'Основные сервисы отвечают штатно.',
    'The main services are responding normally.',
  ],
  'status.summary.warning': [
    'Система отвечает, но требует внимания.',
    'The system is responding, but needs attention.',
  ],
  'status.summary.unhealthy': [
    'Один или несколько сервисов сообщили об ошибке.',
    'One or more services have reported an error.',
  ],
  'status.summary.unknown': [
    'Достоверный статус пока не получен.',
    'No reliable status has been received yet.',
  ],

  'actions.title': ['Быстрые действия', 'Quick actions'],
  'actions.refreshStatus': ['Обновить статус', 'Refresh status'],
  'actions.statusPending': ['Обновляем статус…', 'Refreshing status…'],
  'actions.runFull': ['Полная диагностика', 'Full check'],
  'actions.fullPending': ['Выполняем диагностику…', 'Running the check…'],
  'actions.cleanupLogs': ['Очистить старые логи', 'Delete old logs'],

  'info.title': ['Информация', 'Information'],
  'info.uptime': ['Время работы backend', 'Backend uptime'],
  'info.apiVersion': ['Версия API', 'API version'],
  'info.lastCheck': ['Последняя полная проверка', 'Last full check'],
  'duration.days': ['{count} д', '{count} d'],
  'duration.hours': ['{count} ч', '{count} h'],
  'duration.minutes': ['{count} мин', '{count} min'],
  'duration.seconds': ['{count} с', '{count} s'],

  'details.title': ['Детальная диагностика', 'Detailed diagnostics'],
  'details.lastCheck': ['Последняя проверка: {date}', 'Last check: {date}'],
  'details.loading': ['Проверяем компоненты системы…', 'Checking system components…'],
  'details.failed': [
    'Полную диагностику выполнить не удалось. Повторите попытку.',
    'The full check could not be completed. Try again.',
  ],
  'details.unavailable': ['Результатов полной диагностики пока нет.', 'No full check results yet.'],
  'details.check.database': ['Подключение к базе данных', 'Database connection'],
  'details.check.fileSystem': ['Файловая система', 'File system'],
  'details.check.memory': ['Использование памяти', 'Memory usage'],
  'details.check.disk': ['Свободное место', 'Free space'],
  'details.check.network': ['Сетевые подключения', 'Network connections'],
  'details.check.services': ['Внутренние сервисы', 'Internal services'],
  'details.check.logs': ['Файлы логов', 'Log files'],

  'logs.title': ['Логи системы', 'System logs'],
  'logs.categoryLabel': ['Категория логов', 'Log category'],
  'logs.category.system': ['Система', 'System'],
  'logs.category.errors': ['Ошибки', 'Errors'],
  'logs.category.requests': ['Запросы', 'Requests'],
  'logs.category.auth': ['Авторизация', 'Sign-ins'],
  'logs.category.database': ['База данных', 'Database'],
  'logs.category.websocket': ['События WebSocket', 'WebSocket events'],
  'logs.category.security': ['Безопасность', 'Security'],
  'logs.refresh': ['Обновить', 'Refresh'],
  'logs.refreshing': ['Обновляем…', 'Refreshing…'],
  'logs.loading': ['Загружаем выбранную категорию логов…', 'Loading the selected log category…'],
  'logs.failed': [
    'Логи загрузить не удалось. Проверьте соединение и повторите попытку.',
    'The logs could not be loaded. Check the connection and try again.',
  ],
  'logs.empty': ['В выбранной категории логов нет.', 'There are no logs in this category.'],

  'cleanup.eyebrow': ['Хранение диагностических логов', 'Diagnostic log retention'],
  'cleanup.title': ['Удалить старые логи?', 'Delete old logs?'],
  'cleanup.description': [
    'Будут удалены записи всех диагностических категорий старше {days} дней. Более свежие записи сохранятся.',
    'Entries older than {days} days will be deleted from all diagnostic categories. Newer ones will be kept.',
  ],
  'cleanup.confirm': ['Удалить старые записи', 'Delete old entries'],
  'cleanup.pending': ['Удаляем старые записи…', 'Deleting old entries…'],
  'cleanup.failed': [
    'Не удалось подтвердить очистку логов. Проверьте соединение и попробуйте ещё раз.',
    'The clean-up could not be confirmed. Check the connection and try again.',
  ],
  'cleanup.success': ['Удалено записей: {count}', 'Entries deleted: {count}'],
  'toast.statusUpdated': ['Статус системы обновлён', 'System status refreshed'],
  'toast.fullComplete': ['Полная диагностика завершена', 'The full check is complete'],
})
