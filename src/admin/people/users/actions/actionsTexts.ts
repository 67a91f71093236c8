import { defineTexts } from '@/lib/texts'

export default defineTexts('adminUsers', {
  'dialog.pending': ['Применяем…', 'Working on it…'],
  'dialog.status.eyebrow': ['Изменение доступа', 'Access'],
  'dialog.status.activateTitle': ['Активировать пользователя?', 'Unblock this user?'],
  'dialog.status.blockTitle': ['Заблокировать пользователя?', 'Block this user?'],
  'dialog.status.activateDescription': [
    'Аккаунт {name} снова получит доступ к сервису.',
    '{name} will be able to sign in again.',
  ],
  'dialog.status.blockDescription': [
    'Аккаунт {name} потеряет доступ к сервису до повторной активации.',
    '{name} will be signed out and won’t be able to sign in until access is restored.',
  ],
  'dialog.status.activateConfirm': ['Активировать', 'Unblock'],
  'dialog.status.blockConfirm': ['Заблокировать', 'Block'],
  'operation.activated': ['Пользователь активирован', 'User unblocked'],
  'operation.blocked': ['Пользователь заблокирован', 'User blocked'],
  'operation.statusFailed': [
    'Не удалось изменить доступ пользователя',
    'The user’s access could not be changed',
  ],

  'dialog.premium.eyebrow': ['Изменение привилегий', 'Privileges'],
  'dialog.premium.title': ['Изменить премиум-статус?', 'Change the Premium status?'],
  'dialog.premium.description': [
    'Для пользователя {name} будет установлен статус «{status}» без срока действия.',
    '{name} will get the status “{status}” with no end date.',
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
    '{name} will lose access, and their personal data will be anonymised. Related history will be kept so that the service’s records stay complete.',
  ],
  'dialog.delete.confirm': ['Удалить и обезличить', 'Delete'],
  'dialog.delete.typeEmail': [
    'Для подтверждения введите точную электронную почту пользователя:',
    'To confirm, enter the user’s exact email address:',
  ],
  'dialog.delete.typeOther': ['Для подтверждения введите точно:', 'To confirm, enter exactly:'],
  'dialog.delete.hint': ['Точное значение без изменений', 'Exactly as shown'],
  'operation.deleted': ['Пользователь удалён и обезличен', 'User deleted'],
  'operation.deleteFailed': ['Не удалось удалить пользователя', 'The user could not be deleted'],

  'fingerprint.title': ['Карта радиоопор', 'Radio anchors'],
  'fingerprint.loading': ['Загружаем сведения о вкладах…', 'Loading the contributions…'],
  'fingerprint.loadFailed': [
    'Не удалось загрузить сведения о вкладах в карту опор',
    'The contributions to the radio anchors could not be loaded',
  ],
  'fingerprint.open': [
    'Перенесено в базу: {promoted}, откатано: {rolledBack}.',
    'Added to the shared map: {promoted}, rolled back: {rolledBack}.',
  ],
  'fingerprint.blocked': [
    'Перенос из карантина заблокирован. Перенесено: {promoted}, откатано: {rolledBack}.',
    'New contributions are blocked from the shared map. Added: {promoted}, rolled back: {rolledBack}.',
  ],
  'fingerprint.rollback': ['Откатить все вклады', 'Roll back all contributions'],
  'fingerprint.unblock': ['Снять блокировку переноса', 'Unblock contributions'],

  'dialog.fingerprintRollback.title': [
    'Откатить вклады аккаунта в карту опор?',
    'Roll back this account’s contributions to the radio anchors?',
  ],
  'dialog.fingerprintRollback.description': [
    'Все голоса {name} за точки Wi-Fi и вышки будут удалены, общие опоры пересчитаны по остальным участникам, а новые наблюдения этого аккаунта перестанут переноситься из карантина до снятия блокировки.',
    'All of {name}’s votes for Wi-Fi points and cell towers will be deleted, and the shared anchors will be recalculated from everyone else’s. New observations from this account will stay in quarantine until you unblock them.',
  ],
  'dialog.fingerprintRollback.confirm': ['Откатить и заблокировать', 'Roll back and block'],
  'operation.fingerprintRolledBack': [
    'Вклады откатаны: удалено голосов {removed}, перенос заблокирован',
    'Contributions rolled back: {removed}. New ones are blocked',
  ],
  'operation.fingerprintRollbackFailed': [
    'Не удалось откатить вклады в карту опор',
    'The contributions could not be rolled back',
  ],
  'dialog.fingerprintUnblock.title': ['Снять блокировку переноса?', 'Unblock contributions?'],
  'dialog.fingerprintUnblock.description': [
    'Наблюдения {name}, которые ещё лежат в карантине, и новые снова начнут переноситься в карту опор. Уже откатанные голоса не вернутся.',
    '{name}’s new observations, and those still in quarantine, will be added to the radio anchors again. Votes already rolled back won’t return.',
  ],
  'dialog.fingerprintUnblock.confirm': ['Снять блокировку', 'Unblock'],
  'operation.fingerprintUnblocked': ['Блокировка переноса снята', 'Contributions unblocked'],
  'operation.fingerprintUnblockFailed': [
    'Не удалось снять блокировку переноса',
    'The contributions could not be unblocked',
  ],
  'fingerprint.unclear': [
    'Сервер не подтвердил изменение. Посмотрите на сведения о вкладах, прежде чем повторять.',
    'The service has not confirmed the change. Check the contributions before you try again.',
  ],
})
