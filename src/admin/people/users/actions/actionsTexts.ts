import { defineTexts } from '@/lib/texts'

export default defineTexts('adminUsers', {
  'dialog.pending': ['Применяем…', 'Working on it…'],
  'dialog.status.eyebrow': ['Изменение доступа', 'Access'],
  'dialog.status.activateTitle': ['Активировать пользователя?', 'Restore this user’s access?'],
  'dialog.status.blockTitle': ['Заблокировать пользователя?', 'Block this user?'],
  'dialog.status.activateDescription': [
    'Аккаунт {name} снова получит доступ к сервису.',
    '{name} will be able to sign in again.',
  ],
  'dialog.status.blockDescription': [
    'Аккаунт {name} потеряет доступ к сервису до повторной активации.',
    '{name} will be signed out and can’t come back until access is restored.',
  ],
  'dialog.status.activateConfirm': ['Активировать', 'Restore access'],
  'dialog.status.blockConfirm': ['Заблокировать', 'Block'],
  'operation.activated': ['Пользователь активирован', 'The user has access again'],
  'operation.blocked': ['Пользователь заблокирован', 'The user is blocked'],
  'operation.statusFailed': [
    'Не удалось изменить доступ пользователя',
    'The user’s access could not be changed',
  ],

  'dialog.premium.eyebrow': ['Изменение привилегий', 'Privileges'],
  'dialog.premium.title': ['Изменить премиум-статус?', 'Change the Premium status?'],
  'dialog.premium.description': [
    'Для пользователя {name} будет установлен статус «{status}» без срока действия.',
    '{name} gets the status “{status}” for good.',
  ],
  'dialog.premium.confirm': ['Применить статус', 'Apply'],
  'operation.premiumUpdated': ['Премиум-статус изменён: {status}', 'Premium status changed: {status}'],
  'operation.premiumFailed': [
    'Не удалось изменить премиум-статус',
    'The Premium status could not be changed',
  ],

  'dialog.delete.eyebrow': ['Необратимое действие', 'This can’t be undone'],
  'dialog.delete.title': ['Удалить пользователя?', 'Delete this user?'],
  'dialog.delete.description': [
    'Доступ {name} будет отозван, персональные данные обезличены, а связанная история сохранена для целостности сервиса.',
    '{name} loses access, and all personal data. What others have had to do with them stays, without a name.',
  ],
  'dialog.delete.confirm': ['Удалить и обезличить', 'Delete'],
  'dialog.delete.typeEmail': [
    'Для подтверждения введите точную электронную почту пользователя:',
    'To confirm, enter the exact email address of the user:',
  ],
  'dialog.delete.typeOther': ['Для подтверждения введите точно:', 'To confirm, enter exactly:'],
  'dialog.delete.hint': ['Точное значение без изменений', 'Exactly as shown'],
  'operation.deleted': ['Пользователь удалён и обезличен', 'The user has been deleted'],
  'operation.deleteFailed': ['Не удалось удалить пользователя', 'The user could not be deleted'],

  'fingerprint.title': ['Карта радиоопор', 'Radio anchors'],
  'fingerprint.loading': ['Загружаем сведения о вкладах…', 'Loading the contributions…'],
  'fingerprint.loadFailed': [
    'Не удалось загрузить сведения о вкладах в карту опор',
    'The contributions to the radio anchors could not be loaded',
  ],
  'fingerprint.open': [
    'Перенесено в базу: {promoted}, откатано: {rolledBack}.',
    'In the shared map: {promoted}, taken back: {rolledBack}.',
  ],
  'fingerprint.blocked': [
    'Перенос из карантина заблокирован. Перенесено: {promoted}, откатано: {rolledBack}.',
    'Nothing more gets into the shared map. In the map: {promoted}, taken back: {rolledBack}.',
  ],
  'fingerprint.rollback': ['Откатить все вклады', 'Take all contributions back'],
  'fingerprint.unblock': ['Снять блокировку переноса', 'Let contributions in again'],

  'dialog.fingerprintRollback.title': [
    'Откатить вклады аккаунта в карту опор?',
    'Take back what this account has brought into the radio anchors?',
  ],
  'dialog.fingerprintRollback.description': [
    'Все голоса {name} за точки Wi-Fi и вышки будут удалены, общие опоры пересчитаны по остальным участникам, а новые наблюдения этого аккаунта перестанут переноситься из карантина до снятия блокировки.',
    'What {name} has said of Wi-Fi points and masts is deleted, and the shared anchors are worked out again from everybody else. Nothing new from this account gets in until you allow it again.',
  ],
  'dialog.fingerprintRollback.confirm': ['Откатить и заблокировать', 'Take back and block'],
  'operation.fingerprintRolledBack': [
    'Вклады откатаны: удалено голосов {removed}, перенос заблокирован',
    'Contributions taken back: {removed}. Nothing new gets in',
  ],
  'operation.fingerprintRollbackFailed': [
    'Не удалось откатить вклады в карту опор',
    'The contributions could not be taken back',
  ],
  'dialog.fingerprintUnblock.title': ['Снять блокировку переноса?', 'Let contributions in again?'],
  'dialog.fingerprintUnblock.description': [
    'Наблюдения {name}, которые ещё лежат в карантине, и новые снова начнут переноситься в карту опор. Уже откатанные голоса не вернутся.',
    'What {name} sends from now on, and what still waits, gets into the radio anchors again. What was taken back doesn’t return.',
  ],
  'dialog.fingerprintUnblock.confirm': ['Снять блокировку', 'Allow'],
  'operation.fingerprintUnblocked': ['Блокировка переноса снята', 'Contributions are let in again'],
  'operation.fingerprintUnblockFailed': [
    'Не удалось снять блокировку переноса',
    'The block could not be lifted',
  ],
  'fingerprint.unclear': [
    'Сервер не подтвердил изменение. Посмотрите на сведения о вкладах, прежде чем повторять.',
    'The service has not confirmed this. Look at the contributions before you try again.',
  ],
})
