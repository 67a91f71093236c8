import { defineTexts } from '@/lib/texts'

export default defineTexts('adminUsers', {
  'email.eyebrow': ['Внешнее действие', 'Sent outside Kivrel'],
  'email.title': ['Почтовая рассылка', 'Send email'],
  'email.text': [
    'Сначала подготовьте письмо и точную аудиторию. Отправка начнётся только после отдельного подтверждения.',
    'Write the email and choose who gets it. Nothing is sent until you confirm in the next step.',
  ],
  'email.close': ['Закрыть рассылку', 'Close the email'],
  'email.recipients': ['Получатели', 'Recipients'],
  'email.recipients.all': [
    'Все активные пользователи с электронной почтой',
    'All active users with an email address',
  ],
  'email.recipients.selected': [
    'Текущая страница с адресом ({count})',
    'Users on this page with an address ({count})',
  ],
  'email.recipients.single': ['Только {name}', 'Only {name}'],
  'email.templates': ['Шаблоны', 'Templates'],
  'email.restore': ['Вернуть мой текст', 'Restore my text'],
  'email.subject': ['Тема письма', 'Subject'],
  'email.subjectHint': ['Короткая и понятная тема', 'Short and clear'],
  'email.message': ['Текст письма', 'Text'],
  'email.messageHint': [
    'Сообщение без скрытых условий и неоднозначных обещаний',
    'No hidden conditions, no vague promises',
  ],
  'email.external': [
    'Это внешняя отправка. На следующем шаге ещё раз проверьте аудиторию и тему.',
    'This email will be sent outside Kivrel. Check the recipients and the subject once more in the next step.',
  ],
  'email.review': ['Проверить и подтвердить', 'Continue'],
  'email.invalid': [
    'Укажите тему, текст и непустую доступную аудиторию.',
    'Enter a subject and text, and choose recipients who can be emailed.',
  ],
  'email.stale': [
    'Ничего не отправлено: список тем временем изменился. Проверьте получателей и повторите.',
    'Nothing was sent: the list has since changed. Check the recipients and try again.',
  ],
  'email.audience.all': [
    'Аудитория: все активные аккаунты с электронной почтой. Точное число определит сервер перед отправкой.',
    'Recipients: all active accounts with an email address. The service will work out the exact number before sending.',
  ],
  'email.audience.selected.one': [
    'Аудитория: {count} получатель на текущей странице результатов.',
    'Recipients on this page of results: {count}.',
  ],
  'email.audience.selected.few': ['Аудитория: {count} получателя на текущей странице результатов.'],
  'email.audience.selected.many': ['Аудитория: {count} получателей на текущей странице результатов.'],
  'email.audience.selected.other': [
    'Аудитория: {count} получателей на текущей странице результатов.',
    'Recipients on this page of results: {count}.',
  ],
  'email.audience.single': ['Аудитория: только {name}.', 'Recipient: {name} only.'],
  'email.audience.again': [
    'Аудитория: те же получатели, что и в прошлый раз ({count}).',
    'Recipients: the same as last time ({count}).',
  ],
  'email.unclear': [
    'Итог неизвестен: письма могли уже уйти. Если отправляете ещё раз, ничего не меняйте: тогда сервер узнает повтор и не отправит их дважды.',
    'We don’t know whether the emails were sent. If you send them again, don’t change anything: the service will then recognise the repeat and won’t send them twice.',
  ],
  'email.unconfirmed': [
    'Итог отправки «{subject}» ({time}) неизвестен: письма могли уже уйти. Чтобы узнать его, отправьте то же самое ещё раз: сервер узнает повтор и не отправит их дважды.',
    'We don’t know whether “{subject}” ({time}) was sent: the emails may already have gone out. To find out, send exactly the same again: the service will recognise the repeat and won’t send them twice.',
  ],
  'email.earlier': [
    'Кто-то из получателей уже мог получить это письмо',
    'Some recipients may already have received this email',
  ],
  'email.again': ['Отправить то же самое', 'Send the same again'],

  'email.template.welcome': ['Приветствие', 'Welcome'],
  'email.template.welcome.subject': ['Добро пожаловать в Kivrel', 'Welcome to Kivrel'],
  'email.template.welcome.message': [
    'Здравствуйте!\n\nДобро пожаловать в сообщество взаимопомощи на дорогах Kivrel. Здесь можно получить помощь или поддержать другого водителя.\n\nКоманда Kivrel',
    'Hello!\n\nWelcome to Kivrel, where drivers help each other on the road. Ask for help here, or give another driver a hand.\n\nThe Kivrel team',
  ],
  'email.template.update': ['Обновление', 'Update'],
  'email.template.update.subject': ['Обновление сервиса Kivrel', 'Kivrel has been updated'],
  'email.template.update.message': [
    'Здравствуйте!\n\nМы подготовили обновление Kivrel. Откройте приложение, чтобы познакомиться с актуальными возможностями сервиса.\n\nСпасибо, что вы с нами.',
    'Hello!\n\nThere is a new version of Kivrel. Open the app to see what it can do now.\n\nThank you for being with us.',
  ],
  'email.template.promo': ['Предложение', 'Offer'],
  'email.template.promo.subject': ['Предложение для участников Kivrel', 'An offer for Kivrel members'],
  'email.template.promo.message': [
    'Здравствуйте!\n\nДля участников Kivrel доступно новое предложение. Подробные условия проверяйте в приложении перед принятием решения.\n\nКоманда Kivrel',
    'Hello!\n\nThere is a new offer for Kivrel members. Check the full terms in the app before you decide.\n\nThe Kivrel team',
  ],
  'email.template.reminder': ['Напоминание', 'Reminder'],
  'email.template.reminder.subject': ['Напоминание от Kivrel', 'A reminder from Kivrel'],
  'email.template.reminder.message': [
    'Здравствуйте!\n\nДавно вас не видели. Возвращайтесь в Kivrel, когда понадобится дорожная помощь или появится возможность помочь другим.\n\nКоманда Kivrel',
    'Hello!\n\nWe haven’t seen you for a while. Come back to Kivrel when you need help on the road, or when you can help others.\n\nThe Kivrel team',
  ],

  'dialog.email.eyebrow': ['Подтверждение внешней отправки', 'Confirm sending outside Kivrel'],
  'dialog.email.title': ['Отправить письма?', 'Send the emails?'],
  'dialog.email.description': [
    '{audience} Тема: «{subject}». После подтверждения сервер начнёт отправку.',
    '{audience} Subject: “{subject}”. The service will start sending as soon as you confirm.',
  ],
  'dialog.email.acknowledge': [
    'Я проверил аудиторию и точный текст письма.',
    'I have checked the recipients and the exact text of the email.',
  ],
  'dialog.email.confirm': ['Начать отправку', 'Start sending'],
  'operation.emailFailed': ['Не удалось выполнить почтовую рассылку', 'The emails could not be sent'],
  'operation.emailSent': [
    'Рассылка завершена: отправлено {sent}, ошибок {failed}',
    'All done. Sent: {sent}, failed: {failed}',
  ],
})
