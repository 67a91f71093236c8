import { defineTexts } from '@/lib/texts'

export default defineTexts('adminRequests', {
  title: ['Заявки', 'Requests'],

  'action.edit': ['Изменить', 'Edit'],
  'action.editNamed': ['Изменить заявку {id}', 'Edit request {id}'],
  'action.delete': ['Удалить', 'Delete'],
  'action.deleteNamed': ['Удалить заявку {id}', 'Delete request {id}'],

  'hero.kicker': ['Помощь на дороге', 'Roadside help'],
  'hero.heading': ['Все заявки сервиса', 'All requests in the service'],
  'hero.subtitle': [
    'Заявитель и помощник сразу узнают об отмене и удалении.',
    'The requester and the helper are told at once when a request is cancelled or deleted.',
  ],

  'stats.label': ['Сводка по заявкам', 'Request summary'],
  'stats.total': ['Всего', 'Total'],
  'stats.active': ['Активны', 'Open'],
  'stats.inProgress': ['Выполняются', 'In progress'],
  'stats.completed': ['Завершены', 'Completed'],
  'stats.cancelled': ['Отменены', 'Cancelled'],

  'filter.label': ['Фильтры заявок', 'Request filters'],
  'filter.search': ['Поиск', 'Search'],
  'filter.searchPlaceholder': ['ID, адрес, описание или пользователь', 'ID, address, text or user'],
  'filter.status': ['Статус', 'Status'],
  'filter.statusAll': ['Все статусы', 'All statuses'],
  'filter.type': ['Тип проблемы', 'Problem'],
  'filter.typeAll': ['Все типы', 'All problems'],
  'filter.reset': ['Сбросить', 'Reset'],

  'table.label': ['Заявки о помощи', 'Requests for help'],
  'column.problem': ['Проблема', 'Problem'],
  'column.requester': ['Заявитель', 'Requester'],
  'column.amount': ['Цена', 'Price'],
  'column.status': ['Статус', 'Status'],
  'column.created': ['Создана', 'Created'],

  'state.errorTitle': ['Не удалось получить заявки', 'The requests could not be loaded'],
  'state.loadError': ['Не удалось загрузить заявки', 'The requests could not be loaded'],
  'state.cached': [
    'Ниже сохранён последний подтверждённый снимок.',
    'The last confirmed state is still shown below.',
  ],
  'state.emptyTitle': ['Заявок не найдено', 'No requests found'],
  'state.emptyBody': [
    'Измените фильтры или повторите обновление позднее.',
    'Change the filters, or refresh again later.',
  ],

  'value.unknownRequester': ['Заявитель не указан', 'No requester given'],
  'value.unknown': ['Неизвестно', 'Unknown'],

  'details.title': ['Детали заявки', 'Request details'],
  'details.problemType': ['Тип проблемы', 'Problem'],
  'details.description': ['Описание', 'Description'],
  'details.address': ['Адрес', 'Address'],
  'details.coordinates': ['Координаты', 'Coordinates'],
  'details.amount': ['Цена заявки', 'Request price'],
  'details.status': ['Статус', 'Status'],
  'details.created': ['Создана', 'Created'],
  'details.requester': ['Заявитель', 'Requester'],

  'editor.title': ['Изменить заявку', 'Edit request'],
  'editor.descriptionRule': ['От 10 до 500 символов', '10 to 500 characters'],
  'editor.amountRule': ['От 100 до 100 000 ₽, не точнее копейки', '100 to 100,000 ₽, to the nearest kopeck'],
  'editor.agreedNote': [
    'Помощник уже выбран: сумма, о которой они договорились, не изменится.',
    'A helper has already been chosen: the amount they agreed on won’t change.',
  ],
  'editor.cancelNote': [
    'Заявитель и помощник сразу узнают об отмене. Вернуть заявку в работу нельзя.',
    'The requester and the helper will be told at once. A cancelled request can’t be reopened.',
  ],
  'editor.save': ['Сохранить', 'Save'],
  'editor.saving': ['Сохраняем…', 'Saving…'],
  'editor.stale': [
    'Данные заявки изменились. Закройте форму и откройте её снова.',
    'The request has since changed. Close the form and open it again.',
  ],
  'editor.noChanges': ['Нет изменений для сохранения.', 'There are no changes to save.'],
  'editor.invalid': ['Проверьте заполненные поля.', 'Check the fields you have filled in.'],

  'dialog.deleteEyebrow': ['Необратимое действие', 'This can’t be undone'],
  'dialog.deleteTitle': ['Удалить заявку?', 'Delete this request?'],
  'dialog.deleteDescription': [
    'Заявка {id} будет удалена из очереди.',
    'Request {id} will be deleted from the queue.',
  ],
  'dialog.deleteConfirm': ['Удалить заявку', 'Delete request'],
  'dialog.deletePending': ['Удаляем…', 'Deleting…'],
  'dialog.deleteTypePrompt': [
    'Введите полный ID заявки для подтверждения',
    'To confirm, enter the full request ID:',
  ],
  'dialog.deleteTypeHint': ['Значение должно совпасть посимвольно.', 'Exactly as shown'],

  'operation.updated': ['Заявка обновлена', 'Request updated'],
  'operation.saveFailed': ['Не удалось сохранить заявку', 'The request could not be saved'],
  'operation.deleted': ['Заявка удалена', 'Request deleted'],
  'operation.deleteFailed': ['Не удалось удалить заявку', 'The request could not be deleted'],
  'operation.unclear': [
    'Сервер не подтвердил результат. Проверьте заявку в списке, прежде чем повторять.',
    'The service has not confirmed this. Check the request in the list before you try again.',
  ],
})
