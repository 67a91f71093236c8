import { expect, it } from 'vitest'
import { interfaceLocale } from '@/lib/texts'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { adminFailureText } from './adminFailures'

it.each([
  ['ru', 403, 'Неверный пароль', 'Неверный пароль'],
  ['en', 403, 'Неверный пароль', 'Not turned off'],
  ['en', 403, 'Wrong password', 'Wrong password'],
  ['en', 429, 'Слишком много попыток', 'Too many requests, please try again later'],
] as const)('says in %s of status %s "%s": %s', (locale, status, message, text) => {
  interfaceLocale.value = locale
  expect(adminFailureText(createHttpError(status, { message }), 'Not turned off')).toBe(text)
})
