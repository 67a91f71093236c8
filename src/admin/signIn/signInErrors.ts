import { defineErrors } from '@/accounts/defineErrors'
import { createFormError } from '@/accounts/useAccountFormSubmission'
import { statusOf } from '@/server/api/requestErrors'
import { asRecord } from '@/lib/unknown'
import { ADMIN_LOGIN_CONTRACT_INVALID } from './signInContract'

const texts = {
  invalidInput: ['Проверьте имя пользователя и пароль.', 'Check your username and password.'],
  invalidCredentials: ['Неверное имя пользователя или пароль.', 'Incorrect username or password.'],
  twoFactorRequired: [
    'Введите код двухфакторной аутентификации.',
    'Enter the two-factor authentication code.',
  ],
  invalidTwoFactor: [
    'Код не подошёл. Проверьте код из приложения или введите неиспользованный резервный код.',
    'The code didn’t work. Check the code in the app, or enter a recovery code that you haven’t used yet.',
  ],
  configuration: [
    'Административный вход сейчас недоступен из-за настройки защиты.',
    'Administrators can’t sign in at the moment because of the security settings.',
  ],
  locked: [
    'Учётная запись временно недоступна. Повторите попытку позже.',
    'This account is temporarily unavailable. Please try again later.',
  ],
  rateLimited: [
    'Слишком много попыток. Подождите и попробуйте снова.',
    'Too many attempts. Please wait and try again.',
  ],
  serverUnavailable: [
    'Сервис административного входа временно недоступен.',
    'Administrator sign-in is unavailable at the moment.',
  ],
  network: [
    'Нет связи с сервером. Проверьте интернет и попробуйте снова.',
    'The server can’t be reached. Check your internet connection and try again.',
  ],
  generic: ['Не удалось войти в панель администратора.', 'You could not be signed in to the admin panel.'],
  invalidResponse: [
    'Сервер вернул некорректный ответ входа. Сессия не создана.',
    'The server’s reply to the sign-in was invalid. No session was started.',
  ],
  sessionUnavailable: [
    'Не удалось безопасно сохранить административную сессию.',
    'The session could not be stored safely.',
  ],
  invalidAccess: [
    'Сервер не предоставил допустимую роль и доступный раздел панели.',
    'The server didn’t give you a valid role or a section of the panel that you can open.',
  ],
} as const

export const adminLoginErrorMessage = defineErrors('adminLogin.error', texts, {
  codes: { [ADMIN_LOGIN_CONTRACT_INVALID]: 'invalidResponse' },
  statuses: {
    400: 'invalidInput',
    401: 'invalidCredentials',
    403: 'configuration',
    422: 'invalidInput',
    423: 'locked',
    429: 'rateLimited',
  },
})

/** What this page has found out itself, and the field that it stands at. */
export const mistake = (key: keyof typeof texts, field?: string) =>
  createFormError(`adminLogin.error.${key}`, field)

/** The mistake to show when a second factor is required or was refused; null for any other failure. */
export function readSecondFactorRefusal(failure: unknown) {
  const { requiresTwoFactor } = asRecord(asRecord(asRecord(failure).response).data)
  if (requiresTwoFactor !== true) return null
  if (statusOf(failure) === 428) return mistake('twoFactorRequired')
  return statusOf(failure) === 401 ? mistake('invalidTwoFactor', 'code') : null
}
