import { defineTexts } from '@/lib/texts'

/** What the screen says as a whole, and what several of its parts say. */
export default defineTexts('adminMcp', {
  title: ['MCP-контур', 'MCP access'],

  'state.loading': ['Загружаем MCP-контур', 'Loading MCP access'],
  'state.loadingHint': [
    'Проверяем каталог прав, токены и журнал безопасности.',
    'Checking the rights catalogue, the tokens and the security log.',
  ],
  'state.loadError': ['Не удалось загрузить MCP-контур', 'MCP access could not be loaded'],
  'state.errorTitle': ['MCP-контур недоступен', 'MCP access is unavailable'],
  'state.refreshErrorTitle': ['Не удалось обновить снимок', 'The data could not be refreshed'],

  'hero.eyebrow': ['Управляемый AI-контур', 'Managed AI access'],
  'hero.title': ['Контролируемый доступ ИИ к Kivrel', 'Controlled AI access to Kivrel'],
  'hero.body': [
    'Выдавайте только необходимые права, ограничивайте адреса и срок. Выдача прав и есть подтверждение: действия в их пределах выполняются сразу и записываются в журнал. Отдельный одноразовый допуск нужен только для удаления данных людей, денег, восстановления базы и прав администраторов.',
    'Grant only the rights that are needed, and limit the addresses and the lifetime. Granting a right counts as confirmation: anything it covers is carried out immediately and logged. A separate one-time approval is needed only for deleting people’s data, handling money, restoring the database and changing administrators’ rights.',
  ],
  'hero.allowedApi': ['Только разрешённые API', 'Only permitted APIs'],
  'hero.instantRevoke': ['Мгновенный отзыв', 'Instant revocation'],
  'hero.audit': ['Полный аудит действий', 'Every action is logged'],
  'hero.stepUp': ['Токен, IP/CIDR и 2FA', 'Token, IP/CIDR and 2FA'],

  'endpoint.label': ['Потоковый HTTP-адрес', 'Streamable HTTP address'],
  'endpoint.oauthActive': ['OAuth 2.0 client_credentials активен', 'OAuth 2.0 client_credentials is on'],
  'endpoint.patMode': ['Активен режим совместимости PAT', 'Access token (PAT) compatibility mode is on'],
  'endpoint.capabilities': ['Возможности', 'Capabilities'],
  'endpoint.operations': ['Операции', 'Operations'],

  'field.currentPassword': ['Текущий пароль', 'Current password'],
  'field.twoFactor': ['Код 2FA', '2FA code'],
  'field.twoFactorRequired': ['Код 2FA, обязательно', '2FA code, required'],
  'create.needName': ['название от трёх букв', 'a name of at least three letters'],
  'create.needScopes': ['хотя бы одна возможность', 'at least one capability'],
  'create.needDays': ['срок в допустимых пределах', 'a lifetime within the limit'],
  'create.needAck': ['галочка подтверждения критических прав', 'a tick to confirm critical rights'],
  'create.needPassword': ['текущий пароль', 'your current password'],
  'create.needCode': ['шесть цифр кода 2FA', 'the six digits of the 2FA code'],
  'approval.needToken': ['активный токен', 'an active token'],
  'approval.needOperation': ['операция', 'an operation'],

  'operation.invalidInput': [
    'Параметры операции слишком велики или имеют недопустимую структуру.',
    'The operation parameters are too large or have an invalid structure.',
  ],
  'operation.copyFailed': ['Не удалось скопировать значение', 'The value could not be copied'],
})
