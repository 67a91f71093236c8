import { defineTexts } from '@/lib/texts'
import type { ProblemType } from '@/shell/problemNames'

/** Requests are counted by kinds of trouble, too. */
defineTexts('adminAssistant.metric', {
  towing: ['Эвакуация', 'Towing'],
  fuel: ['Топливо', 'Fuel'],
  battery: ['Аккумулятор', 'Battery'],
  tire: ['Колесо', 'Tyre'],
  sober_driver: ['Трезвый водитель', 'Sober driver'],
  other: ['Другое', 'Other'],
  road_conflict: ['Дорожный конфликт', 'Road conflict'],
} satisfies Record<ProblemType, readonly [ru: string, en: string]>)

export default defineTexts('adminAssistant', {
  title: ['AI-помощник администратора', 'Admin AI assistant'],
  eyebrow: ['Контролируемый рабочий контур', 'A workspace under your control'],
  heading: ['Сводки и черновики без скрытых действий', 'Summaries and drafts, no hidden actions'],
  intro: [
    'Помощник использует только разрешённые агрегированные счётчики. Запрос AI-провайдеру отправляется по вашей кнопке, если генерация доступна. Ответы ничего не публикуют и не меняют.',
    'The assistant uses only the totals it is allowed to see. The AI provider is contacted only when you press the button, and only if answers are available. Answers don’t publish or change anything.',
  ],
  'runtime.ready': ['Генерация доступна', 'Answers available'],
  'runtime.planned': ['Генерация не подключена', 'Answers not set up yet'],
  'loading.title': ['Проверяем доступные сценарии', 'Checking the available tasks'],
  'loading.description': [
    'Сверяем права текущей админ-сессии и серверный манифест.',
    'Comparing your rights with what the service offers.',
  ],
  'empty.title': ['Нет доступных сценариев', 'No tasks available'],
  'empty.description': [
    'Текущей роли сервер не разрешил ни один сценарий помощника.',
    'The service doesn’t allow your role to use any of the assistant’s tasks.',
  ],

  'recovery.title': ['Восстановление доставки', 'Recover earlier answers'],
  'recovery.description': [
    'Проверяем только ранее отправленные запросы этого администратора. Повторного обращения к модели не будет.',
    'This checks only the requests you have already sent. The model won’t be asked again.',
  ],
  'recovery.check': ['Проверить доставку', 'Check delivery'],
  'recovery.refresh': ['Обновить список запросов', 'Refresh request list'],
  'recovery.unconfirmed': [
    'Доступного подтверждённого ответа пока нет. Новый запрос модели не отправлялся.',
    'There is no confirmed answer yet. The model was not asked again.',
  ],
  'recovery.listUnavailable': [
    'Не удалось прочитать сохранённые запросы в этом браузере. Обновите список, чтобы проверить доставку.',
    'The requests saved in this browser could not be read. Refresh the list to check their delivery.',
  ],

  'design.eyebrow': ['Серверный манифест', 'Offered by the service'],
  'design.title': ['Разрешённый сценарий', 'Available tasks'],
  'design.label': ['Что подготовить', 'What to prepare'],
  'design.kind': ['Результат', 'Result'],
  'design.policy': ['Политика', 'Policy'],
  'design.state': ['Состояние', 'Status'],
  'boundary.title': ['Граница действий', 'What it can’t do'],
  'boundary.description': [
    'Помощник не получает строки заявок, переписки, координаты или приватные Case и не может публиковать, отвечать либо менять данные.',
    'The assistant doesn’t see individual requests, messages, locations or people’s private drafts, and can’t publish, reply or change anything.',
  ],

  'context.eyebrow': ['Безопасная проекция', 'Totals only'],
  'context.title': ['Агрегированный контекст', 'What the answer is based on'],
  'context.loading': ['Обновляем счётчики…', 'Refreshing totals…'],
  'context.notConnected': [
    'Для этого сценария агрегированный контекст ещё не подключён.',
    'There are no totals for this task yet.',
  ],

  'composer.eyebrow': ['Явный запуск', 'Only when you ask'],
  'composer.title': ['Задание помощнику', 'Ask the assistant'],
  'composer.description': [
    'Выберите сценарий выше и запросите результат. Сервер получит актуальные счётчики сам; свободный текст и содержимое переписок этот режим не принимает.',
    'Choose a task and request the result. The service gets the latest totals itself; you can’t add your own text or anything from chats.',
  ],
  'composer.submit': ['Подготовить результат', 'Prepare result'],
  'composer.disabled': ['Генерация недоступна', 'Not available'],
  'composer.disabledReason': [
    'Сервер пока не разрешил генерацию для выбранного сценария. Запрос AI-провайдеру не отправляется.',
    'The service doesn’t allow this task yet. Nothing is sent to the AI provider.',
  ],

  'delivery.generating': ['Готовим ответ…', 'Preparing the answer…'],
  'delivery.recovering': ['Проверяем сохранённый ответ…', 'Checking the saved answer…'],
  'delivery.cancel': ['Остановить ожидание', 'Stop waiting'],
  'delivery.result': ['Ответ помощника', 'The assistant’s answer'],
  'delivery.review': [
    'Проверьте выводы AI. Это сводка или черновик: никакие изменения и отправки не выполнены.',
    'Check the AI’s conclusions. This is a summary or a draft: nothing has been changed or sent.',
  ],
  'delivery.unconfirmed': [
    'Доставка ответа не подтверждена. Проверьте сохранённый запрос перед новой генерацией; повторной отправки не было.',
    'We don’t know whether the answer was delivered. Check the saved request before you ask again; nothing was sent twice.',
  ],
  'delivery.cancelled': [
    'Ожидание остановлено. Сервер мог продолжить обработку; проверьте сохранённый запрос. Автоматической повторной отправки не будет.',
    'You stopped waiting. The service may have carried on, so check the saved request. Nothing will be sent again automatically.',
  ],
  'delivery.stopped': ['Ожидание остановлено.', 'You stopped waiting.'],

  'error.title': ['Рабочий контур недоступен', 'The workspace isn’t available'],
  'error.invalidResponse': [
    'Сервер вернул неподдерживаемый контракт AI-помощника',
    'The service sent a reply that this version can’t read',
  ],
  'error.forbidden': ['Недостаточно прав для этого контекста', 'You don’t have permission for this'],
  'error.rateLimited': ['Слишком много запросов. Попробуйте позже', 'Too many requests. Try again later'],
  'error.server': [
    'Сервис AI-помощника временно недоступен',
    'The AI assistant isn’t available at the moment',
  ],
  'error.network': [
    'Нет связи с сервером. Проверьте интернет',
    'The server can’t be reached. Check your internet connection',
  ],
  'error.generic': ['Не удалось загрузить рабочий контур', 'The workspace could not be loaded'],

  'designs.admin.dashboard.summarize': ['Сводка дашборда', 'Dashboard summary'],
  'designs.admin.requests.summarize': ['Сводка очереди заявок', 'Request queue summary'],
  'designs.admin.reports.summarize': ['Сводка очереди жалоб', 'Complaint queue summary'],
  'designs.admin.support.summarize': ['Сводка обращений поддержки', 'Support ticket summary'],
  'designs.admin.support.draft_reply': ['Черновик ответа поддержки', 'Draft support reply'],
  'designs.admin.notifications.create_draft': ['Черновик уведомления', 'Draft notification'],
  'kind.summary': ['Сводка', 'Summary'],
  'kind.draft': ['Черновик', 'Draft'],
  'policy.read-only': ['Только чтение', 'Read-only'],
  'policy.draft-only': ['Только черновик', 'Drafts only'],
  'state.planned': ['Запланировано', 'Planned'],
  'state.ready': ['Готово', 'Ready'],

  'group.totals': ['Итоги', 'Totals'],
  'group.byStatus': ['По статусам', 'By status'],
  'group.byType': ['По типам', 'By type'],
  'group.openByCategory': ['Открытые по категориям', 'Open, by category'],
  'metric.all': ['Всего', 'Total'],
  'metric.users': ['Пользователи', 'Users'],
  'metric.activeUsers': ['Активные пользователи', 'Active users'],
  'metric.requests': ['Заявки', 'Requests'],
  'metric.activeRequests': ['Активные заявки', 'Active requests'],
  'metric.pendingReports': ['Жалобы на проверке', 'Complaints to review'],
  'metric.openSupport': ['Открытые обращения', 'Open tickets'],
  'metric.active': ['Активные', 'Active'],
  'metric.pending_acceptance': ['Ожидают принятия', 'To be accepted'],
  'metric.accepted': ['Приняты', 'Accepted'],
  'metric.in_progress': ['В работе', 'In progress'],
  'metric.completed': ['Завершены', 'Completed'],
  'metric.cancelled': ['Отменены', 'Cancelled'],
  'metric.expired': ['Истекли', 'Expired'],
  'metric.pending': ['На проверке', 'To review'],
  'metric.resolved': ['Решены', 'Resolved'],
  'metric.dismissed': ['Отклонены', 'Dismissed'],
  'metric.open': ['Открытые', 'Open'],
  'metric.unassignedOpen': ['Без исполнителя', 'Unassigned'],
  'metric.unreadForAdmin': ['Есть непрочитанные', 'With unread messages'],
  'metric.new': ['Новые', 'New'],
  'metric.waiting_user': ['Ожидают пользователя', 'Waiting for user'],
  'metric.closed': ['Закрыты', 'Closed'],
  'metric.general': ['Общие', 'General'],
  'metric.claim': ['Претензии', 'Claims'],
  'metric.suggestion': ['Пожелания', 'Suggestions'],
  'metric.complaint': ['Жалобы', 'Complaints'],
})
