import { defineTexts } from '@/lib/texts'

export default defineTexts('adminNotifications', {
  title: ['Центр уведомлений', 'Notification centre'],
  'action.dashboard': ['К панели администратора', 'Dashboard'],
  'action.review': ['Проверить и отправить', 'Check and send'],
  'action.reset': ['Очистить', 'Clear'],

  'hero.eyebrow': ['Управляемая массовая рассылка', 'Bulk notifications'],
  'hero.title': [
    'Сообщение нужной аудитории — без случайной отправки',
    'A message to the right people, never sent by accident',
  ],
  'hero.body': [
    'Соберите уведомление, проверьте его в живом превью и подтвердите точный текст перед отправкой.',
    'Write the notification, check it in the live preview and confirm the exact text before it is sent.',
  ],
  'hero.exactSession': ['Привязка к текущей админ-сессии', 'Tied to your current session'],
  'hero.preview': ['Предпросмотр до отправки', 'Preview before sending'],
  'hero.confirmation': ['Явное подтверждение действия', 'Sent only after you confirm'],

  'composer.eyebrow': ['Новое уведомление', 'New notification'],
  'composer.title': ['Составьте сообщение', 'Write the message'],
  'composer.body': [
    'Получатели определяются сервером в момент подтверждения. Пустые и некорректные данные не отправляются.',
    'The service selects the recipients when you confirm. Empty or invalid notifications aren’t sent.',
  ],
  'field.target': ['Аудитория', 'Audience'],
  'field.title': ['Заголовок', 'Title'],
  'field.titlePlaceholder': ['Например: Новая версия Kivrel', 'For example: A new version of Kivrel'],
  'field.body': ['Текст уведомления', 'Notification text'],
  'field.bodyPlaceholder': [
    'Коротко объясните, что произошло и что нужно сделать.',
    'Briefly explain what has happened and what people need to do.',
  ],
  'field.link': ['Экран после нажатия (необязательно)', 'Screen to open when tapped (optional)'],
  'field.linkPlaceholder': ['/map или /my-requests', '/map or /my-requests'],
  'field.linkHint': [
    'Разрешён только безопасный внутренний маршрут существующего экрана приложения.',
    'Only the path of an existing screen in this app is allowed.',
  ],
  'field.characters': ['{count} из {limit}', '{count} of {limit}'],

  'target.all.label': ['Все пользователи', 'All users'],
  'target.all.description': [
    'Все устройства с действующим push-токеном.',
    'All devices that can receive push notifications.',
  ],
  'target.active.label': ['Активные пользователи', 'Active users'],
  'target.active.description': [
    'Пользователи, активные за последние 30 дней.',
    'People who were active in the last 30 days.',
  ],
  'target.helpers.label': ['Помощники', 'Helpers'],
  'target.helpers.description': [
    'Пользователи, у которых включено «Готов помогать».',
    'People who have switched on “Ready to help”.',
  ],
  'target.users_with_requests.label': ['С активными заявками', 'With active requests'],
  'target.users_with_requests.description': [
    'Пользователи, у которых сейчас есть активная заявка.',
    'People who have an active request right now.',
  ],

  'validation.titleRequired': ['Введите заголовок уведомления.', 'Enter a title for the notification.'],
  'validation.titleLong': [
    'Заголовок не должен превышать 120 символов.',
    'The title can’t be longer than 120 characters.',
  ],
  'validation.bodyRequired': ['Введите текст уведомления.', 'Enter the notification text.'],
  'validation.bodyLong': [
    'Текст не должен превышать 500 символов.',
    'The text can’t be longer than 500 characters.',
  ],
  'validation.linkInvalid': [
    'Укажите существующий внутренний маршрут приложения, например /map.',
    'Enter the path of an existing screen in this app, such as /map.',
  ],

  'preview.eyebrow': ['Предпросмотр на телефоне', 'Preview on a phone'],
  'preview.title': ['Так увидит получатель', 'What people will see'],
  'preview.titleFallback': ['Заголовок уведомления', 'Notification title'],
  'preview.bodyFallback': ['Здесь появится текст вашего сообщения.', 'Your message text will appear here.'],
  'preview.audience': ['Аудитория', 'Audience'],
  'preview.delivery': ['Доставка', 'Delivery'],
  'preview.deliveryValue': ['Push-уведомление', 'Push notification'],
  'preview.languageNote': [
    'Каждому получателю будет отправлен именно введённый здесь текст. Автоматического перевода нет.',
    'Everybody will get exactly the text entered here. It isn’t translated automatically.',
  ],

  'templates.eyebrow': ['Быстрый старт', 'Quick start'],
  'templates.title': ['Готовые шаблоны', 'Templates'],
  'templates.restore': ['Вернуть мой текст', 'Restore my text'],
  'template.welcome.label': ['Приветствие', 'Welcome'],
  'template.welcome.hint': ['Короткое знакомство с сервисом', 'The service in a few words'],
  'template.welcome.title': ['Добро пожаловать в Kivrel', 'Welcome to Kivrel'],
  'template.welcome.body': [
    'Помощь автомобилистов рядом. Создайте заявку или откликнитесь, если готовы помочь.',
    'Help from drivers nearby. Create a request, or offer help if you can.',
  ],
  'template.maintenance.label': ['Техработы', 'Maintenance'],
  'template.maintenance.hint': ['Предупреждение о временной недоступности', 'Warns of temporary downtime'],
  'template.maintenance.title': ['Плановые технические работы', 'Planned maintenance'],
  'template.maintenance.body': [
    'Некоторые функции Kivrel могут быть временно недоступны. Мы сообщим, когда работы завершатся.',
    'Some Kivrel features may be temporarily unavailable. We’ll let you know when the work is finished.',
  ],
  'template.update.label': ['Обновление', 'Update'],
  'template.update.hint': ['Сообщение о новой версии', 'News of a new version'],
  'template.update.title': ['Доступно обновление Kivrel', 'Kivrel update available'],
  'template.update.body': [
    'Обновите приложение, чтобы получить последние улучшения стабильности и безопасности.',
    'Update the app to get the latest stability and security improvements.',
  ],
  'template.safety.label': ['Безопасность', 'Safety'],
  'template.safety.hint': ['Важное напоминание пользователям', 'An important reminder'],
  'template.safety.title': ['Помните о безопасности', 'Stay safe'],
  'template.safety.body': [
    'Перед встречей проверьте детали заявки и не передавайте коды подтверждения или платёжные данные.',
    'Check the request details before you meet, and don’t share confirmation codes or payment details.',
  ],

  'dialog.eyebrow': ['Необратимое внешнее действие', 'This can’t be undone'],
  'dialog.title': ['Отправить push-уведомление?', 'Send the push notification?'],
  'dialog.description': [
    'Сервер отправит этот точный текст аудитории «{target}». До подтверждения запрос не выполняется.',
    'The service will send exactly this text to the audience “{target}”. Nothing happens until you confirm.',
  ],
  'dialog.audience': ['Аудитория', 'Audience'],
  'dialog.messageTitle': ['Заголовок', 'Title'],
  'dialog.messageBody': ['Сообщение', 'Message'],
  'dialog.acknowledge': [
    'Я проверил аудиторию и точный текст уведомления.',
    'I have checked the audience and the exact text.',
  ],
  'dialog.confirm': ['Отправить уведомление', 'Send notification'],
  'dialog.pending': ['Отправляем…', 'Sending…'],
  'operation.sendFailed': ['Не удалось отправить уведомление', 'The notification could not be sent'],
  'operation.unclear': [
    'Итог неизвестен: уведомление могло уже уйти. Если отправляете ещё раз, ничего не меняйте: тогда сервер узнает повтор и не разошлёт его дважды.',
    'We don’t know whether the notification was sent. If you send it again, don’t change anything: the service will then recognise the repeat and won’t send it twice.',
  ],
  'unconfirmed.text': [
    'Итог отправки «{title}» ({time}) неизвестен: уведомление могло уже уйти. Чтобы узнать его, отправьте то же самое ещё раз: сервер узнает повтор и не разошлёт его дважды.',
    'We don’t know whether “{title}” ({time}) was sent: the notification may already have gone out. To find out, send exactly the same again: the service will recognise the repeat and won’t send it twice.',
  ],
  'unconfirmed.again': ['Отправить то же самое', 'Send the same again'],

  'notice.noRecipients': [
    'Подходящих устройств для этой аудитории не найдено.',
    'No suitable devices were found for this audience.',
  ],
  'notice.unconfirmed': [
    'Доставлено: {delivered}. Не доставлено: {failed}. Не подтверждено: {unconfirmed} — эти уведомления могли дойти, повторная отправка даст дубли.',
    'Delivered: {delivered}. Not delivered: {failed}. Unconfirmed: {unconfirmed}. Those notifications may have arrived, so sending again would create duplicates.',
  ],
  'notice.partial': [
    'Доставлено: {delivered}. Не доставлено: {failed}.',
    'Delivered: {delivered}. Not delivered: {failed}.',
  ],
  'notice.sent': [
    'Уведомление доставлено. Устройств: {count}.',
    'The notification has been delivered. Devices: {count}.',
  ],
  'notice.sentAt': ['Время отправки: {time}.', 'Sent at {time}.'],

  'history.eyebrow': ['Текущая сессия', 'This session'],
  'history.title': ['Недавние отправки', 'Recently sent'],
  'history.body': [
    'История хранится только на этой открытой странице и очищается при смене админ-сессии.',
    'This history is kept only while the page stays open, and is cleared when the admin session changes.',
  ],
  'history.count': ['Записей: {count}', 'Entries: {count}'],
  'history.emptyTitle': ['Отправок пока нет', 'Nothing has been sent yet'],
  'history.emptyBody': [
    'После подтверждённой сервером отправки здесь появится точный результат доставки.',
    'Once the service has confirmed that a notification was sent, its exact delivery results will appear here.',
  ],
  'history.message': ['Уведомление', 'Notification'],
  'history.outcome': ['Итог', 'Outcome'],
  'history.complete': ['Отправлено', 'Sent'],
  'history.partial': ['Частично доставлено', 'Partly delivered'],
  'history.recipients': ['Получателей', 'Recipients'],
  'history.delivered': ['Доставлено', 'Delivered'],
  'history.failed': ['Ошибок', 'Failed'],
  'history.unconfirmed': ['Не подтверждено', 'Unconfirmed'],
})
