import { defineErrors } from '../defineErrors'

export const INVALID_RESPONSE = 'TELEGRAM_VERIFICATION_INVALID_RESPONSE'

const generic = [
  'Не удалось подтвердить телефон. Повторите попытку позже.',
  'The phone number could not be confirmed. Please try again later.',
] as const

export const phoneVerificationErrorMessage = defineErrors(
  'profile.telegram.error',
  {
    phoneMissing: [
      'Сначала укажите номер телефона в профиле.',
      'Enter your phone number in your profile first.',
    ],
    authSession: [
      'Сессия Kivrel истекла. Войдите снова и начните подтверждение заново.',
      'Your Kivrel session has expired. Sign in again and start over.',
    ],
    unavailable: [
      'Бот подтверждения временно недоступен. Подождите и повторите попытку.',
      'The confirmation bot is unavailable at the moment. Please wait and try again.',
    ],
    invalidResponse: [
      'Сервер вернул некорректную ссылку подтверждения. Повторите попытку позже.',
      'The server sent an invalid confirmation link. Please try again later.',
    ],
    tooManyAttempts: [
      'Слишком много попыток. Подождите и повторите позже.',
      'Too many attempts. Please wait and try again later.',
    ],
    network: [
      'Нет связи с сервером. Проверьте интернет и повторите попытку.',
      'The server can’t be reached. Check your internet connection and try again.',
    ],
    serverUnavailable: generic,
    generic,
  },
  {
    codes: {
      PHONE_MISSING: 'phoneMissing',
      SECURE_STATE_UNAVAILABLE: 'unavailable',
      TELEGRAM_VERIFICATION_UNAVAILABLE: 'unavailable',
      TELEGRAM_POLLING_LEASE_UNAVAILABLE: 'unavailable',
      TELEGRAM_VERIFICATION_LEASE_LOST: 'unavailable',
      [INVALID_RESPONSE]: 'invalidResponse',
    },
    statuses: { 400: 'phoneMissing', 401: 'authSession' },
  },
)
