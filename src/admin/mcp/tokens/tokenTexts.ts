import { defineTexts } from '@/lib/texts'

/** Issuing, changing and revoking access. */
export default defineTexts('adminMcp', {
  'create.eyebrow': ['Минимально необходимые права', 'As few rights as possible'],
  'create.title': ['Новый MCP-доступ', 'New MCP access'],
  'create.body': [
    'Начните с готового профиля, затем при необходимости уточните отдельные возможности.',
    'Start with a ready-made profile, then adjust individual capabilities if needed.',
  ],
  'create.expiryLimit': ['Максимальный срок: {days} дн.', 'Maximum lifetime: {days} days.'],
  'create.expiryHint': [
    'Для критических прав сервер принудительно сокращает срок.',
    'The service automatically shortens it for critical rights.',
  ],
  'create.missing': ['Чтобы создать доступ, не хватает:', 'Still needed to create this access:'],
  'edit.missing': ['Чтобы применить права, не хватает:', 'Still needed to apply the rights:'],

  'field.name': ['Название доступа', 'Access name'],
  'field.namePlaceholder': ['Например: диагностика сервера', 'For example: server diagnostics'],
  'field.expiryDays': ['Срок действия, дней', 'Lifetime in days'],
  'field.extendDays': ['Продлить от сегодня, дней', 'Extend from today, in days'],
  'field.keepExpiry': ['Не менять срок', 'Leave unchanged'],
  'field.allowedIps': ['Разрешённые IP-адреса или сети CIDR', 'Allowed IP addresses or CIDR networks'],
  'field.allowedIpsPlaceholder': [
    'Пусто — любой адрес с действительным токеном',
    'Empty: any address with a valid token',
  ],
  'profile.title': ['Профиль доступа', 'Access profile'],
  'capability.title': ['Точные возможности', 'Individual capabilities'],
  'risk.low': ['Низкий риск', 'Low risk'],
  'risk.medium': ['Средний риск', 'Medium risk'],
  'risk.high': ['Высокий риск', 'High risk'],
  'risk.critical': ['Критический риск', 'Critical risk'],
  'stepUp.createAck': [
    'Подтверждаю создание доступа с критическими MCP-правами.',
    'I confirm that I am creating access with critical MCP rights.',
  ],
  'stepUp.editAck': [
    'Подтверждаю изменение критических MCP-прав этого токена.',
    'I confirm the change to this token’s critical MCP rights.',
  ],

  'action.createToken': ['Создать токен', 'Create token'],
  'action.creatingToken': ['Создаём токен…', 'Creating token…'],
  'action.editRights': ['Изменить права', 'Change rights'],
  'action.revoke': ['Отозвать', 'Revoke'],
  'action.applyRights': ['Применить права', 'Apply rights'],
  'action.saving': ['Сохраняем…', 'Saving…'],
  'action.cancel': ['Отмена', 'Cancel'],

  'tokens.eyebrow': ['Выданные учётные данные', 'Issued credentials'],
  'tokens.title': ['MCP-токены', 'MCP tokens'],
  'tokens.body': [
    'Секреты здесь не хранятся: видны только идентификаторы, ограничения и состояние.',
    'No secrets are kept here: you can see only identifiers, restrictions and status.',
  ],
  'tokens.count': ['Всего: {count}', 'Total: {count}'],
  'tokens.allowedIps': ['IP-ограничение:', 'Allowed IPs:'],
  'tokens.expires': ['Истекает:', 'Expires:'],
  'tokens.lastUsed': ['Последний вызов:', 'Last used:'],
  'state.emptyTokens': [
    'Токенов пока нет. Создайте первый доступ по минимальному профилю.',
    'There are no tokens yet. Start by creating access with the minimum profile.',
  ],
  'value.anyIp': ['Любой IP-адрес', 'Any'],
  'status.active': ['Активен', 'Active'],
  'status.expired': ['Истёк', 'Expired'],
  'status.revoked': ['Отозван', 'Revoked'],

  'dialog.revoke.eyebrow': ['Немедленное прекращение доступа', 'Access ends immediately'],
  'dialog.revoke.title': ['Отозвать MCP-токен?', 'Revoke the MCP token?'],
  'dialog.revoke.description': [
    'Токен «{name}» перестанет работать, а его активные сессии будут закрыты.',
    'The token “{name}” will stop working, and its active sessions will be closed.',
  ],
  'dialog.revoke.confirm': ['Отозвать токен', 'Revoke token'],
  'dialog.revoke.pending': ['Отзываем…', 'Revoking…'],

  'notice.secretUnseen': [
    'Токен «{name}» создан, но секрет никто не увидел: вы ушли со страницы. Отзовите его в списке MCP-токенов.',
    'The token “{name}” has been created, but nobody saw its secret because you left the page. Revoke it in the list of MCP tokens.',
  ],
  'notice.tokenUpdated': [
    'Права обновлены. Активные сессии этого токена закрыты; клиент должен переподключиться.',
    'The rights have been changed. The token’s active sessions have been closed; its client needs to connect again.',
  ],
  'notice.tokenRevoked': [
    'Токен «{name}» отозван, активные сессии закрыты.',
    'The token “{name}” has been revoked, and its active sessions are closed.',
  ],
  'operation.createFailed': [
    'Не удалось создать MCP-токен',
    'The MCP token could not be created. For critical rights, check your password and 2FA code, and make sure that two-factor authentication is on.',
  ],
  'operation.createUnclear': [
    'Ответ не получен, и секрет уже не узнать. Возможно, токен «{name}» всё же создан: проверьте список ниже и отзовите его там, прежде чем создавать новый.',
    'The reply was lost, and the secret with it. The token “{name}” may still have been created: check the list below and revoke it there before you create a new one.',
  ],
  'operation.updateFailed': [
    'Не удалось обновить MCP-токен',
    'The MCP token could not be changed. For critical rights, check your password and 2FA code, and make sure that two-factor authentication is on.',
  ],
  'operation.updateUnclear': [
    'Ответ не получен: права могли измениться. Сверьте их в списке, прежде чем повторять.',
    'The reply was lost: the rights may have been changed. Check them in the list before you try again.',
  ],
  'operation.revokeFailed': ['Не удалось отозвать MCP-токен', 'The MCP token could not be revoked'],
  'operation.revokeUnclear': [
    'Ответ не получен: токен мог быть отозван. Закройте это окно и посмотрите на его состояние в списке.',
    'The reply was lost: the token may have been revoked. Close this window and check its status in the list.',
  ],
  'state.staleEditor': [
    'Список или сессия изменились. Откройте редактор токена заново.',
    'The list or your session has changed. Open the token editor again.',
  ],
})
