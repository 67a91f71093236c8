import { expect, it } from 'vitest'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { passwordChangeErrorMessage, profileEditErrorMessage } from './dialogErrors'

/** Not every service names its refusals by a code. */
it.each([
  [
    profileEditErrorMessage,
    'Этот номер телефона уже занят',
    'Аккаунт с таким номером телефона уже существует',
  ],
  [profileEditErrorMessage, 'Неверный формат телефона', 'Некорректный номер телефона'],
  [passwordChangeErrorMessage, 'Неверный текущий пароль', 'Текущий пароль указан неверно'],
  [passwordChangeErrorMessage, 'Пароль короче 8 символов', 'Пароль должен быть не менее 8 символов'],
])('%o knows what is meant by "%s"', (describe, message, text) =>
  expect(describe(createHttpError(400, { success: false, message }))).toBe(text),
)
