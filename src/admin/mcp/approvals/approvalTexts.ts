import { defineTexts } from '@/lib/texts'

/** One call of one operation, approved by hand. */
export default defineTexts('adminMcp', {
  'approval.eyebrow': ['Живое подтверждение', 'Confirmed by a person'],
  'approval.title': ['Одноразовый допуск для изменения', 'One-time approval of a change'],
  'approval.body': [
    'Каждый допуск связан с точным токеном, операцией и JSON-параметрами, действует до {seconds} секунд и уничтожается после одного вызова.',
    'Each approval belongs to exactly one token, operation and set of JSON parameters, lasts up to {seconds} seconds and is gone after one call.',
  ],
  'approval.copyHint': [
    'Скопируйте секрет в поле approval_token MCP-вызова.',
    'Copy the secret into the approval_token field of the MCP call.',
  ],
  'approval.expires': ['Истекает: {date}', 'Expires: {date}'],
  'approval.token': ['MCP-токен', 'MCP token'],
  'approval.selectToken': ['Выберите активный токен', 'Choose an active token'],
  'approval.operation': ['Операция из разрешённого списка', 'Operation from the permitted list'],
  'approval.selectOperation': ['Выберите операцию', 'Choose an operation'],
  'approval.notNeeded': [
    'Этому токену допуск не нужен: всё, что ему разрешено, выполняется сразу.',
    'This token needs no approval: whatever it may do is done at once.',
  ],
  'approval.input': [
    'Точные параметры вызова, JSON без approval_token',
    'Exact parameters of the call, JSON without approval_token',
  ],
  'approval.missing': [
    'Чтобы создать допуск, не хватает:',
    'To create the approval, there is still missing:',
  ],
  'action.createApproval': ['Подтвердить одну операцию', 'Approve one operation'],
  'action.creatingApproval': ['Создаём допуск…', 'Creating the approval…'],
  'action.copyApproval': ['Копировать допуск', 'Copy the approval'],
  'notice.approvalCreated': [
    'Одноразовый допуск создан для точного токена, операции и JSON.',
    'The one-time approval has been created for exactly this token, operation and JSON.',
  ],
  'notice.approvalCopied': ['Одноразовый допуск скопирован.', 'The one-time approval has been copied.'],
  'notice.approvalExpired': ['Срок одноразового допуска истёк.', 'The one-time approval has expired.'],
  'operation.invalidJson': [
    'Параметры операции содержат некорректный JSON.',
    'The parameters of the operation are no valid JSON.',
  ],
  'operation.approvalFailed': [
    'Не удалось создать одноразовый допуск',
    'The one-time approval could not be created. Check your password, the 2FA code and your two-factor protection.',
  ],
  'operation.approvalUnclear': [
    'Ответ не получен. Если допуск создан, его секрета ни у кого нет, и он скоро истечёт сам. Создайте новый.',
    'The reply was lost. If the approval exists, nobody has its secret, and it soon expires by itself. Create a new one.',
  ],
  'state.staleAction': [
    'Токен или операция изменились. Выберите их заново.',
    'The token or the operation has changed. Choose them anew.',
  ],
})
