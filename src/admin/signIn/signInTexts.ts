import { defineTexts } from '@/lib/texts'

export default defineTexts('adminLogin', {
  eyebrow: ['Защищённый доступ', 'Protected access'],
  title: ['Панель администратора', 'Admin panel'],
  subtitle: [
    'Войдите с учётной записью сотрудника. Доступные разделы определит сервер.',
    'Sign in with your staff account. The service decides which sections are open to you.',
  ],
  'security.title': ['Отдельная административная сессия', 'A separate administrator session'],
  'security.body': [
    'Сессия создаётся только после проверки роли, прав и доступности серверного механизма отзыва.',
    'It starts only after your role, your rights and the server’s ability to end the session have been checked.',
  ],
  ended: [
    'Сервер завершил ваш вход: так бывает, когда меняются права или учётная запись. Войдите снова. Если не получится, обратитесь к супер-администратору.',
    'The service has signed you out. This happens when your rights or account change. Sign in again. If you can’t, ask a super admin.',
  ],
  sessionNote: [
    'Пароль и код подтверждения не записываются в журнал браузера и очищаются при уходе со страницы.',
    'Your password and confirmation code are not written to the browser’s log, and are cleared when you leave the page.',
  ],

  'field.username': ['Имя пользователя или email', 'Username or email'],
  'field.usernamePlaceholder': ['Введите имя пользователя или email', 'Enter your username or email'],
  'field.password': ['Пароль', 'Password'],
  'field.passwordPlaceholder': ['Введите пароль', 'Enter your password'],
  'field.twoFactor': ['Код двухфакторной аутентификации', 'Two-factor authentication code'],
  'field.twoFactorHint': [
    'Введите шестизначный код из приложения-аутентификатора.',
    'Enter the six-digit code from your authenticator app.',
  ],
  'field.recoveryCode': ['Резервный код', 'Recovery code'],
  'field.recoveryHint': [
    'Введите один из сохранённых резервных кодов. После входа этот код больше не сработает.',
    'Enter one of your saved recovery codes. Once you have signed in, that code won’t work again.',
  ],

  'action.useRecovery': ['Использовать резервный код', 'Use a recovery code'],
  'action.useAuthenticator': ['Использовать аутентификатор', 'Use the authenticator'],
  'action.regularLogin': ['Вернуться к обычному входу', 'Back to the regular sign-in'],
  submit: ['Войти в панель', 'Sign in to the panel'],
  signingIn: ['Проверяем доступ…', 'Checking your access…'],
})
