import { defineTexts } from '@/lib/texts'

/** One call of one operation, approved by hand. */
export default defineTexts('adminMcp', {
  'approval.eyebrow': ['Живое подтверждение', 'Confirmed by a person'],
  'approval.title': ['Одноразовый допуск для изменения', 'One-time approval for a change'],
  'approval.body': [
    'Каждый допуск связан с точным токеном, операцией и JSON-параметрами, действует до {seconds} секунд и уничтожается после одного вызова.',
    'Each approval is tied to one exact token, operation and set of JSON parameters, is valid for up to {seconds} seconds and is deleted after one call.',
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
    'This token doesn’t need approval: everything it is allowed to do is carried out immediately.',
  ],
  'approval.input': [
    'Точные параметры вызова, JSON без approval_token',
    'Exact call parameters: JSON without approval_token',
  ],
  'approval.missing': ['Чтобы создать допуск, не хватает:', 'Still needed to create the approval:'],
  'action.createApproval': ['Подтвердить одну операцию', 'Approve one operation'],
  'action.creatingApproval': ['Создаём допуск…', 'Creating the approval…'],
  'action.copyApproval': ['Копировать допуск', 'Copy approval'],
  'notice.approvalCreated': [
    'Одноразовый допуск создан для точного токена, операции и JSON.',
    'The one-time approval has been created for this exact token, operation and JSON.',
  ],
  'notice.approvalCopied': ['Одноразовый допуск скопирован.', 'The one-time approval has been copied.'],
  'notice.approvalExpired': ['Срок одноразового допуска истёк.', 'The one-time approval has expired.'],
  'operation.invalidJson': [
    'Параметры операции содержат некорректный JSON.',
    'The operation parameters are not valid JSON.',
  ],
  'operation.approvalFailed': [
    'Не удалось создать одноразовый допуск',
    'The one-time approval could not be created. Check your password and 2FA code, and make sure that two-factor authentication is on.',
  ],
  'operation.approvalUnclear': [
    'Ответ не получен. Если допуск создан, его секрета ни у кого нет, и он скоро истечёт сам. Создайте новый.',
    'The reply was lost. If the approval was created, nobody has its secret, and it will soon expire by itself. Create a new one.',
  ],
  'state.staleAction': [
    'Токен или операция изменились. Выберите их заново.',
    'The token or the operation has changed. Choose them again.',
  ],
})
