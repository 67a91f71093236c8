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
  title: ['AI-помощник администратора', 'Administrator’s AI assistant'],
  eyebrow: ['Контролируемый рабочий контур', 'A workspace under your control'],
  heading: ['Сводки и черновики без скрытых действий', 'Summaries and drafts without hidden actions'],
  intro: [
    'Помощник использует только разрешённые агрегированные счётчики. Запрос AI-провайдеру отправляется по вашей кнопке, если генерация доступна. Ответы ничего не публикуют и не меняют.',
    'The assistant uses nothing but totals that it is allowed to see. The AI provider is asked only when you press the button, if answers are available. They publish and change nothing.',
  ],
  'runtime.ready': ['Генерация доступна', 'Answers available'],
  'runtime.planned': ['Генерация не подключена', 'Answers not connected yet'],
  'loading.title': ['Проверяем доступные сценарии', 'Looking up what you can ask for'],
  'loading.description': [
    'Сверяем права текущей админ-сессии и серверный манифест.',
    'Comparing your rights with what the service offers.',
  ],
  'empty.title': ['Нет доступных сценариев', 'There is nothing you can ask for'],
  'empty.description': [
    'Текущей роли сервер не разрешил ни один сценарий помощника.',
    'The service allows your role none of what the assistant does.',
  ],

  'recovery.title': ['Восстановление доставки', 'Answers to fetch again'],
  'recovery.description': [
    'Проверяем только ранее отправленные запросы этого администратора. Повторного обращения к модели не будет.',
    'Only what you have asked before is looked up. The model isn’t asked again.',
  ],
  'recovery.check': ['Проверить доставку', 'Check the delivery'],
  'recovery.refresh': ['Обновить список запросов', 'Refresh the list of requests'],
  'recovery.unconfirmed': [
    'Доступного подтверждённого ответа пока нет. Новый запрос модели не отправлялся.',
    'There is no confirmed answer yet. The model was not asked again.',
  ],
  'recovery.listUnavailable': [
    'Не удалось прочитать сохранённые запросы в этом браузере. Обновите список, чтобы проверить доставку.',
    'The requests saved in this browser could not be read. Refresh the list to check their delivery.',
  ],

  'design.eyebrow': ['Серверный манифест', 'Offered by the service'],
  'design.title': ['Разрешённый сценарий', 'What you can ask for'],
  'design.label': ['Что подготовить', 'What to prepare'],
  'design.kind': ['Результат', 'Result'],
  'design.policy': ['Политика', 'Policy'],
  'design.state': ['Состояние', 'State'],
  'boundary.title': ['Граница действий', 'Where it ends'],
  'boundary.description': [
    'Помощник не получает строки заявок, переписки, координаты или приватные Case и не может публиковать, отвечать либо менять данные.',
    'The assistant gets no requests, messages, positions or private cases, and can’t publish, reply or change anything.',
  ],

  'context.eyebrow': ['Безопасная проекция', 'Totals only'],
  'context.title': ['Агрегированный контекст', 'What the answer is made from'],
  'context.loading': ['Обновляем счётчики…', 'Refreshing the totals…'],
  'context.notConnected': [
    'Для этого сценария агрегированный контекст ещё не подключён.',
    'There are no totals for this yet.',
  ],

  'composer.eyebrow': ['Явный запуск', 'Only when you press'],
  'composer.title': ['Задание помощнику', 'Ask the assistant'],
  'composer.description': [
    'Выберите сценарий выше и запросите результат. Сервер получит актуальные счётчики сам; свободный текст и содержимое переписок этот режим не принимает.',
    'Choose above what you need and ask for it. The service takes the latest totals by itself; it accepts no text of yours and nothing from conversations.',
  ],
  'composer.submit': ['Подготовить результат', 'Prepare the result'],
  'composer.disabled': ['Генерация недоступна', 'Not available'],
  'composer.disabledReason': [
    'Сервер пока не разрешил генерацию для выбранного сценария. Запрос AI-провайдеру не отправляется.',
    'The service doesn’t allow this yet. The AI provider isn’t asked.',
  ],

  'delivery.generating': ['Готовим ответ…', 'Preparing the answer…'],
  'delivery.recovering': ['Проверяем сохранённый ответ…', 'Checking the saved answer…'],
  'delivery.cancel': ['Остановить ожидание', 'Stop waiting'],
  'delivery.result': ['Ответ помощника', 'The assistant’s answer'],
  'delivery.review': [
    'Проверьте выводы AI. Это сводка или черновик: никакие изменения и отправки не выполнены.',
    'Check what the AI concludes. This is a summary or a draft: nothing was changed or sent.',
  ],
  'delivery.unconfirmed': [
    'Доставка ответа не подтверждена. Проверьте сохранённый запрос перед новой генерацией; повторной отправки не было.',
    'It isn’t certain that the answer has arrived. Check the saved request before you ask again; nothing was sent twice.',
  ],
  'delivery.cancelled': [
    'Ожидание остановлено. Сервер мог продолжить обработку; проверьте сохранённый запрос. Автоматической повторной отправки не будет.',
    'You have stopped waiting. The service may have gone on; check the saved request. Nothing is sent again by itself.',
  ],
  'delivery.stopped': ['Ожидание остановлено.', 'You have stopped waiting.'],

  'error.title': ['Рабочий контур недоступен', 'The workspace isn’t available'],
  'error.invalidResponse': [
    'Сервер вернул неподдерживаемый контракт AI-помощника',
    'The service has sent something that this version can’t read',
  ],
  'error.forbidden': ['Недостаточно прав для этого контекста', 'You don’t have the right to this'],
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

  'designs.admin.dashboard.summarize': ['Сводка дашборда', 'Summary of the dashboard'],
  'designs.admin.requests.summarize': ['Сводка очереди заявок', 'Summary of the requests'],
  'designs.admin.reports.summarize': ['Сводка очереди жалоб', 'Summary of the complaints'],
  'designs.admin.support.summarize': ['Сводка обращений поддержки', 'Summary of the support tickets'],
  'designs.admin.support.draft_reply': ['Черновик ответа поддержки', 'Draft of a reply by support'],
  'designs.admin.notifications.create_draft': ['Черновик уведомления', 'Draft of a notification'],
  'kind.summary': ['Сводка', 'Summary'],
  'kind.draft': ['Черновик', 'Draft'],
  'policy.read-only': ['Только чтение', 'Reads only'],
  'policy.draft-only': ['Только черновик', 'Drafts only'],
  'state.planned': ['Запланировано', 'Planned'],
  'state.ready': ['Готово', 'Ready'],

  'group.totals': ['Итоги', 'Totals'],
  'group.byStatus': ['По статусам', 'By status'],
  'group.byType': ['По типам', 'By type'],
  'group.openByCategory': ['Открытые по категориям', 'Open, by category'],
  'metric.all': ['Всего', 'All'],
  'metric.users': ['Пользователи', 'Users'],
  'metric.activeUsers': ['Активные пользователи', 'Active users'],
  'metric.requests': ['Заявки', 'Requests'],
  'metric.activeRequests': ['Активные заявки', 'Active requests'],
  'metric.pendingReports': ['Жалобы на проверке', 'Complaints to look at'],
  'metric.openSupport': ['Открытые обращения', 'Open tickets'],
  'metric.active': ['Активные', 'Active'],
  'metric.pending_acceptance': ['Ожидают принятия', 'To be accepted'],
  'metric.accepted': ['Приняты', 'Accepted'],
  'metric.in_progress': ['В работе', 'In progress'],
  'metric.completed': ['Завершены', 'Completed'],
  'metric.cancelled': ['Отменены', 'Cancelled'],
  'metric.expired': ['Истекли', 'Expired'],
  'metric.pending': ['На проверке', 'To look at'],
  'metric.resolved': ['Решены', 'Resolved'],
  'metric.dismissed': ['Отклонены', 'Dismissed'],
  'metric.open': ['Открытые', 'Open'],
  'metric.unassignedOpen': ['Без исполнителя', 'Assigned to nobody'],
  'metric.unreadForAdmin': ['Есть непрочитанные', 'With unread messages'],
  'metric.new': ['Новые', 'New'],
  'metric.waiting_user': ['Ожидают пользователя', 'Waiting for the user'],
  'metric.closed': ['Закрыты', 'Closed'],
  'metric.general': ['Общие', 'General'],
  'metric.claim': ['Претензии', 'Claims'],
  'metric.suggestion': ['Пожелания', 'Suggestions'],
  'metric.complaint': ['Жалобы', 'Complaints'],
})
