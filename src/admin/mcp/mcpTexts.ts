import { defineTexts } from '@/lib/texts'

/** What the screen says as a whole, and what several of its parts say. */
export default defineTexts('adminMcp', {
  title: ['MCP-контур', 'MCP access'],

  'state.loading': ['Загружаем MCP-контур', 'Loading MCP access'],
  'state.loadingHint': [
    'Проверяем каталог прав, токены и журнал безопасности.',
    'Checking the catalogue of rights, the tokens and the security log.',
  ],
  'state.loadError': ['Не удалось загрузить MCP-контур', 'MCP access could not be loaded'],
  'state.errorTitle': ['MCP-контур недоступен', 'MCP access is unavailable'],
  'state.refreshErrorTitle': ['Не удалось обновить снимок', 'What you see could not be refreshed'],

  'hero.eyebrow': ['Управляемый AI-контур', 'AI access under control'],
  'hero.title': ['Контролируемый доступ ИИ к Kivrel', 'Controlled access of AI to Kivrel'],
  'hero.body': [
    'Выдавайте только необходимые права, ограничивайте адреса и срок. Выдача прав и есть подтверждение: действия в их пределах выполняются сразу и записываются в журнал. Отдельный одноразовый допуск нужен только для удаления данных людей, денег, восстановления базы и прав администраторов.',
    'Grant only the rights that are needed, and limit addresses and lifetime. Granting a right is the confirmation: whatever it covers is done at once and written to the log. A one-time approval is needed only for deleting people’s data, for money, for restoring the database and for the rights of administrators.',
  ],
  'hero.allowedApi': ['Только разрешённые API', 'Only permitted APIs'],
  'hero.instantRevoke': ['Мгновенный отзыв', 'Revoked in an instant'],
  'hero.audit': ['Полный аудит действий', 'Every action is logged'],
  'hero.stepUp': ['Токен, IP/CIDR и 2FA', 'Token, IP/CIDR and 2FA'],

  'endpoint.label': ['Потоковый HTTP-адрес', 'Streamable HTTP address'],
  'endpoint.oauthActive': ['OAuth 2.0 client_credentials активен', 'OAuth 2.0 client_credentials is on'],
  'endpoint.patMode': ['Активен режим совместимости PAT', 'Compatibility mode with access tokens (PAT)'],
  'endpoint.capabilities': ['Возможности', 'Capabilities'],
  'endpoint.operations': ['Операции', 'Operations'],

  'field.currentPassword': ['Текущий пароль', 'Current password'],
  'field.twoFactor': ['Код 2FA', '2FA code'],
  'field.twoFactorRequired': ['Код 2FA, обязательно', '2FA code, required'],
  'create.needName': ['название от трёх букв', 'a name of at least three letters'],
  'create.needScopes': ['хотя бы одна возможность', 'at least one capability'],
  'create.needDays': ['срок в допустимых пределах', 'a lifetime within the limit'],
  'create.needAck': ['галочка подтверждения критических прав', 'the tick that confirms critical rights'],
  'create.needPassword': ['текущий пароль', 'your current password'],
  'create.needCode': ['шесть цифр кода 2FA', 'the six digits of the 2FA code'],
  'approval.needToken': ['активный токен', 'an active token'],
  'approval.needOperation': ['операция', 'an operation'],

  'operation.invalidInput': [
    'Параметры операции слишком велики или имеют недопустимую структуру.',
    'The parameters of the operation are too large, or their structure isn’t allowed.',
  ],
  'operation.copyFailed': ['Не удалось скопировать значение', 'The value could not be copied'],
})
