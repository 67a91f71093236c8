/*
 * Holds the wording of the dashboard as pairs, Russian first and English second, under flat keys
 * with dots. Other code puts some of these keys together from data: healthWords adds the note of a
 * check to "health.note.", and dashboardToolsFor adds group and tool names to "group." and
 * "action.". The last part of such a key therefore has to match the value in the contract or the
 * table letter for letter. Words in braces are places that the caller fills, already formatted.
 */
import { defineTexts } from '@/lib/texts'

/**
 * Both wordings of a pair need the same braces, as the caller passes one set of values. The
 * percent text expects a figure already multiplied by 100: healthWords turns 0.0123 into "1,2" and
 * gets "1,2%". A new note in the contract needs a "health.note." entry, and a new tool needs both
 * a title and a description under "action.". The two minutes in "snapshot.staleDescription" repeat
 * FRESH_MS of dashboardContract in words, so the two change together. healthWords.test.ts compares
 * several of the Russian wordings exactly and has to follow when they change.
 */
export default defineTexts('adminDashboard', {
  title: ['Админ-панель', 'Admin panel'],
  home: ['На главную', 'Home page'],
  eyebrow: ['Операционный обзор', 'Operations at a glance'],
  heading: ['Состояние сервиса без догадок', 'The state of the service, without guessing'],
  intro: [
    'Счётчики приходят из одного защищённого снимка. Действия выполняются на выделенных экранах и показываются только при наличии серверных прав.',
    'All counters come from one protected snapshot. Actions have screens of their own, shown only to those whose rights the service has confirmed.',
  ],
  refresh: ['Обновить снимок', 'Refresh'],

  'loading.title': ['Получаем операционный снимок', 'Getting the snapshot'],
  'loading.description': [
    'Проверяем административную сессию и загружаем подтверждённые сервером счётчики.',
    'Your sign-in is being checked, and the counters are on their way from the service.',
  ],
  'error.title': ['Не удалось загрузить данные панели', 'The panel’s figures could not be loaded'],
  'error.forbidden': [
    'У этой роли нет права просматривать операционный снимок.',
    'This role may not see the snapshot.',
  ],
  'error.unavailable': [
    'Эндпоинт операционного снимка недоступен в этой конфигурации.',
    'This installation of the service has no snapshot to offer.',
  ],
  'error.rateLimited': [
    'Слишком много запросов. Подождите и повторите попытку.',
    'Too many requests. Wait a moment and try again.',
  ],
  'error.server': [
    'Сервер временно не может сформировать операционный снимок.',
    'The service can’t make a snapshot at the moment.',
  ],
  'error.network': [
    'Нет связи с сервером. Проверьте подключение и повторите попытку.',
    'The service can’t be reached. Check your connection and try again.',
  ],
  'error.invalidResponse': [
    'Сервер вернул некорректный снимок. Старые данные не были заменены.',
    'The service has sent an invalid snapshot. The figures from before have not been replaced.',
  ],
  'error.generic': ['Не удалось получить операционный снимок.', 'The snapshot could not be loaded.'],

  'snapshot.eyebrow': ['Подтверждённые счётчики', 'Confirmed counters'],
  'snapshot.title': ['Сводка пользователей и заявок', 'Users and requests'],
  'snapshot.responded': ['Сервер и база ответили', 'Service and database have answered'],
  'snapshot.stale': ['Снимок устарел', 'Out of date'],
  'snapshot.updatedAt': ['Время формирования: {time}', 'Made at {time}'],
  'snapshot.staleDescription': [
    'Снимок старше двух минут. Обновите его перед операционным решением.',
    'The snapshot is more than two minutes old. Refresh it before you decide anything.',
  ],
  'metric.totalUsers': ['Всего пользователей', 'Users in all'],
  'metric.totalRequests': ['Всего заявок', 'Requests in all'],
  'metric.activeRequests': ['Активные заявки сейчас', 'Active requests now'],
  'metric.recentUsers': ['Новые пользователи за 7 дней', 'New users in 7 days'],
  'metric.recentRequests': ['Новые заявки за 7 дней', 'New requests in 7 days'],

  'health.eyebrow': ['Сервер', 'Server'],
  'health.title': ['Состояние сервера', 'State of the server'],
  'health.level.ok': ['Норма', 'Normal'],
  'health.level.warning': ['Внимание', 'Attention'],
  'health.level.critical': ['Сбой', 'Failure'],
  'health.level.unknown': ['Сбор данных', 'Collecting data'],
  'health.check.http_errors': ['Ошибки сервера (5xx)', 'Server errors (5xx)'],
  'health.check.http_latency': ['Время ответа, 95% запросов', 'Response time, 95% of requests'],
  'health.check.db_pool': ['Ожидание соединения с базой', 'Wait for a database connection'],
  'health.check.redis': ['Redis — кэш и очереди', 'Redis: cache and queues'],
  'health.check.event_loop': ['Задержка обработки', 'Processing delay'],
  'health.check.memory': ['Память процесса', 'Memory of the process'],
  'health.check.telegram': ['Связь с Telegram', 'Connection to Telegram'],
  'health.note.collecting': [
    'Сбор данных после перезапуска, до 5 минут',
    'Collecting data after a restart, up to 5 minutes',
  ],
  'health.note.low_traffic': ['Мало запросов для оценки', 'Too few requests to tell'],
  'health.note.not_reported': ['Показатель не поступает', 'No readings arrive'],
  'health.note.not_configured': ['Не настроено', 'Not set up'],
  'health.value.percent': ['{value}%', '{value}%'],
  'health.value.seconds': ['{value} с', '{value} s'],
  'health.value.minutes': ['{value} мин', '{value} min'],
  'health.value.noData': ['нет данных', 'no data'],
  'health.value.redisUp': ['работает', 'works'],
  'health.value.redisDown': ['недоступен', 'unavailable'],
  'health.value.telegramSilent': ['подтверждена {value} мин назад', 'confirmed {value} min ago'],
  'health.threshold': ['Порог внимания: {value}', 'Attention from {value}'],
  'health.thresholdCritical': ['Порог сбоя: {value}', 'Failure from {value}'],
  'health.footnote': [
    'Оценка за последние {minutes} мин. Смена состояния приходит владельцу в Telegram.',
    'Measured over the last {minutes} min. The owner is told in Telegram when the state changes.',
  ],

  'tools.eyebrow': ['Разрешённые разделы', 'Open to you'],
  'tools.title': ['Рабочие инструменты', 'Tools'],
  'tools.description': [
    'Панель не запускает диагностику, рассылку или резервное копирование в один клик. Она ведёт в соответствующий раздел с собственными проверками.',
    'Nothing is diagnosed, sent out or backed up from here with one press. Each tool has a section of its own, with checks of its own.',
  ],
  'tools.none': [
    'Для этой роли нет дополнительных разделов.',
    'There are no further sections for this role.',
  ],

  'group.observe': ['Наблюдение', 'Watch'],
  'group.operate': ['Операции', 'Operate'],
  'group.communicate': ['Контент и коммуникации', 'Content and communication'],
  'group.govern': ['Управление и доступ', 'Control and access'],
  'action.diagnostics.title': ['Диагностика системы', 'System diagnostics'],
  'action.diagnostics.description': [
    'Готовность сервиса и зависимостей.',
    'Whether the service and all it needs are ready.',
  ],
  'action.logs.title': ['Журналы', 'Logs'],
  'action.logs.description': [
    'Фильтрация и контролируемая очистка журналов.',
    'Filter the logs and clear them with care.',
  ],
  'action.errors.title': ['Ошибки проекта', 'Project errors'],
  'action.errors.description': [
    'Сгруппированные сбои клиентского приложения.',
    'Failures of the application, in groups.',
  ],
  'action.map.title': ['Карта сигналов', 'Signal map'],
  'action.map.description': [
    'Доверенные позиции и карантин fingerprint.',
    'Trusted positions, and fingerprints in quarantine.',
  ],
  'action.calls.title': ['Качество звонков', 'Call quality'],
  'action.calls.description': [
    'Постраничная история и измеренные метрики.',
    'The history by pages, and what was measured.',
  ],
  'action.users.title': ['Пользователи', 'Users'],
  'action.users.description': [
    'Поиск, состояние и разрешённые изменения.',
    'Find people, see how things stand, make allowed changes.',
  ],
  'action.requests.title': ['Заявки', 'Requests'],
  'action.requests.description': [
    'Просмотр жизненного цикла заявок.',
    'How requests go, from first to last.',
  ],
  'action.reports.title': ['Жалобы', 'Complaints'],
  'action.reports.description': [
    'Очередь модерации и решения по обращениям.',
    'What waits for moderators, and what they decide.',
  ],
  'action.backups.title': ['Резервные копии', 'Backups'],
  'action.backups.description': [
    'Создание и восстановление с подтверждением.',
    'Make and restore them, with a confirmation.',
  ],
  'action.finance.title': ['Расчёты', 'Settlements'],
  'action.finance.description': [
    'Сверка операций и выгрузка отчёта.',
    'Check operations and export the report.',
  ],
  'action.articles.title': ['Статьи и новости', 'Articles and news'],
  'action.articles.description': [
    'Подготовка материалов и реальные каналы публикации.',
    'Prepare texts, and the real channels to publish them.',
  ],
  'action.notifications.title': ['Push-уведомления', 'Push notifications'],
  'action.notifications.description': [
    'Предпросмотр и подтверждённая отправка.',
    'A preview, and sending with a confirmation.',
  ],
  'action.blocks.title': ['Блоки сайта', 'Site blocks'],
  'action.blocks.description': [
    'Реклама, советы и партнёрские материалы.',
    'Advertisements, tips and partner offers.',
  ],
  'action.moderation.title': ['Модерация чатов', 'Chat moderation'],
  'action.moderation.description': [
    'Сообщения, участники и управляемые действия.',
    'Messages, members and what can be done.',
  ],
  'action.analytics.title': ['Аналитика', 'Analytics'],
  'action.analytics.description': ['Тренды и агрегированные показатели.', 'Trends and totals.'],
  'action.settings.title': ['Настройки', 'Settings'],
  'action.settings.description': [
    'Серверные параметры и безопасные изменения.',
    'The rules of the service, changed safely.',
  ],
  'action.bulk.title': ['Массовые операции', 'Bulk operations'],
  'action.bulk.description': [
    'Пакетные действия с отдельным подтверждением.',
    'Many at once, each time with a confirmation.',
  ],
  'action.roles.title': ['Роли и права', 'Roles and rights'],
  'action.roles.description': [
    'Принцип наименьших привилегий и аудит.',
    'As few rights as needed, and who has used them.',
  ],
  'action.mcp.title': ['MCP-шлюз', 'MCP gateway'],
  'action.mcp.description': [
    'Ограниченные токены внешней диагностики.',
    'Limited tokens for diagnostics from outside.',
  ],
})
