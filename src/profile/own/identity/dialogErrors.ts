import { weakPasswordMessages, weakPasswordPatterns } from '@/accounts/accountErrors'
import { defineErrors } from '@/accounts/defineErrors'

const notSaved = ['Ошибка обновления профиля', 'Your profile could not be saved'] as const

export const profileEditErrorMessage = defineErrors(
  'profile.edit.error',
  {
    name: ['Имя должно содержать минимум 2 символа', 'The name must have at least 2 characters'],
    longName: ['Имя длиннее 100 символов', 'The name has more than 100 characters'],
    phone: ['Некорректный номер телефона', 'This isn’t a valid phone number'],
    phoneExists: [
      'Аккаунт с таким номером телефона уже существует',
      'There is already an account with this phone number',
    ],
    serverUnavailable: notSaved,
    generic: notSaved,
  },
  {
    codes: { PHONE_EXISTS: 'phoneExists' },
    words: [
      ['phoneExists', /телефон/, /существует|занят/],
      ['phone', /телефон/],
      ['longName', /имя длин/],
      ['name', /имя/],
    ],
    statuses: {},
  },
)

const notSent = ['Не удалось отправить ссылку подтверждения', 'The link could not be sent'] as const

export const emailChangeErrorMessage = defineErrors(
  'profile.email.error',
  {
    required: ['Укажите новый email и текущий пароль', 'Enter the new email and your current password'],
    format: ['Некорректный формат email', 'This isn’t a valid email address'],
    password: ['Текущий пароль указан неверно', 'The current password is wrong'],
    same: ['Новый email должен отличаться от текущего', 'The new email must differ from the current one'],
    unavailable: ['Этот адрес нельзя использовать', 'This address can’t be used'],
    undeliverable: [
      'Домен этого адреса не принимает почту. Укажите другой email',
      'The domain of this address doesn’t receive mail. Enter another email',
    ],
    inProgress: [
      'Смена email уже обрабатывается. Повторите позже',
      'Your email is being changed already. Please try again later',
    ],
    stateChanged: [
      'Состояние email изменилось. Обновите профиль и повторите попытку',
      'Your email has changed meanwhile. Reload the profile and try again',
    ],
    sendFailed: [
      'Письмо не отправлено. Попробуйте позже',
      'The email has not been sent. Please try again later',
    ],
    tooManyAttempts: [
      'Слишком много запросов. Попробуйте позже',
      'Too many requests. Please try again later',
    ],
    serverUnavailable: notSent,
    generic: notSent,
  },
  {
    codes: {
      EMAIL_CHANGE_PASSWORD_INVALID: 'password',
      EMAIL_CHANGE_SAME_ADDRESS: 'same',
      EMAIL_CHANGE_ADDRESS_UNAVAILABLE: 'unavailable',
      EMAIL_CHANGE_DOMAIN_UNDELIVERABLE: 'undeliverable',
      EMAIL_CHANGE_REQUEST_IN_PROGRESS: 'inProgress',
      EMAIL_CHANGE_STATE_CHANGED: 'stateChanged',
      EMAIL_CHANGE_SEND_FAILED: 'sendFailed',
    },
    statuses: {},
  },
)

/** Only the reply may have been lost. The same once more would then meet the new password. */
const unconfirmed = [
  'Сервер не подтвердил смену пароля. Попробуйте ещё раз; если старый пароль не подойдёт, уже действует новый',
  'The server hasn’t confirmed the change. Try again; if the old password is refused, the new one holds already',
] as const

export const passwordChangeErrorMessage = defineErrors(
  'profile.password.error',
  {
    currentMissing: ['Введите текущий пароль', 'Enter your current password'],
    current: ['Текущий пароль указан неверно', 'The current password is wrong'],
    mismatch: ['Новые пароли не совпадают', 'The new passwords don’t match'],
    ...weakPasswordMessages,
    network: unconfirmed,
    serverUnavailable: unconfirmed,
    generic: ['Ошибка смены пароля', 'The password could not be changed'],
  },
  {
    codes: { CURRENT_PASSWORD_INVALID: 'current' },
    words: [['current', /текущ.*парол|current password/], ...weakPasswordPatterns],
    statuses: {},
  },
)
