import { defineErrors } from './defineErrors'

/** The sign-in screen's own failure: neither an e-mail address nor a phone number was entered. */
export const LOGIN_IDENTITY_INVALID = 'LOGIN_IDENTITY_INVALID'
/** The registration screen's own failure: the account is there, but nobody is signed in. */
export const REGISTER_AUTH_STATE_MISSING = 'REGISTER_AUTH_STATE_MISSING'

export const loginErrorMessage = defineErrors(
  'login.error',
  {
    invalidIdentity: [
      'Введите корректный email или номер телефона',
      'Enter a valid email address or phone number',
    ],
    badRequest: [
      'Проверьте email или телефон и пароль',
      'Check your email or phone number, and your password',
    ],
    invalidCredentials: [
      'Неверный email, номер телефона или пароль',
      'The email, phone number or password is wrong',
    ],
    accessDenied: [
      'Вход для этого аккаунта недоступен. Если проблема сохраняется, обратитесь в поддержку',
      'This account can’t sign in. If the problem persists, contact support',
    ],
    serverUnavailable: [
      'Сервис входа временно недоступен. Попробуйте позже',
      'Sign-in is unavailable at the moment. Please try again later',
    ],
    generic: ['Не удалось войти. Попробуйте ещё раз', 'We couldn’t sign you in. Please try again'],
  },
  {
    codes: { [LOGIN_IDENTITY_INVALID]: 'invalidIdentity' },
    statuses: {
      400: 'badRequest',
      401: 'invalidCredentials',
      403: 'accessDenied',
      404: 'invalidCredentials',
      422: 'badRequest',
    },
  },
)

export const weakPasswordMessages = {
  passwordLength: ['Пароль должен быть не менее 8 символов', 'The password must have at least 8 characters'],
  passwordComposition: [
    'Пароль должен содержать буквы и цифры',
    'The password must contain letters and digits',
  ],
} as const

const EXISTS = /существ|already exists/

export const registerErrorMessage = defineErrors(
  'register.error',
  {
    termsRequired: [
      'Примите условия оферты и политику конфиденциальности',
      'Accept the terms of service and the privacy policy',
    ],
    nameRequired: ['Укажите ваше имя', 'Enter your name'],
    nameLength: ['Имя должно быть от 2 до 100 символов', 'The name must have 2 to 100 characters'],
    phoneRequired: ['Укажите номер телефона', 'Enter your phone number'],
    emailRequired: ['Укажите email', 'Enter your email address'],
    invalidEmail: ['Некорректный формат email', 'This isn’t a valid email address'],
    invalidPhone: [
      'Некорректный формат телефона. Используйте: 8XXXXXXXXXX, +7XXXXXXXXXX или 7XXXXXXXXXX',
      'Only Russian numbers work here: 8XXXXXXXXXX, +7XXXXXXXXXX or 7XXXXXXXXXX',
    ],
    ...weakPasswordMessages,
    authStateMissing: [
      'Аккаунт создан, но данные входа не сохранены. Попробуйте войти',
      'Your account has been created, but you aren’t signed in yet. Try signing in',
    ],
    mayExist: [
      'Возможно, аккаунт уже создан. Попробуйте войти',
      'Your account may have been created already. Try signing in',
    ],
    emailExists: [
      'Аккаунт с таким email уже существует',
      'There is already an account with this email address',
    ],
    phoneExists: [
      'Аккаунт с таким номером телефона уже существует',
      'There is already an account with this phone number',
    ],
    emailDomainUnavailable: [
      'Домен этого email не принимает почту. Укажите другой email',
      'The domain of this email address doesn’t receive mail. Enter another address',
    ],
    badRequest: ['Проверьте данные регистрации', 'Check the details you have entered'],
    closed: [
      'Регистрация временно закрыта. Попробуйте позже',
      'Registration is closed at the moment. Please try again later',
    ],
    accessDenied: ['Регистрация сейчас недоступна для этого запроса', 'You can’t register at the moment'],
    serverUnavailable: [
      'Сервис регистрации временно недоступен. Попробуйте позже',
      'Registration is unavailable at the moment. Please try again later',
    ],
    generic: [
      'Не удалось создать аккаунт. Попробуйте ещё раз',
      'The account could not be created. Please try again',
    ],
  },
  {
    codes: {
      [REGISTER_AUTH_STATE_MISSING]: 'authStateMissing',
      EMAIL_DOMAIN_UNDELIVERABLE: 'emailDomainUnavailable',
      REGISTRATION_CLOSED: 'closed',
    },
    words: [
      ['emailDomainUnavailable', /email/, /домен|email domain/, /приём почты|receive mail/],
      ['emailExists', /email|электронн/, EXISTS],
      ['phoneExists', /телефон|phone/, EXISTS],
      ['invalidEmail', /invalid email/],
      ['invalidEmail', /некорректн/, /email/],
      ['nameLength', /имя должно|"full_name" length/],
      ['passwordLength', /password|парол/, /short|короч|less than/],
      ['badRequest', /required|обязательн/],
    ],
    statuses: {
      400: 'badRequest',
      401: 'accessDenied',
      403: 'accessDenied',
      409: 'badRequest',
      422: 'badRequest',
    },
  },
)

const invalidEmail = ['Введите корректный email', 'Enter a valid email address'] as const

export const forgotPasswordErrorMessage = defineErrors(
  'forgot.error',
  {
    invalidEmail,
    badRequest: ['Проверьте email и попробуйте снова', 'Check the email address and try again'],
    accessDenied: [
      'Восстановление пароля сейчас недоступно для этого запроса',
      'You can’t recover your password at the moment',
    ],
    serverUnavailable: [
      'Восстановление пароля временно недоступно. Попробуйте позже',
      'Password recovery is unavailable at the moment. Please try again later',
    ],
    generic: [
      'Не удалось отправить код восстановления. Попробуйте ещё раз',
      'The recovery code could not be sent. Please try again',
    ],
  },
  { statuses: { 400: 'badRequest', 401: 'accessDenied', 403: 'accessDenied', 422: 'badRequest' } },
)

const CODE = /код|code/
const PASSWORD = /парол|password/
/** What the service says of a new password that is too weak. */
export const weakPasswordPatterns: ['passwordLength' | 'passwordComposition', ...RegExp[]][] = [
  ['passwordLength', PASSWORD, /минимум|превыш|символ|at least|length|short|long/],
  ['passwordComposition', PASSWORD, /букв|цифр|letter|number|digit/],
]

export const resetPasswordErrorMessage = defineErrors(
  'reset.error',
  {
    invalidEmail,
    invalidCode: ['Введите код из письма', 'Enter the code from the email'],
    invalidOrExpired: [
      'Код неверен или устарел. Запросите новый',
      'The code is wrong or has expired. Get a new one',
    ],
    ...weakPasswordMessages,
    passwordMismatch: ['Пароли не совпадают', 'The passwords don’t match'],
    badRequest: ['Проверьте код и новый пароль', 'Check the code and the new password'],
    accessDenied: [
      'Смена пароля сейчас недоступна для этого запроса',
      'You can’t change your password at the moment',
    ],
    serverUnavailable: [
      'Смена пароля временно недоступна. Попробуйте позже',
      'Passwords can’t be changed at the moment. Please try again later',
    ],
    generic: [
      'Не удалось сменить пароль. Попробуйте ещё раз',
      'The password could not be changed. Please try again',
    ],
  },
  {
    words: [['invalidOrExpired', CODE, /невер|недейств|устар|invalid|expired/], ...weakPasswordPatterns],
    statuses: {
      400: 'badRequest',
      401: 'accessDenied',
      403: 'accessDenied',
      404: 'invalidOrExpired',
      422: 'badRequest',
    },
  },
)

export const deleteAccountErrorMessage = defineErrors(
  'deleteAccount.error',
  {
    confirmation: [
      'Введите фразу подтверждения без изменений',
      'Type the confirmation phrase exactly as shown',
    ],
    password: ['Неверный текущий пароль', 'The current password is wrong'],
    notFound: [
      'Аккаунт уже удалён или не найден',
      'The account has already been deleted or could not be found',
    ],
    invalidRequest: [
      'Проверьте пароль и фразу подтверждения',
      'Check the password and the confirmation phrase',
    ],
    sessionExpired: [
      'Сессия истекла. Войдите снова перед удалением аккаунта',
      'Your session has expired. Sign in again before deleting the account',
    ],
    serverUnavailable: [
      'Удаление аккаунта временно недоступно. Попробуйте позже',
      'Accounts can’t be deleted at the moment. Please try again later',
    ],
    generic: [
      'Не удалось удалить аккаунт. Попробуйте ещё раз',
      'The account could not be deleted. Please try again',
    ],
    cleanupPreparation: [
      'Не удалось подтвердить безопасную локальную очистку. Аккаунт не удалён; повторите попытку',
      'We couldn’t make sure your data will be safely removed from this device. Your account has not been deleted; please try again',
    ],
  },
  {
    codes: {
      ACCOUNT_DELETION_CONFIRMATION_REQUIRED: 'confirmation',
      ACCOUNT_DELETION_REAUTH_FAILED: 'password',
      ACCOUNT_NOT_FOUND: 'notFound',
    },
    statuses: {
      400: 'invalidRequest',
      401: 'sessionExpired',
      403: 'password',
      404: 'notFound',
      422: 'invalidRequest',
    },
  },
)
