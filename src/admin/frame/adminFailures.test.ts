import { expect, it } from 'vitest'
import { interfaceLocale } from '@/lib/texts'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { adminFailureText } from './adminFailures'

it.each([
  ['ru', 'Неверный пароль', 'Неверный пароль'],
  ['en', 'Неверный пароль', 'Not turned off'],
  ['en', 'Wrong password', 'Wrong password'],
] as const)('says in %s of "%s": %s', (locale, message, text) => {
  interfaceLocale.value = locale
  expect(adminFailureText(createHttpError(403, { message }), 'Not turned off')).toBe(text)
})
