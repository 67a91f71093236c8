import { defineTexts } from '@/lib/texts'

/** Issuing, changing and revoking access. */
export default defineTexts('adminMcp', {
  'create.eyebrow': ['Минимально необходимые права', 'As few rights as possible'],
  'create.title': ['Новый MCP-доступ', 'New MCP access'],
  'create.body': [
    'Начните с готового профиля, затем при необходимости уточните отдельные возможности.',
    'Begin with a ready-made profile, then adjust single capabilities if need be.',
  ],
  'create.expiryLimit': ['Максимальный срок: {days} дн.', 'Longest lifetime: {days} days.'],
  'create.expiryHint': [
    'Для критических прав сервер принудительно сокращает срок.',
    'For critical rights the service shortens it by itself.',
  ],
  'create.missing': ['Чтобы создать доступ, не хватает:', 'To create this access, there is still missing:'],
  'edit.missing': ['Чтобы применить права, не хватает:', 'To apply the rights, there is still missing:'],

  'field.name': ['Название доступа', 'Name of the access'],
  'field.namePlaceholder': ['Например: диагностика сервера', 'For example: server diagnostics'],
  'field.expiryDays': ['Срок действия, дней', 'Lifetime in days'],
  'field.extendDays': ['Продлить от сегодня, дней', 'Extend from today, in days'],
  'field.keepExpiry': ['Не менять срок', 'Leave it as it is'],
  'field.allowedIps': ['Разрешённые IP-адреса или сети CIDR', 'Allowed IP addresses or CIDR networks'],
  'field.allowedIpsPlaceholder': [
    'Пусто — любой адрес с действительным токеном',
    'Empty: any address with a valid token',
  ],
  'profile.title': ['Профиль доступа', 'Access profile'],
  'capability.title': ['Точные возможности', 'Exact capabilities'],
  'risk.low': ['Низкий риск', 'Low risk'],
  'risk.medium': ['Средний риск', 'Medium risk'],
  'risk.high': ['Высокий риск', 'High risk'],
  'risk.critical': ['Критический риск', 'Critical risk'],
  'stepUp.createAck': [
    'Подтверждаю создание доступа с критическими MCP-правами.',
    'I confirm that this access gets critical MCP rights.',
  ],
  'stepUp.editAck': [
    'Подтверждаю изменение критических MCP-прав этого токена.',
    'I confirm the change of this token’s critical MCP rights.',
  ],

  'action.createToken': ['Создать токен', 'Create the token'],
  'action.creatingToken': ['Создаём токен…', 'Creating the token…'],
  'action.editRights': ['Изменить права', 'Change the rights'],
  'action.revoke': ['Отозвать', 'Revoke'],
  'action.applyRights': ['Применить права', 'Apply the rights'],
  'action.saving': ['Сохраняем…', 'Saving…'],
  'action.cancel': ['Отмена', 'Cancel'],

  'tokens.eyebrow': ['Выданные учётные данные', 'Issued credentials'],
  'tokens.title': ['MCP-токены', 'MCP tokens'],
  'tokens.body': [
    'Секреты здесь не хранятся: видны только идентификаторы, ограничения и состояние.',
    'No secrets are kept here: you see only identifiers, limits and state.',
  ],
  'tokens.count': ['Всего: {count}', 'In total: {count}'],
  'tokens.allowedIps': ['IP-ограничение:', 'Limited to IP:'],
  'tokens.expires': ['Истекает:', 'Expires:'],
  'tokens.lastUsed': ['Последний вызов:', 'Last used:'],
  'state.emptyTokens': [
    'Токенов пока нет. Создайте первый доступ по минимальному профилю.',
    'There are no tokens yet. Create the first access with the smallest profile.',
  ],
  'value.anyIp': ['Любой IP-адрес', 'Any IP address'],
  'status.active': ['Активен', 'Active'],
  'status.expired': ['Истёк', 'Expired'],
  'status.revoked': ['Отозван', 'Revoked'],

  'dialog.revoke.eyebrow': ['Немедленное прекращение доступа', 'Access ends at once'],
  'dialog.revoke.title': ['Отозвать MCP-токен?', 'Revoke the MCP token?'],
  'dialog.revoke.description': [
    'Токен «{name}» перестанет работать, а его активные сессии будут закрыты.',
    'The token “{name}” stops working, and its active sessions are closed.',
  ],
  'dialog.revoke.confirm': ['Отозвать токен', 'Revoke the token'],
  'dialog.revoke.pending': ['Отзываем…', 'Revoking…'],

  'notice.secretUnseen': [
    'Токен «{name}» создан, но секрет никто не увидел: вы ушли со страницы. Отзовите его в списке MCP-токенов.',
    'The token “{name}” has been created, but nobody has seen its secret: you had left the page. Revoke it in the list of MCP tokens.',
  ],
  'notice.tokenUpdated': [
    'Права обновлены. Активные сессии этого токена закрыты; клиент должен переподключиться.',
    'The rights have been changed. The token’s active sessions are closed; its client has to connect again.',
  ],
  'notice.tokenRevoked': [
    'Токен «{name}» отозван, активные сессии закрыты.',
    'The token “{name}” has been revoked, and its active sessions are closed.',
  ],
  'operation.createFailed': [
    'Не удалось создать MCP-токен',
    'The MCP token could not be created. For critical rights, check your password, the 2FA code and your two-factor protection.',
  ],
  'operation.createUnclear': [
    'Ответ не получен, и секрет уже не узнать. Возможно, токен «{name}» всё же создан: проверьте список ниже и отзовите его там, прежде чем создавать новый.',
    'The reply was lost, and with it the secret. The token “{name}” may exist all the same: look at the list below and revoke it there before you create a new one.',
  ],
  'operation.updateFailed': [
    'Не удалось обновить MCP-токен',
    'The MCP token could not be changed. For critical rights, check your password, the 2FA code and your two-factor protection.',
  ],
  'operation.updateUnclear': [
    'Ответ не получен: права могли измениться. Сверьте их в списке, прежде чем повторять.',
    'The reply was lost: the rights may have been changed. Compare them with the list before you try again.',
  ],
  'operation.revokeFailed': ['Не удалось отозвать MCP-токен', 'The MCP token could not be revoked'],
  'operation.revokeUnclear': [
    'Ответ не получен: токен мог быть отозван. Закройте это окно и посмотрите на его состояние в списке.',
    'The reply was lost: the token may have been revoked. Close this window and look at its state in the list.',
  ],
  'state.staleEditor': [
    'Список или сессия изменились. Откройте редактор токена заново.',
    'The list or your session has changed. Open the token’s editor anew.',
  ],
})
