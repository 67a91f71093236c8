import { defineTexts } from '@/lib/texts'

export default defineTexts('adminReports', {
  title: ['Жалобы пользователей', 'User complaints'],
  'hero.eyebrow': ['Модерация', 'Moderation'],
  'hero.title': ['Очередь жалоб', 'Complaint queue'],
  'hero.description': [
    'Проверьте, что произошло, и примите решение. Отправитель жалобы получит уведомление.',
    'Check what happened and make a decision. The person who complained will be notified.',
  ],

  'stats.label': ['Сводка очереди', 'Queue summary'],
  'stats.total': ['Всего по фильтру', 'Matching the filter'],
  'stats.visible': ['На этой странице', 'On this page'],
  'stats.serverPage': ['Подтверждено сервером', 'Confirmed by the service'],
  'stats.page': ['Страница', 'Page'],
  'stats.noCeiling': ['Можно пройти весь список', 'You can go through the whole list'],

  'filters.label': ['Статус жалоб', 'Complaint status'],
  'status.pending': ['Ожидает', 'Pending'],
  'status.resolved': ['Решена', 'Resolved'],
  'status.dismissed': ['Отклонена', 'Dismissed'],
  'status.all': ['Все', 'All'],

  'reason.fraud': ['Мошенничество', 'Fraud'],
  'reason.no_show': ['Не приехал', 'No-show'],
  'reason.rude_behavior': ['Грубость или оскорбления', 'Rudeness or insults'],
  'reason.fake_rating': ['Накрутка рейтинга', 'Fake ratings'],
  'reason.inappropriate': ['Неприемлемый контент', 'Inappropriate content'],
  'reason.other': ['Другое', 'Something else'],

  'state.refreshErrorTitle': ['Не удалось обновить очередь', 'The queue could not be refreshed'],
  'state.errorTitle': ['Не удалось загрузить жалобы', 'The complaints could not be loaded'],
  'state.loadError': ['Не удалось загрузить очередь жалоб', 'The complaint queue could not be loaded'],
  'state.empty': ['Жалоб с таким статусом нет', 'There are no complaints with this status'],
  'state.emptyHint': [
    'Сервер подтвердил пустой результат для фильтра «{status}».',
    'The service has confirmed that there is nothing under “{status}”.',
  ],

  'list.label': ['Жалобы', 'Complaints'],
  'column.report': ['Жалоба', 'Complaint'],
  'column.reported': ['На кого', 'About'],
  'column.reporter': ['От кого', 'From'],
  'column.status': ['Статус', 'Status'],
  'column.created': ['Получена', 'Received'],

  'card.participants': ['Участники', 'People involved'],
  'card.reporter': ['Отправитель жалобы', 'Complaint from'],
  'card.reported': ['Пользователь, на которого пожаловались', 'Complaint about'],
  'card.reportCount': ['Всего жалоб', 'Total complaints'],
  'card.comment': ['Комментарий пользователя', 'User’s comment'],
  'card.request': ['Связанная заявка', 'Related request'],
  'card.actionHint': [
    'Решение применяется атомарно только к этой жалобе.',
    'The decision applies to this complaint alone.',
  ],
  'card.resolvedAt': ['Обработано', 'Decided'],
  'card.adminNote': ['Комментарий модератора', 'Moderator’s comment'],
  'value.noComment': ['Комментарий не приложен', 'No comment added'],
  'value.noAdminNote': ['Комментарий модератора не сохранён', 'The moderator left no comment'],

  'action.ban': ['Заблокировать', 'Block'],
  'action.warn': ['Предупредить', 'Warn'],
  'action.dismiss': ['Отклонить', 'Dismiss'],

  'dialog.ban.eyebrow': ['Критичное действие', 'Critical action'],
  'dialog.ban.title': ['Заблокировать пользователя?', 'Block this user?'],
  'dialog.ban.description': [
    'Жалоба #{report} будет решена, а доступ пользователя {user} отключён. Проверьте доказательства и укажите основание.',
    'Complaint #{report} will be resolved, and {user} will lose access. Check the evidence and give the reason.',
  ],
  'dialog.ban.confirm': ['Решить и заблокировать', 'Resolve and block'],
  'dialog.warn.eyebrow': ['Внешнее уведомление', 'Sent as a notification'],
  'dialog.warn.title': ['Отправить предупреждение?', 'Send a warning?'],
  'dialog.warn.description': [
    'Жалоба #{report} будет решена, а пользователь {user} получит текст комментария как уведомление.',
    'Complaint #{report} will be resolved, and {user} will receive your comment as a notification.',
  ],
  'dialog.warn.confirm': ['Решить и предупредить', 'Resolve and warn'],
  'dialog.dismiss.eyebrow': ['Решение модератора', 'Moderator’s decision'],
  'dialog.dismiss.title': ['Отклонить жалобу?', 'Dismiss this complaint?'],
  'dialog.dismiss.description': [
    'Жалоба #{report} будет закрыта без ограничения пользователя {user}. Комментарий можно добавить для аудита.',
    'Complaint #{report} will be closed with no restrictions on {user}. You can add a comment for the record.',
  ],
  'dialog.dismiss.confirm': ['Отклонить жалобу', 'Dismiss complaint'],
  'dialog.pending': ['Применяем…', 'Applying…'],
  'dialog.note': ['Комментарий модератора', 'Moderator’s comment'],
  'dialog.noteRequiredHint': ['Обязательно, минимум 5 символов', 'Required, at least 5 characters'],
  'dialog.noteOptionalHint': ['Необязательно', 'Optional'],
  'dialog.notePlaceholder': [
    'Зафиксируйте основание решения без лишних персональных данных',
    'Give the reason for the decision, with no more personal data than needed',
  ],
  'dialog.noteCount': ['{count} из {limit}', '{count} of {limit}'],
  'dialog.noteMissing': ['Сначала укажите основание решения.', 'Give the reason for the decision first.'],

  'operation.failed': [
    'Не удалось применить решение по жалобе',
    'The decision on the complaint could not be applied',
  ],
  'operation.decidedBefore': [
    'Решение уже принято. Если его приняли не вы, ваше не применено.',
    'A decision has already been made. If someone else made it, yours was not applied.',
  ],
  'operation.unclear': [
    'Сервер не подтвердил решение. Проверьте статус жалобы в списке, прежде чем повторять.',
    'The service has not confirmed the decision. Check the complaint’s status in the list before you try again.',
  ],
  'operation.banSuccess': ['Жалоба решена, пользователь заблокирован', 'Complaint resolved, user blocked'],
  'operation.warnSuccess': ['Жалоба решена, предупреждение создано', 'Complaint resolved, warning sent'],
  'operation.dismissSuccess': ['Жалоба отклонена', 'Complaint dismissed'],
})
