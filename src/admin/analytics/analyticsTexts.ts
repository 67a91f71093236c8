import { defineTexts } from '@/lib/texts'

export default defineTexts('adminAnalytics', {
  title: ['Аналитика', 'Analytics'],
  back: ['К обзору', 'Dashboard'],
  eyebrow: ['Проверяемые показатели', 'Verifiable figures'],
  heading: ['Аналитика без смешения периодов', 'Analytics that keep periods separate'],
  intro: [
    'Итоги за всё время отделены от активности выбранного периода. Каждый показатель использует один и тот же временной срез.',
    'All-time totals are kept separate from activity in the chosen period. All figures are taken at the same moment.',
  ],
  'period.label': ['Период отчёта', 'Report period'],
  'period.days': ['{count} дней', '{count} days'],

  'loading.title': ['Собираем согласованный снимок', 'Preparing a consistent snapshot'],
  'loading.description': [
    'Сверяем выбранный период, распределения и границы выборки.',
    'Checking the chosen period, the breakdowns and the sample limits.',
  ],
  'error.title': ['Не удалось загрузить аналитику', 'The analytics could not be loaded'],
  'error.invalidResponse': [
    'Сервер вернул несогласованный снимок. Данные не показаны.',
    'The service returned an inconsistent snapshot, so it isn’t shown.',
  ],
  'error.forbidden': [
    'Для просмотра аналитики недостаточно прав.',
    'You don’t have permission to view analytics.',
  ],
  'error.invalidPeriod': [
    'Выбранный период не поддерживается. Выберите доступный вариант.',
    'This period is not available. Choose another one.',
  ],
  'error.rateLimited': [
    'Слишком много запросов. Подождите и повторите.',
    'Too many requests. Wait a little and try again.',
  ],
  'error.server': [
    'Сервис аналитики временно недоступен. Повторите позже.',
    'Analytics are temporarily unavailable. Try again later.',
  ],
  'error.network': [
    'Нет связи с сервером. Проверьте подключение и повторите.',
    'The server can’t be reached. Check your connection and try again.',
  ],
  'error.generic': [
    'Аналитику не удалось получить. Повторите попытку.',
    'The analytics could not be retrieved. Try again.',
  ],

  'allTime.eyebrow': ['За всё время', 'All time'],
  'allTime.title': ['Накопленные итоги', 'Totals so far'],
  'allTime.description': [
    'Эти три значения охватывают всю историю сервиса и не меняют смысл при переключении периода.',
    'These three figures cover the whole history of the service and don’t depend on the chosen period.',
  ],
  'snapshot.stale': ['Снимок устарел', 'Outdated snapshot'],
  'snapshot.current': ['Снимок актуален', 'Current snapshot'],
  'snapshot.updatedAt': ['Сформировано: {time}', 'As of {time}'],
  'snapshot.staleDescription': [
    'Снимок старше пяти минут. Обновите его перед операционным решением.',
    'This snapshot is more than five minutes old. Refresh it before you make any decisions.',
  ],
  'metric.totalUsers': ['Всего пользователей', 'Total users'],
  'metric.totalRequests': ['Всего заявок', 'Total requests'],
  'metric.totalCompleted': ['Завершено за всё время', 'Total completed'],

  'period.eyebrow': ['Выбранный период', 'Chosen period'],
  'period.title': ['Последние {count} дней', 'The last {count} days'],
  'period.description': [
    'Пользователи, заявки, отклики, принятия, завершения и оценки относятся только к этому периоду.',
    'These figures cover this period only: users, requests, responses, acceptances, completions and ratings.',
  ],
  'metric.activeUsers': ['Активные пользователи', 'Active users'],
  'metric.newUsers': ['Новые пользователи', 'New users'],
  'metric.periodRequests': ['Созданные заявки', 'Requests created'],
  'metric.responded': ['Заявки с откликом', 'Requests with a response'],
  'metric.accepted': ['Заявки с принятым откликом', 'Requests with an accepted response'],
  'metric.periodCompleted': ['Завершённые заявки', 'Requests completed'],
  'metric.ratings': ['Оставленные оценки', 'Ratings given'],
  'response.title': ['Среднее время события отклика', 'Average time to a response'],
  'response.evidence.one': [
    'Последнее {count} событие из выборки не более {limit} событий внутри периода. Это не время первого отклика на заявку.',
    'Latest responses counted: {count}, from a sample of up to {limit} within the period. This is not the time until a request gets its first response.',
  ],
  'response.evidence.few': [
    'Последние {count} события из выборки не более {limit} событий внутри периода. Это не время первого отклика на заявку.',
  ],
  'response.evidence.many': [
    'Последние {count} событий из выборки не более {limit} событий внутри периода. Это не время первого отклика на заявку.',
  ],
  'response.evidence.other': [
    'Последние {count} событий из выборки не более {limit} событий внутри периода. Это не время первого отклика на заявку.',
    'Latest responses counted: {count}, from a sample of up to {limit} within the period. This is not the time until a request gets its first response.',
  ],
  'empty.title': ['В этом периоде заявок нет', 'No requests in this period'],
  'empty.description': [
    'За последние {count} дней активности заявок не найдено. Итоги за всё время остаются доступными выше.',
    'No requests were made in the last {count} days. The all-time totals are still available above.',
  ],

  'activity.eyebrow': ['Срез активности', 'Activity'],
  'activity.title': ['Этапы за один период', 'Stages within one period'],
  'activity.description': [
    'Показатели рассчитаны по заявкам и связанным событиям внутри выбранного временного окна.',
    'Based on requests in the chosen period and the events linked to them.',
  ],
  'activity.created': ['Создано', 'Created'],
  'activity.createdNote': ['Все заявки периода', 'All requests in the period'],
  'activity.responded': ['Получили отклик', 'Got a response'],
  'activity.respondedNote': ['Уникальные заявки с откликом', 'Unique requests with a response'],
  'activity.accepted': ['Отклик принят', 'Response accepted'],
  'activity.acceptedNote': ['Уникальные принятые заявки', 'Unique accepted requests'],
  'activity.completed': ['Завершено', 'Completed'],
  'activity.completedNote': ['Завершённые заявки периода', 'Completed requests in the period'],
  'activity.ratings': ['Оценки', 'Ratings'],
  'activity.ratingsNote': ['Оценки по заявкам периода', 'Ratings for requests in the period'],
  'activity.note': [
    'Это сопоставимые этапы активности, а не строгая воронка: одна заявка может получить несколько оценок.',
    'These stages can be compared, but they aren’t a strict funnel: one request can get several ratings.',
  ],

  'requestsByDay.title': ['Заявки по дням', 'Requests by day'],
  'requestsByDay.description': [
    'Сумма столбцов равна числу заявок выбранного периода.',
    'The bars add up to the number of requests in the chosen period.',
  ],
  'registrationsByDay.title': ['Регистрации по дням', 'Registrations by day'],
  'registrationsByDay.description': [
    'Сумма столбцов равна числу новых пользователей выбранного периода.',
    'The bars add up to the number of new users in the chosen period.',
  ],

  'status.title': ['Статусы заявок', 'Request statuses'],
  'status.description': [
    'Доли рассчитаны от заявок выбранного периода.',
    'Shares of all requests in the chosen period.',
  ],
  'status.active': ['Активна', 'Active'],
  'status.pending_acceptance': ['Ожидает принятия', 'Awaiting acceptance'],
  'status.accepted': ['Принята', 'Accepted'],
  'status.in_progress': ['В работе', 'In progress'],
  'status.completed': ['Завершена', 'Completed'],
  'status.cancelled': ['Отменена', 'Cancelled'],
  'status.expired': ['Истекла', 'Expired'],
  'problem.title': ['Типы проблем', 'Types of problem'],
  'problem.description': [
    'Распределение заявок выбранного периода по реальным категориям продукта.',
    'Requests in the chosen period by the categories drivers choose from.',
  ],
  'problem.towing': ['Эвакуация', 'Towing'],
  'problem.fuel': ['Топливо', 'Fuel'],
  'problem.battery': ['Аккумулятор', 'Battery'],
  'problem.tire': ['Колесо или шина', 'Wheel or tyre'],
  'problem.sober_driver': ['Трезвый водитель', 'Sober driver'],
  'problem.other': ['Другая проблема', 'Another problem'],
  'problem.road_conflict': ['Конфликт на дороге', 'Conflict on the road'],

  'helpers.eyebrow': ['Помощники', 'Helpers'],
  'helpers.title': ['Лидеры выбранного периода', 'Leaders in the chosen period'],
  'helpers.description': [
    'Рейтинг учитывает только принятые отклики, созданные внутри выбранного периода.',
    'Only accepted responses made in the chosen period count.',
  ],
  'helpers.fallback': ['Помощник', 'Helper'],
  'helpers.accepted': ['Принятые отклики: {count}', 'Accepted responses: {count}'],
  'helpers.empty': [
    'В выбранном периоде ещё нет принятых откликов.',
    'No responses have been accepted in the chosen period yet.',
  ],
})
