import { defineTexts } from '@/lib/texts'

export default defineTexts('adminRequests', {
  title: ['Заявки', 'Requests'],

  'action.edit': ['Изменить', 'Edit'],
  'action.editNamed': ['Изменить заявку {id}', 'Edit the request {id}'],
  'action.delete': ['Удалить', 'Delete'],
  'action.deleteNamed': ['Удалить заявку {id}', 'Delete the request {id}'],

  'hero.kicker': ['Помощь на дороге', 'Roadside help'],
  'hero.heading': ['Все заявки сервиса', 'All requests of the service'],
  'hero.subtitle': [
    'Заявитель и помощник сразу узнают об отмене и удалении.',
    'Requester and helper hear at once when a request is cancelled or deleted.',
  ],

  'stats.label': ['Сводка по заявкам', 'Summary of the requests'],
  'stats.total': ['Всего', 'In all'],
  'stats.active': ['Активны', 'Open'],
  'stats.inProgress': ['Выполняются', 'In progress'],
  'stats.completed': ['Завершены', 'Completed'],
  'stats.cancelled': ['Отменены', 'Cancelled'],

  'filter.label': ['Фильтры заявок', 'Filter the requests'],
  'filter.search': ['Поиск', 'Search'],
  'filter.searchPlaceholder': ['ID, адрес, описание или пользователь', 'ID, address, description or user'],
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

  'state.errorTitle': ['Не удалось получить заявки', 'The requests could not be fetched'],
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

  'details.title': ['Детали заявки', 'Details of the request'],
  'details.problemType': ['Тип проблемы', 'Problem'],
  'details.description': ['Описание', 'Description'],
  'details.address': ['Адрес', 'Address'],
  'details.coordinates': ['Координаты', 'Coordinates'],
  'details.amount': ['Цена заявки', 'Price of the request'],
  'details.status': ['Статус', 'Status'],
  'details.created': ['Создана', 'Created'],
  'details.requester': ['Заявитель', 'Requester'],

  'editor.title': ['Изменить заявку', 'Edit the request'],
  'editor.descriptionRule': ['От 10 до 500 символов', '10 to 500 characters'],
  'editor.amountRule': ['От 100 до 100 000 ₽, не точнее копейки', '100 to 100,000 ₽, no parts of a kopeck'],
  'editor.agreedNote': [
    'Помощник уже выбран: сумма, о которой они договорились, не изменится.',
    'A helper has been chosen: what they have agreed on stays the same.',
  ],
  'editor.cancelNote': [
    'Заявитель и помощник сразу узнают об отмене. Вернуть заявку в работу нельзя.',
    'Its author and the helper hear of it at once. It can’t be taken back.',
  ],
  'editor.save': ['Сохранить', 'Save'],
  'editor.saving': ['Сохраняем…', 'Saving…'],
  'editor.stale': [
    'Данные заявки изменились. Закройте форму и откройте её снова.',
    'The request has changed meanwhile. Close the form and open it again.',
  ],
  'editor.noChanges': ['Нет изменений для сохранения.', 'There is nothing to save.'],
  'editor.invalid': ['Проверьте заполненные поля.', 'Check what is filled in.'],

  'dialog.deleteEyebrow': ['Необратимое действие', 'This can’t be undone'],
  'dialog.deleteTitle': ['Удалить заявку?', 'Delete the request?'],
  'dialog.deleteDescription': [
    'Заявка {id} будет удалена из очереди.',
    'The request {id} will be deleted from the queue.',
  ],
  'dialog.deleteConfirm': ['Удалить заявку', 'Delete the request'],
  'dialog.deletePending': ['Удаляем…', 'Deleting…'],
  'dialog.deleteTypePrompt': [
    'Введите полный ID заявки для подтверждения',
    'Type the full ID of the request to confirm',
  ],
  'dialog.deleteTypeHint': ['Значение должно совпасть посимвольно.', 'Every character has to match.'],

  'operation.updated': ['Заявка обновлена', 'The request has been updated'],
  'operation.saveFailed': ['Не удалось сохранить заявку', 'The request could not be saved'],
  'operation.deleted': ['Заявка удалена', 'The request has been deleted'],
  'operation.deleteFailed': ['Не удалось удалить заявку', 'The request could not be deleted'],
  'operation.unclear': [
    'Сервер не подтвердил результат. Проверьте заявку в списке, прежде чем повторять.',
    'The service has not confirmed this. Look at the request in the list before you try again.',
  ],
})
