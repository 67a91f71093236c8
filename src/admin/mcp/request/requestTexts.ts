import { defineTexts } from '@/lib/texts'

export default defineTexts('adminMcpRequest', {
  title: ['Подтверждение операции', 'Confirm operation'],
  hint: [
    'Проверьте действие и его параметры. Подтверждение относится только к этому запросу; агент выполнит его один раз.',
    'Review the action and its parameters. Approval applies only to this request; the agent can execute it once.',
  ],
  loading: ['Загружаем запрос…', 'Loading request…'],
  token: ['Подключение', 'Connection'],
  until: ['Действует до', 'Expires'],
  input: ['Параметры, которые задал агент: {count}', 'Parameters set by the agent: {count}'],
  password: ['Пароль администратора', 'Administrator password'],
  code: ['Код из приложения 2FA', '2FA app code'],
  approve: ['Подтвердить', 'Confirm'],
  reject: ['Отклонить', 'Reject'],
  refresh: ['Обновить статус', 'Refresh status'],
  missing: ['Чтобы подтвердить, не хватает:', 'Still needed to confirm:'],

  pending: ['Ожидает вашего решения', 'Waiting for your decision'],
  approved: [
    'Подтверждено. Агент может выполнить операцию.',
    'Confirmed. The agent can execute this operation.',
  ],
  rejected: ['Отклонено. Операция не будет выполнена.', 'Rejected. The operation will not execute.'],
  executing: [
    'Выполняется. Не создавайте повторный запрос.',
    'Executing. Do not create a duplicate request.',
  ],
  completed: ['Выполнено', 'Completed'],
  unknown: [
    'Результат требует проверки. Повторный запуск заблокирован.',
    'The outcome needs verification. Another execution is blocked.',
  ],
  acceptedAsync: ['Принято к выполнению', 'Accepted for processing'],
  acceptedAsyncHint: [
    'Сервис принял фоновую задачу. Этот статус ещё не подтверждает её завершение.',
    'The service accepted a background task. This status does not confirm that it has finished.',
  ],
  executionFailed: [
    'Операция подтверждена, но выполнить её не удалось. Проверьте журнал MCP перед повтором.',
    'The operation was confirmed but could not be executed. Check the MCP log before trying again.',
  ],

  loadFailed: ['Не удалось загрузить запрос', 'The request could not be loaded'],
  decisionFailed: [
    'Решение не принято. Проверьте пароль и код 2FA.',
    'The decision was not accepted. Check the password and the 2FA code.',
  ],
  decidedBefore: [
    'Запрос уже решён или истёк, ваше решение не учтено.',
    'This request has already been decided or has expired; your decision was not counted.',
  ],
  decisionUnclear: [
    'Ответ не получен, и решение могло дойти. Посмотрите на статус запроса, прежде чем решать снова.',
    'The reply was lost, and the decision may have gone through. Check the status of the request before deciding again.',
  ],
})
