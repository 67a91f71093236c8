import { defineTexts } from '@/lib/texts'

/** What people read of their talks with support; the categories are the same at the operators' desk. */
export default defineTexts('support', {
  title: ['Поддержка', 'Support'],
  new: ['Новое обращение', 'Write to support'],
  empty: ['Обращений пока нет.', 'No support requests yet.'],
  emptyText: [
    'Если что-то не работает или есть предложение — напишите нам.',
    'If something doesn’t work or you have a suggestion, write to us.',
  ],
  error: ['Не удалось загрузить обращения', 'The messages could not be loaded'],
  actionError: [
    'Не получилось. Проверьте связь и попробуйте ещё раз',
    'That didn’t work. Check your connection and try again',
  ],
  sending: ['Отправляем...', 'Sending…'],
  unread: ['Непрочитанные ответы', 'Unread replies'],
  you: ['Вы', 'You'],
  team: ['Поддержка', 'Support'],

  'category.general': ['Обращение', 'Question'],
  'category.claim': ['Претензия', 'Claim'],
  'category.suggestion': ['Пожелание', 'Suggestion'],
  'category.complaint': ['Жалоба', 'Complaint'],
  'status.new': ['Новое', 'New'],
  'status.in_progress': ['В работе', 'In progress'],
  'status.waiting_user': ['Ждём вашего ответа', 'Waiting for your reply'],
  'status.resolved': ['Решено', 'Resolved'],
  'status.closed': ['Закрыто', 'Closed'],

  'create.category': ['Тема обращения', 'Topic'],
  'create.subject': ['Коротко о сути', 'Summary'],
  'create.subjectPlaceholder': [
    'Например: не приходит подтверждение телефона',
    'E.g. I can’t confirm my number',
  ],
  'create.message': ['Что случилось', 'What happened'],
  'create.messagePlaceholder': [
    'Опишите подробно: что делали, что ожидали и что получилось',
    'Tell us in detail what you did, what you expected and what happened',
  ],
  'create.submit': ['Отправить обращение', 'Send to support'],
  'hint.subject': [
    'Опишите суть хотя бы тремя символами',
    'Say what it is about in at least three characters',
  ],
  'hint.message': ['Расскажите подробнее: хотя бы три символа', 'Tell us more: at least three characters'],
  created: ['Обращение отправлено', 'Sent to support'],
  complaintAbout: ['Жалоба: {name}, ID {id}', 'Complaint about {name}, ID {id}'],

  'ai.title': ['Ответ быстрее и точнее — с помощью ИИ', 'A faster, more accurate answer with the help of AI'],
  'ai.summary': [
    'ИИ готовит ответ по справочным материалам сервиса, поддержка его проверяет. Разрешение необязательно.',
    'AI drafts an answer from Kivrel’s help pages, and support checks it. This is optional.',
  ],
  'ai.more': ['Что передаётся ИИ', 'What is shared with the AI'],
  'ai.disclosure': [
    'С вашего разрешения внешний поставщик ИИ получает для черновика ответа: тему и последние сообщения обращения, модель устройства, версии системы и приложения, сводку ошибок, число ваших заявок и недавних звонков и время ожидания. Найденные контакты, координаты и секреты скрываются перед отправкой, но часть личных данных может остаться. Ответ проверяет поддержка. Без разрешения поддержка работает как обычно. Если отозвать его здесь, новых передач не будет, но уже отправленное вернуть нельзя.',
    'If you allow it, an external AI provider receives the following to draft an answer: the subject and latest messages of this request, your device model, its system version and the app version, a summary of errors, how many requests for help and recent calls you have had, and how long you have been waiting. Contact details, coordinates and secrets that are recognised are masked first, but some personal data may be missed. Support checks the answer. Without your permission, support works as usual. If you withdraw it here, nothing more will be sent, but what has already been sent can’t be recalled.',
  ],
  'ai.allow': ['Разрешить обработку этого обращения внешним ИИ', 'Let an external AI process this request'],
  'ai.enabled': [
    'Разрешение действует для этого обращения.',
    'You’ve let an external AI process this request.',
  ],
  'ai.disabled': ['Отправка этого обращения внешнему ИИ запрещена.', 'Not shared with any external AI.'],
  'ai.revoke': ['Отозвать разрешение', 'Withdraw permission'],
  'ai.saving': ['Сохраняем…', 'Saving…'],

  'thread.gone': ['Обращение не найдено', 'This support request could not be found'],
  'thread.toList': ['К обращениям', 'Back to support'],
  'thread.placeholder': ['Ваш ответ', 'Your reply'],
  'thread.send': ['Отправить', 'Send'],
  'thread.more': ['Ещё', 'More'],
  'thread.close': ['Закрыть обращение', 'Close the request'],
  'thread.closeQuestion': [
    'Это обращение больше нельзя будет открыть. Новое можно создать в любой момент.',
    'This request can’t be reopened. You can write to support again at any time.',
  ],
  'thread.closeConfirm': ['Да, закрыть', 'Yes, close it'],
  'thread.closeCancel': ['Оставить открытым', 'Keep it open'],
  'thread.closedByYou': ['Обращение закрыто', 'The support request is closed'],
  'thread.closed': [
    'Обращение закрыто. Если вопрос остался — создайте новое.',
    'This request is closed. If you still have a question, write to support again.',
  ],
})
