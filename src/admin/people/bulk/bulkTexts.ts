import { defineTexts } from '@/lib/texts'

export default defineTexts('adminBulk', {
  title: ['Массовые операции', 'Bulk operations'],
  kicker: ['Пользователи и заявки', 'Users and requests'],
  heading: ['Отметьте записи и выберите действие', 'Select records and choose an action'],
  subtitle: [
    'До действия вы увидите, кого оно затронет, после него — что стало с каждой записью.',
    'You’ll see who it affects before you confirm, and what happened to each record afterwards.',
  ],
  'tabs.label': ['Что менять', 'What to change'],
  'tabs.users': ['Пользователи', 'Users'],
  'tabs.requests': ['Заявки', 'Requests'],

  'list.selectAll.users': ['Выбрать всех на странице', 'Select everybody on this page'],
  'list.selectAll.requests': ['Выбрать все на странице', 'Select all on this page'],
  'selection.user': ['Выбрать пользователя {name}', 'Select user {name}'],
  'selection.request': ['Выбрать заявку: {description}', 'Select request: {description}'],
  'table.user': ['Пользователь', 'User'],
  'table.email': ['Эл. почта', 'Email'],
  'table.request': ['Заявка', 'Request'],
  'table.problemType': ['Тип проблемы', 'Problem'],
  'table.status': ['Статус', 'Status'],
  'table.unnamed': ['Без имени', 'No name'],
  'table.noDescription': ['Описание отсутствует', 'No description'],
  'common.unavailable': ['Не указано', 'Not given'],
  'userStatus.active': ['Активен', 'Active'],
  'userStatus.blocked': ['Заблокирован', 'Blocked'],

  'states.errorTitle': ['Данные не обновлены', 'The list could not be refreshed'],
  'states.loadFailed': [
    'Не удалось загрузить данные. Проверьте соединение и повторите попытку.',
    'The data could not be loaded. Check your connection and try again.',
  ],
  'states.invalidResponse': [
    'Сервер вернул неполный список. Данные не были заменены.',
    'The service sent an incomplete list. The data shown has not been replaced.',
  ],
  'states.empty.users': ['Пользователи на этой странице не найдены', 'There are no users on this page'],
  'states.empty.requests': ['Заявки на этой странице не найдены', 'There are no requests on this page'],
  'states.emptyHint': [
    'Перейдите на другую страницу или обновите список.',
    'Go to another page, or refresh the list.',
  ],

  'actions.title': ['Выбрано записей: {count}', 'Records selected: {count}'],
  'actions.hint.users': [
    'Действие затронет только отмеченных пользователей на текущей странице.',
    'Only the users selected on this page are affected.',
  ],
  'actions.hint.requests': [
    'Действие затронет только отмеченные заявки на текущей странице.',
    'Only the requests selected on this page are affected.',
  ],
  'actions.block': ['Заблокировать', 'Block'],
  'actions.activate': ['Активировать', 'Unblock'],
  'actions.delete': ['Удалить', 'Delete'],
  'actions.export': ['Экспорт CSV', 'Export CSV'],
  'actions.clear': ['Снять выбор', 'Clear selection'],

  'dialog.block.eyebrow': ['Ограничение доступа', 'Restricting access'],
  'dialog.block.title': ['Заблокировать выбранных пользователей?', 'Block the selected users?'],
  'dialog.block.description.one': [
    'Доступ потеряет {count} выбранный пользователь. Остальные записи и другие страницы затронуты не будут.',
    'Users who will lose access: {count}. No other records or pages are affected.',
  ],
  'dialog.block.description.few': [
    'Доступ потеряют {count} выбранных пользователя. Остальные записи и другие страницы затронуты не будут.',
  ],
  'dialog.block.description.many': [
    'Доступ потеряют {count} выбранных пользователей. Остальные записи и другие страницы затронуты не будут.',
  ],
  'dialog.block.description.other': [
    'Доступ потеряют {count} выбранных пользователей. Остальные записи и другие страницы затронуты не будут.',
    'Users who will lose access: {count}. No other records or pages are affected.',
  ],
  'dialog.block.confirm': ['Заблокировать', 'Block'],
  'dialog.block.pending': ['Блокируем…', 'Blocking…'],
  'dialog.block.failed': [
    'Блокировку не удалось подтвердить. Проверьте соединение и повторите попытку.',
    'The block could not be confirmed. Check your connection and try again.',
  ],
  'dialog.activate.eyebrow': ['Восстановление доступа', 'Restoring access'],
  'dialog.activate.title': ['Активировать выбранных пользователей?', 'Unblock the selected users?'],
  'dialog.activate.description.one': [
    'Доступ будет восстановлен для {count} выбранного пользователя. Остальные записи затронуты не будут.',
    'Users who will regain access: {count}. No other records are affected.',
  ],
  'dialog.activate.description.few': [
    'Доступ будет восстановлен для {count} выбранных пользователей. Остальные записи затронуты не будут.',
  ],
  'dialog.activate.description.many': [
    'Доступ будет восстановлен для {count} выбранных пользователей. Остальные записи затронуты не будут.',
  ],
  'dialog.activate.description.other': [
    'Доступ будет восстановлен для {count} выбранных пользователей. Остальные записи затронуты не будут.',
    'Users who will regain access: {count}. No other records are affected.',
  ],
  'dialog.activate.confirm': ['Активировать', 'Unblock'],
  'dialog.activate.pending': ['Активируем…', 'Unblocking…'],
  'dialog.activate.failed': [
    'Активацию не удалось подтвердить. Проверьте соединение и повторите попытку.',
    'The unblocking could not be confirmed. Check your connection and try again.',
  ],
  'dialog.delete.eyebrow': ['Необратимое удаление', 'Permanent deletion'],
  'dialog.delete.title': ['Удалить выбранные записи?', 'Delete the selected records?'],
  'dialog.delete.description.users.one': [
    '{count} выбранный пользователь будет удалён и обезличен вместе со связанными данными цифровых отпечатков. Действие нельзя отменить.',
    'Users who will be deleted and anonymised, together with their radio fingerprints: {count}. This can’t be undone.',
  ],
  'dialog.delete.description.users.few': [
    '{count} выбранных пользователя будут удалены и обезличены вместе со связанными данными цифровых отпечатков. Действие нельзя отменить.',
  ],
  'dialog.delete.description.users.many': [
    '{count} выбранных пользователей будут удалены и обезличены вместе со связанными данными цифровых отпечатков. Действие нельзя отменить.',
  ],
  'dialog.delete.description.users.other': [
    '{count} выбранных пользователей будут удалены и обезличены вместе со связанными данными цифровых отпечатков. Действие нельзя отменить.',
    'Users who will be deleted and anonymised, together with their radio fingerprints: {count}. This can’t be undone.',
  ],
  'dialog.delete.description.requests.one': [
    '{count} выбранная заявка будет безвозвратно удалена. Другие страницы и заявки затронуты не будут.',
    'Requests that will be permanently deleted: {count}. No other pages or requests are affected.',
  ],
  'dialog.delete.description.requests.few': [
    '{count} выбранные заявки будут безвозвратно удалены. Другие страницы и заявки затронуты не будут.',
  ],
  'dialog.delete.description.requests.many': [
    '{count} выбранных заявок будут безвозвратно удалены. Другие страницы и заявки затронуты не будут.',
  ],
  'dialog.delete.description.requests.other': [
    '{count} выбранных заявок будут безвозвратно удалены. Другие страницы и заявки затронуты не будут.',
    'Requests that will be permanently deleted: {count}. No other pages or requests are affected.',
  ],
  'dialog.delete.confirm': ['Удалить записи', 'Delete records'],
  'dialog.delete.pending': ['Удаляем…', 'Deleting…'],
  'dialog.delete.failed': [
    'Удаление не удалось подтвердить. Проверьте соединение и повторите попытку.',
    'The deletion could not be confirmed. Check your connection and try again.',
  ],
  'dialog.delete.typePrompt': [
    'Удаление нельзя отменить. Для подтверждения введите число удаляемых записей:',
    'Deletion can’t be undone. To confirm, enter the number of records to be deleted:',
  ],
  'dialog.delete.typeHint': ['Число записей', 'Number of records'],
  'dialog.chosen': ['Выбранные записи', 'Selected records'],
  'dialog.outdated': [
    'Ничего не отправлено: с записей, которые тем временем изменились, отметка снята.',
    'Nothing was sent: records that have since changed are no longer selected.',
  ],

  'dialog.block.success': ['Заблокировано пользователей: {count}', 'Users blocked: {count}'],
  'dialog.activate.success': ['Активировано пользователей: {count}', 'Users unblocked: {count}'],
  'dialog.delete.success.users': [
    'Удалено и обезличено пользователей: {count}',
    'Users deleted and anonymised: {count}',
  ],
  'dialog.delete.success.requests': ['Удалено заявок: {count}', 'Requests deleted: {count}'],

  'outcome.title': ['Что стало с записями', 'What happened to the records'],
  'outcome.checking': ['Проверяем каждую запись…', 'Checking each record…'],
  'outcome.loadFailed': ['Не удалось проверить', 'The records could not be checked'],
  'outcome.partial': [
    'Сделано не всё. Для остальных записей действие можно повторить.',
    'Not everything was done. You can repeat the action for the remaining records.',
  ],
  'outcome.unclear': [
    'Ответ сервера не пришёл, и он может ещё не закончить. Проверьте ещё раз, прежде чем повторять.',
    'The service has not replied and may not have finished yet. Check again before you repeat the action.',
  ],
  'outcome.check': ['Проверить ещё раз', 'Check again'],
  'outcome.gone.users': ['Удалён', 'Deleted'],
  'outcome.gone.requests': ['Удалена', 'Deleted'],
  'outcome.kept.users': ['Не удалён', 'Not deleted'],
  'outcome.kept.requests': ['Не удалена', 'Not deleted'],

  'csv.id': ['Идентификатор', 'ID'],
  'csv.name': ['Имя', 'Name'],
  'csv.email': ['Эл. почта', 'Email'],
  'csv.phone': ['Телефон', 'Phone'],
  'csv.status': ['Статус', 'Status'],
  'csv.description': ['Описание', 'Description'],
  'csv.problemType': ['Тип проблемы', 'Problem'],
  'csv.amount': ['Сумма', 'Amount'],
  'csv.success': ['CSV создан для записей: {count}', 'Records written to the CSV file: {count}'],
})
